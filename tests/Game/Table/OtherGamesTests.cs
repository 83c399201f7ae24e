/*
 * Plays Klondike and FreeCell on the table that the other tests use for the 104-card game, to
 * check moves, hints, jokers, solving and the stock. A test calls Launch with a rule preset and
 * then Deal with a level; both are needed before Columns or GetLegalMoves can be used. Input goes
 * through the host as taps and drags at pixels that Grip works out, or straight to the game inside
 * Host.Do. Rest lets cards and covers settle between steps, so that the next tap meets a still
 * table.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class OtherGamesTests : IDisposable
{
    /// <summary>
    /// Set by Launch, which must come first in a test: Host, Table, Columns and Dispose all go
    /// through this field.
    /// </summary>
    WholeGame played = null!;

    HeadlessHost Host => played.Host;

    GameController Table => Host.Get<GameController>();

    /// <summary>
    /// Read anew at each use, so after another Deal it gives the columns of the new deal.
    /// </summary>
    IReadOnlyList<ICardsColumn> Columns => played.Deal.ColumnProvider.GetColumns();

    public void Dispose() => played.Dispose();

    [Theory]
    [InlineData(RulePresets.Klondike, "Tableau>Foundation Tableau>Tableau Waste>Foundation Waste>Tableau")]
    [InlineData(RulePresets.FreeCell, "FreeCell>Foundation FreeCell>FreeCell FreeCell>Tableau Tableau>Foundation Tableau>FreeCell Tableau>Tableau")]
    public void Every_legal_move_can_be_dragged_and_taken_back(string preset, string expectedKinds)
    {
        // A fixed seed makes the walk repeatable. The expected kinds depend on it and on the
        // number of levels and steps, so changing one of these may change which kinds turn up.
        var random = new Random(3);
        // Sorted and free of repeats, which is why the expected texts are in alphabetical order.
        // Neither text has a move that starts from a foundation, so playing one would fail the
        // test.
        var kinds = new SortedSet<string>();
        Launch(preset);
        for (var level = 1; level <= 6; level++)
        {
            var dealt = Deal(level).Cards;
            for (var step = 0; step < 30; step++)
            {
                var moves = GetLegalMoves();
                // About a quarter of the steps go to the stock, as do those without a legal move.
                // FreeCell has no stock, so there such a step does nothing.
                if (moves.Count == 0 || random.Next(4) == 0)
                {
                    TapStock();
                    continue;
                }
                var (card, target) = moves[random.Next(moves.Count)];
                kinds.Add($"{Columns[card.ParentId].ColumnType}>{target.ColumnType}");
                Host.Drag(Grip(Table.GetCardView(card).Place), Grip(Table.GetColumnView(target).TopPosition), 0.05);
                // Checked before Rest: the card belongs to its new column as soon as it is
                // dropped, while it may still be moving.
                Assert.Equal(target.Id, card.ParentId);
                Rest();
            }
            // Undo returns false once nothing is left to take back, which ends the loop.
            while (Host.Do(Table.Undo))
                Rest();
            Assert.Equal(dealt, played.Deal.Cards);
        }
        Assert.Equal(expectedKinds, string.Join(' ', kinds));
    }

    [Theory]
    [InlineData(RulePresets.Klondike)]
    [InlineData(RulePresets.FreeCell)]
    public void Every_hinted_move_is_allowed_and_the_hints_come_to_an_end(string preset)
    {
        Launch(preset);
        var hinted = 0;
        for (var level = 1; level <= 4; level++)
        {
            Deal(level);
            var controller = played.Get<CoreGameController>();
            var provider = played.Get<IHintProvider>();
            // Hints are asked for after each move, until there are none.
            for (var step = 0; Host.Do(provider.GetHint) is { HintType: not HintType.NoMoves } hint; step++)
            {
                // Hints that moved cards to and fro would keep the loop going for ever; the limit
                // turns that into a failure.
                Assert.True(step < 300, "The hints go round in circles.");
                var moves = hint.Hints.ConvertAll(item => item.Move);
                Assert.All(moves, move => Assert.True(controller.CanTakeCard(move.Cards[0]) && controller.CanMove(move, move.Target)));
                hinted += moves.Count;
                // A hint without a move stands for the stock, so its own move is played. FreeCell
                // has no stock, so there a hint without a move ends the test with an exception.
                Host.Do(() => Table.CardsMover.ApplyMove(moves.FirstOrDefault() ?? Table.Stock!.Column.GetMove(null)!));
            }
        }
        // Makes sure that the loops did check moves and didn't end at once.
        Assert.True(hinted > 20);
    }

    [Fact]
    public void When_only_a_joker_is_left_to_play_on_the_hint_lights_it()
    {
        Launch(RulePresets.Klondike);
        Deal(1);
        Host.Do(played.Get<JokerProvider>().CreateJoker);
        Rest();
        // Plays on as hinted until the joker is the only advice left; running out of moves before
        // that fails the test.
        while (Host.Do(played.Get<IHintProvider>().GetHint) is { HintType: not HintType.PutFreeCardOnJoker } hint)
        {
            Assert.NotEqual(HintType.NoMoves, hint.HintType);
            Host.Do(() => Table.CardsMover.ApplyMove(hint.Hints.FirstOrDefault()?.Move ?? Table.Stock!.Column.GetMove(null)!));
        }
        var light = Host.Find<TutorialEffectView>()!.Image;
        // The light must stay off by itself, so that its glow below can only come from the button.
        Host.Advance(2);
        Assert.Equal(0, light.Color.A);

        Host.Tap("Bar/Hint");
        Host.Until(() => light.Color.A > 0.9f, 1);
        Assert.Equal(HintMessage.States.Hiding, Host.Find<HintMessage>()!.State);
    }

    [Fact]
    public void A_deal_whose_cards_go_home_one_by_one_finishes_itself_and_all_of_them_fly()
    {
        Launch(RulePresets.FreeCell);
        var deal = Deal(1);
        // One move is played before the solve button is tapped; AutoSolveShowed is set by a first
        // move in this game, as a test below confirms.
        Host.Tap(Grip(Table.GetCardView(GetLegalMoves()[0].Card).Place));
        Rest();
        Host.Tap("Hud/Solve");
        Host.Until(() => deal.Result == GameResult.Won, 90);
        Host.Until(() => !Table.WinAnimation.IsPlaying);
        Assert.All(Columns.SelectMany(column => column.Cards), card => Assert.True(Table.GetCardView(card).Back.Enabled));
    }

    [Theory]
    [InlineData(RulePresets.Klondike)]
    [InlineData(RulePresets.FreeCell)]
    public void Auto_solve_takes_jokers_off_the_table_and_leaves_a_valid_save(string preset)
    {
        Launch(preset);
        var deal = Deal(1);
        Host.Do(played.Get<JokerProvider>().CreateJoker);
        Host.Do(played.Get<JokerProvider>().CreateJoker);
        Rest();
        // The pack takes the indexes 0 to 51, so 52 is the first joker.
        var joker = Table.GetCardView(deal.CardProvider.GetCardAt(52)!);

        Host.Do(Table.AutoSolve);
        Host.Until(() => !joker.Object.Active, 90);
        Assert.Equal(Table.Stock?.Layout.Position ?? Vector2.Zero, joker.Object.Position);
        // The save is made as soon as the joker has left the table and before the win is waited
        // for, so it must be valid while the deal is still being solved. Null means that no damage
        // was found.
        Assert.Null(new SaveCheck(deal.GameRules).FindDamage(GameSave.CreateFrom(deal), "test"));
        Host.Until(() => deal.Result == GameResult.Won && !Table.WinAnimation.IsPlaying, 90);
        // The columns hold just the pack again, while the statistics still count both jokers.
        Assert.Equal((52, 2), (Columns.Sum(column => column.CardsCount), deal.Stats.JokersCount));
    }

    [Fact]
    public void The_card_that_was_opened_last_lies_on_top_and_the_stock_is_turned_over_on_its_sign()
    {
        Launch(RulePresets.Klondike);
        var stock = (Waste)Deal(1).ColumnProvider.GetColumns(ColumnType.Waste)[0];
        for (var click = 0; click < 3; click++)
            TapStock();

        var shown = stock.OpenedCards.Select(Table.GetCardView).Where(view => view.Object.Active).ToList();
        // Of the opened cards only the last three may be active, in the order they were opened.
        Assert.Equal(stock.OpenedCards.TakeLast(3), shown.Select(view => view.Card));
        Assert.True(shown[2].IsOver(shown[1]) && shown[1].IsOver(shown[0]) && shown[2].Place.X > shown[1].Place.X);
        Assert.Equal((true, "stock-again"), (Table.GetColumnView(stock).Ground.Enabled, Table.GetColumnView(stock).Ground.Picture!.Name));
        // This tap turns the pile over instead of opening more: all 24 cards are still in the
        // column and none counts as opened.
        TapStock();
        Assert.Equal((24, 0), (stock.CardsCount, stock.OpenedCount));
        Assert.False(played.Deal.Stats.AutoSolveShowed);
    }

    [Fact]
    public void Without_a_stock_a_tap_finds_a_free_cell_and_a_joker_its_pile()
    {
        Launch(RulePresets.FreeCell);
        Deal(1);
        // A card that can go nowhere but to a free cell, so the tap has no other kind of target to
        // choose.
        var card = GetLegalMoves().GroupBy(move => move.Card).First(moves => moves.All(move => move.Target.ColumnType == ColumnType.FreeCell)).Key;
        Host.Tap(Grip(Table.GetCardView(card).Place));
        Assert.Equal((12, true), (card.ParentId, played.Deal.Stats.AutoSolveShowed));

        Host.Do(played.Get<JokerProvider>().CreateJoker);
        Rest();
        var joker = played.Deal.CardProvider.GetCardAt(52)!;
        Assert.Equal(Table.GetColumnView(Columns[joker.ParentId]).TopPosition, Table.GetCardView(joker).Object.Position);
    }

    [Fact]
    public void The_stock_hint_slides_a_copy_to_where_the_stock_opens_its_cards()
    {
        Launch(RulePresets.Klondike);
        var deal = Deal(1);
        var script = new StockLesson(deal.ColumnProvider);
        var hints = Host.Do(() => Table.Field.Add(new TutorialHints(
            script, deal, Table, Host.Get<IHintProvider>(), Host.Get<HintController>(), Host.Get<VisualHintController>(), TutorHand.Build(Table.Field.AddChild("Hand")))));
        Host.Do(script.StepTutorial);
        Host.Until(() => Host.Find<StockTurnHint>() != null);
        var (copy, stock) = (Host.Find<StockTurnHint>()!.Object, Table.Stock!.Layout.Position.X);
        // Waits for the pause between two slides, so that the stock is tapped while the copy is
        // hidden.
        Host.Until(() => !copy.Active);

        TapStock();
        var opened = Table.GetCardView(Table.Stock.Column.Cards.Last(card => card.IsOpened)).Place.X;
        // The sign tells on which side of the stock the opened cards lie. With the stock at 5 and
        // the card at 3 it is -1, so the copy has to stop at 2.5.
        Assert.Equal(stock + 2.5 * Math.Sign(opened - stock), copy.X, 0.01);
        // The copy shows again, so the slide repeats until StopMove hides it at once.
        Host.Until(() => copy.Active);
        Host.Do(hints.StopMove);
        Assert.False(copy.Active);
    }

    [Fact]
    public void The_ripple_of_the_stock_and_the_flash_around_a_card_end_as_they_began_when_started_twice()
    {
        Launch(RulePresets.Klondike);
        Deal(1);
        var card = Table.GetCardView(Columns.OfType<Tableau>().First().Cards[0]);
        var (stock, light) = (Table.Stock!, Host.Do(() => TutorialEffectView.Build(Table.Field.AddChild("Light"))));
        var scale = stock.Ground.Object.Scale;
        // The second round starts while the first is still running. An animation that took the
        // scale it found then as its resting scale would end at the wrong size.
        for (var round = 0; round < 2; round++)
        {
            Host.Do(stock.SignRipple);
            Host.Do(() => light.StartAnimation(card, isFirst: false));
            Host.Advance(0.1);
            Assert.True(light.Image.Color.A > 0 && stock.Ground.Object.Scale != scale);
        }
        Host.Advance(5);
        Assert.Equal((scale, 0, card.Place), (stock.Ground.Object.Scale, light.Image.Color.A, light.Object.Position));
    }

    void Launch(string preset) =>
        played = new(gameScene: scene => TableScene.BuildWith(scene, RulePresets.Load(preset, new EngineJsonProvider())));

    CorvaneGame Deal(int level)
    {
        var deal = played.Start(games => games.StartGame(new GameBuilder().With(level).WithGameStartPlacement("test").WithSaveKey("test").Create()));
        Rest();
        return deal;
    }

    void Rest()
    {
        // Waiting for the cards alone isn't enough, because something that covers the window would
        // catch the next tap.
        Host.Until(() => !Table.AreCardsMoving && !Host.IsCovered());
        Host.Advance(0.3);
    }

    void TapStock()
    {
        // Lets callers tap without knowing the game: with no stock it returns at once.
        if (Columns.OfType<Waste>().FirstOrDefault() is not { } stock) return;
        Host.Tap(Grip(Table.GetColumnView(stock).Layout.Position));
        Rest();
    }

    /// <summary>
    /// Goes through the columns in order, so a seeded random index picks the same move in each run.
    /// GetMove is asked only for cards that can be taken.
    /// </summary>
    List<(Card Card, ICardsColumn Target)> GetLegalMoves() =>
    [
        .. from source in Columns
           from card in source.Cards
           where played.Get<CoreGameController>().CanTakeCard(card)
           from target in Columns
           where target != source && target.CanMove(source.GetMove(card)!)
           select (card, target),
    ];

    /// <summary>The pixel near the upper edge of a card, which no other card covers.</summary>
    Vector2 Grip(Vector2 place) => Host.Do(() => Table.Camera.Camera.ToScreen(place + new Vector2(0, CardView.Size.Y / 2 - 0.15f)));

    /// <summary>
    /// A lesson with a single step that asks for the stock to be turned, so the hint can be shown
    /// without a whole tutorial.
    /// </summary>
    sealed class StockLesson(ColumnProvider columns) : TutorialController(columns, new(new([]), new([])))
    {
        protected override void RunStep() => Hint = new TutorialHint.TurnStock();
    }
}
