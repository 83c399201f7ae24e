/*
 * Plays the scripted Klondike tutorial from its first hint to a won game, on a table that is put
 * together here. The constructor loads the rules, prepares the game with the tutorial's data,
 * builds the script and the table, and then takes the first step. After that a test reads
 * script.Hint, carries it out with the mouse and lets the table come to rest, which moves the
 * script on. AddTable connects the script with the hints, the card copies and the pointing hand.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.DevTools;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Tests;

/// <summary>Plays the Klondike script with the mouse. No game mode starts it, so the test builds its table.</summary>
public sealed class KlondikeTutorialTests : IDisposable
{
    /// <summary>
    /// The column that TapStock clicks. It can also be the source of a move, as in the last entry
    /// of the script, "1:11&gt;4".
    /// </summary>
    const int Stock = 11;

    readonly CorvaneGame game = new GameBuilder().WithGameStartPlacement("test").WithSaveKey("test").Create();
    readonly HeadlessHost host = new(1280, 800, stage => CorvaneApp.Create(stage, new HeardAnalytics()));
    readonly KlondikeTutorialController script;
    readonly TestDeal deal;

    /// <summary>
    /// The order counts: the script and the table get a game that is already prepared, and the
    /// first step comes last, when the TutorialHints added by AddTable are there to show it.
    /// </summary>
    public KlondikeTutorialTests()
    {
        var setup = host.Do(() => RulePresets.Load(RulePresets.Klondike, new EngineJsonProvider()));
        game.Prepare(setup.GameRules, new TutorialData());
        script = new(game);
        deal = host.Do(() => new TestDeal(game, surroundings => AddTable(new SceneObject("Table"), setup, surroundings)));
        Rest();
        host.Do(script.StepTutorial);
    }

    GameController Table => deal.Table;

    /// <summary>
    /// The test framework makes a new object for each test and disposes it afterwards, so no test
    /// sees the host or the game of another.
    /// </summary>
    public void Dispose() => host.Dispose();

    [Fact]
    public void Each_step_shows_its_move_and_allows_no_other_and_the_last_leaves_a_deal_that_can_be_won()
    {
        var shown = new List<string>();
        while (script.Hint != null)
        {
            var hand = host.Find<TutorHand>()!;
            // The hand has to disappear and come back. Waiting only for a visible hand could catch
            // the one that still points at the previous step.
            host.Until(() => hand.Image.Color.A == 0);
            host.Until(() => hand.Image.Color.A > 0);
            if (script.Hint is TutorialHint.GivenMove move)
            {
                // Takes the last cards of the column that may be taken, as many as the hint names.
                // The copies lifted for the player must be the same cards in the same order.
                var cards = Column(move.IdFrom).Cards.Where(Column(move.IdFrom).CanTake).TakeLast(move.NumOfCards).ToList();
                var copies = Table.Field.GetAllBelow<CardView>().Where(view => view.Object.Name == "Copy");
                Assert.Equal(cards, copies.Select(view => view.Card));
                Assert.InRange(Vector2.Distance(hand.Object.Position, copies.Last().Object.Position), 0, 0.5);
                // One move can be listed for several targets, so only its first card is compared,
                // and that card must be the only one that starts a move.
                Assert.Equal([cards[0]], GetMoves().Select(allowed => allowed.FirstCard).Distinct());
                shown.Add($"{move.NumOfCards}:{move.IdFrom}>{move.IdTo}");
                // A wrong click in a step that asks for a card. If it were accepted, the count of
                // moves at the end of the loop would be one too high.
                TapStock();
                Drag(cards[0], move.IdTo);
            }
            else
            {
                // When the stock is asked for, no card may be movable at all.
                Assert.Empty(GetMoves());
                shown.Add("stock");
                TapStock();
            }
            Assert.Equal(shown.Count, game.Moves.Count);
        }
        // Each entry reads count:from>to, so "5:6>4" moves five cards from column 6 to column 4.
        Assert.Equal(
            "1:5>0 1:7>0 1:9>0 1:10>1 1:8>1 1:6>1 1:7>6 1:8>6 1:9>6 1:10>6 1:10>4 1:9>4 1:8>4 1:7>4 5:6>4 1:8>5 1:8>7 1:10>9 1:10>5 stock 2:9>5 1:11>4",
            string.Join(' ', shown));
        // The constructor takes the first step and each of the 22 entries above one more.
        Assert.Equal(23, script.Step);

        // The script is over, so ordinary hints play the rest: the first one if there is any,
        // otherwise the stock.
        var hints = new RuleHintProvider(deal.Controller);
        while (game.Result != GameResult.Won)
        {
            var moves = game.Moves.Count;
            if (hints.GetHint().Hints is [{ Move: var move }, ..]) Drag(move.Cards[0], move.Target!.Id);
            else TapStock();
            // Each round has to add a move and the total may not pass 120, so a refused move or
            // endless turning of the stock fails the test and does not hang it.
            Assert.InRange(game.Moves.Count, moves + 1, 120);
        }
    }

    /// <summary>
    /// The script would put the first card on foundation 0, but the player chooses 2. The next hint
    /// then leads from column 7 to 2 and not to 0.
    /// </summary>
    [Fact]
    public void The_hints_follow_a_suit_to_the_foundation_that_the_player_chose()
    {
        Drag(Column(5).TopCard!, 2);
        Assert.Equal(new TutorialHint.GivenMove(7, 2, 1), script.Hint);
    }

    (CoreGameController, GameController) AddTable(SceneObject o, CorvaneGameSetupData setup, IGameSurroundings surroundings)
    {
        Require<WhiteUI>().FadeOut();
        // Leaves the layer of the white fade out of this camera's view.
        var camera = o.AddChild("Camera").Add(new Camera { Background = Felt.Dark, Sees = ~WhiteUI.Layer });
        var sheet = o.AddChild("Screen");
        sheet.Add(new Canvas { Camera = camera });
        var screen = new TestSceneScreen(sheet.Add(new WindowsManager()));
        var groups = Require<CorvaneAbTestsController>();
        var controller = new TutorialCoreGameController(game, new NoScore(), new ScoringConfigs(), groups, surroundings, script);

        var field = o.AddChild("Field");
        // The hints need these cards before there is a table, and the table needs the hints. The
        // cards are therefore made without a table and get it below.
        var cards = new HintCards(field);
        var provider = new TutorialHintProvider();
        var hints = new HintController(game, provider, groups, Require<HighscoreSecondChanceProvider>(), cards);
        var table = cards.Table = TableScene.AddTable(o, camera, field, new(controller, hints, provider), screen, setup);
        var copies = o.Add(new VisualHintController(hints, provider, game, cards, Require<HintAnimationSettings>()));
        o.Add(new TutorialHints(script, game, table, provider, hints, copies, TutorHand.Build(field.AddChild("Hand"))));
        return (controller, table);
    }

    ICardsColumn Column(int id) => game.ColumnProvider.GetColumn(id);

    /// <summary>The moves of cards that the table accepts now, once for each target.</summary>
    IEnumerable<Move> GetMoves() =>
        from source in game.ColumnProvider.GetColumns()
        from card in source.Cards.Where(deal.Controller.CanTakeCard)
        let move = source.GetMove(card)
        from target in game.ColumnProvider.GetColumns()
        where target != source && deal.Controller.CanMove(move, target)
        select move;

    /// <summary>
    /// Takes the card near its upper edge and drops it at the top of the target column. The rest
    /// afterwards lets the next line read the finished move.
    /// </summary>
    void Drag(Card card, int target)
    {
        host.Drag(Grip(Table.GetCardView(card).Place), Grip(Table.GetColumnView(Column(target)).TopPosition), 0.05);
        Rest();
    }

    void TapStock()
    {
        host.Tap(Grip(Table.GetColumnView(Column(Stock)).Layout.Position));
        Rest();
    }

    /// <summary>
    /// The short wait after the last card has landed gives the hints and the script time to follow.
    /// </summary>
    void Rest()
    {
        host.Until(() => !Table.AreCardsMoving);
        host.Advance(0.3);
    }

    /// <summary>The pixel near the upper edge of a card, which no other card covers.</summary>
    Vector2 Grip(Vector2 place) => host.Do(() => Table.Camera.Camera.ToScreen(place + new Vector2(0, CardView.Size.Y / 2 - 0.15f)));
}
