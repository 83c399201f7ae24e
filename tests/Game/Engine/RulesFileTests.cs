using Corvane.Core;
using Corvane.Game.Table;

namespace Corvane.Tests;

public class RulesFileTests
{
    static readonly string Shipped = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets", "Configs", "GameSettingsSpider.json"));

    [Theory]
    [InlineData("\"DecksCount\": 8", "\"DecksCount\": \"many\"", "DecksCount")]
    [InlineData("\"DecksCount\": 8", "\"DecksCount\": 4", "Tableaux")]
    [InlineData("\"ColumnType\": 4", "\"ColumnType\": 2", "Wastes[0].ColumnType")]
    [InlineData("\"MaxCards\": 13", "\"MaxCards\": 12", "Foundations[0].MaxCards")]
    [InlineData("\"SameColor\": 3", "\"SameColour\": 3", "StackFormation.SameColor")]
    [InlineData("\"Column\": 2", "\"Column\": 3", "SingleCardMatrix._rows")]
    public void A_mistake_is_named_by_its_field(string right, string wrong, string field)
    {
        var json = new EngineJsonProvider();
        Assert.Equal(104, CorvaneGameSetupData.Read(Shipped, json).GameRules.GetCardsCount());
        var error = Assert.ThrowsAny<Exception>(() => CorvaneGameSetupData.Read(Shipped.Replace(right, wrong), json));
        Assert.Contains(field, error.Message);
    }
}
