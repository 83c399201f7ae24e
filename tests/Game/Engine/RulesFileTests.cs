/*
 * Checks that the shipped Spider settings load and that a damaged copy is refused with the faulty
 * field named. Both tests edit the text by replacement and read it through CorvaneGameSetupData.
 * The second goes on to deal a game, to see that the rule value reaches play.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

public class RulesFileTests
{
    /// <summary>
    /// Kept as text so that tests can damage a copy; Replace returns a new string and leaves this
    /// one intact.
    /// </summary>
    static readonly string Shipped = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets", "Configs", "GameSettingsSpider.json"));

    [Theory]
    [InlineData("\"DecksCount\": 8", "\"DecksCount\": \"many\"", "DecksCount")]
    [InlineData("\"DecksCount\": 8", "\"DecksCount\": 4", "Tableaux")]
    [InlineData("\"ColumnType\": 4", "\"ColumnType\": 2", "Wastes[0].ColumnType")]
    [InlineData("\"MaxCards\": 13", "\"MaxCards\": 12", "Foundations[0].MaxCards")]
    [InlineData("\"SameColor\": 3", "\"SameColour\": 3", "SameColor")]
    [InlineData("\"StackFormation\"", "\"Stacking\"", "StackFormation")]
    [InlineData("\"StackMovement\"", "\"Moving\"", "StackMovement")]
    [InlineData("\"SameColor\": 3", "\"SameColor\": 4", "StackFormation.SameColor")]
    [InlineData("\"x\": 7.84", "\"x\": 1e30", "Variants[0]._columnPositions[16]")]
    [InlineData("\"Column\": 2", "\"Column\": 3", "SingleCardMatrix._rows")]
    public void A_mistake_is_named_by_its_field(string right, string wrong, string field)
    {
        var json = new EngineJsonProvider();
        // The unchanged text must load first, so that the error below comes from the replacement.
        // The 104 cards are 8 decks of 13.
        Assert.Equal(104, CorvaneGameSetupData.Read(Shipped, json).GameRules.GetCardsCount());
        // If the text to replace were no longer in the file, nothing would change and nothing
        // would be thrown, so the row would fail.
        var error = Assert.ThrowsAny<Exception>(() => CorvaneGameSetupData.Read(Shipped.Replace(right, wrong), json));
        Assert.Contains(field, error.Message);
    }

    [Fact]
    public void A_rule_value_of_0_is_played_and_lets_no_card_pass()
    {
        // The shipped rules must allow some move on this deal, or the 0 below would say nothing
        // about the changed value.
        Assert.NotEqual(0, CountFits(Shipped));
        Assert.Equal(0, CountFits(Shipped.Replace("\"SameColor\": 3", "\"SameColor\": 0")));

        static int CountFits(string text)
        {
            var rules = CorvaneGameSetupData.Read(text, new EngineJsonProvider()).GameRules;
            var game = new GameBuilder().WithGameStartPlacement("test").WithSaveKey("test").Create();
            // The fixed seed deals the same cards for both texts, which leaves the rule as the
            // only difference.
            game.Prepare(rules, new ShuffledDeck(SuitsMode.Suits1, 1));
            var tableaux = game.ColumnProvider.GetColumns(ColumnType.Tableau);
            // Tries the top card of each tableau on each tableau, its own included, and adds up
            // the fits. No tableau may be empty after the deal.
            return tableaux.Sum(source => tableaux.Count(target => target.CanMove(source.TopCard!)));
        }
    }
}
