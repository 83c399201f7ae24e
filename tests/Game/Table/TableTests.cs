/*
 * Plays the 104-card game in a windowless host with mouse, touch, resizing and loss of focus, and
 * checks that the screen, the deal and the save agree. The constructor starts the app and waits
 * until the first deal lies still. Most tests then replace the cards through Lay, act at pixels
 * found with PlaceOf and Pixel, and read the columns with Count. The deal changes as soon as a
 * move is made while the cards are still flying, so counts can be checked at once but places only
 * at rest, which CheckAtRest waits for.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class TableTests : IDisposable
{
    /// <summary>
    /// Columns 0 to 7 take the finished runs, 8 to 17 are the piles that are played on, and 18 is
    /// the stock.
    /// </summary>
    const int Stockpile = 18;

    readonly HeadlessHost host = new(1316, 900, QuickStart.InRun);

    /// <summary>
    /// The table may not exist yet in the first frames; the pattern is then simply false and the
    /// wait goes on.
    /// </summary>
    public TableTests() => host.Until(() => Table is { AreCardsMoving: false } && Game.State == GameState.Start);

    GameController Table => host.Find<GameController>()!;

    /// <summary>
    /// Looked up at each use, because a test may start another deal.
    /// </summary>
    CorvaneGame Game => host.Get<GamesManager>().Game!;

    public void Dispose() => host.Dispose();

    [Fact]
    public void Whatever_the_player_does_the_table_shows_the_deal()
    {
        // The seed is fixed, so a failure comes back at the same step in the next run.
        var random = new Random(7);
        for (var step = 0; step < 3000; step++)
        {
            // Weighted towards cards: of twenty numbers, eight drag and four tap one, three undo,
            // and one each goes to resizing, the hint, waiting, the stock and a drag during which
            // the window changes.
            switch (random.Next(20))
            {
                case 0: host.Resize(random.Next(320, 2560), random.Next(320, 1440)); break;
                case 1 or 2 or 3: host.Do(() => Table.Undo()); break;
                case 4: host.Tap(host.PlaceOf(host.Find("Bar/Hint"))); break;
                case 5: host.Advance(random.NextSingle() * 2); break;
                case 6: host.Tap(Pixel(Stock)); break;
                case 7 or 8 or 9 or 10: host.Tap(Pixel(RandomCard(random))); break;
                case 11:
                    host.Press(Pixel(RandomCard(random)));
                    host.Advance();
                    host.Move(Pixel(RandomCard(random)));
                    host.Advance();
                    host.Resize(random.Next(320, 2560), random.Next(320, 1440));
                    host.Advance(random.NextSingle() * 0.3);
                    host.Release(Pixel(RandomCard(random)));
                    break;
                default: host.Drag(Pixel(RandomCard(random)), Pixel(RandomCard(random)), random.NextSingle() * 0.3); break;
            }
            // A third of the steps leave no pause, so the next action often meets cards that are
            // still moving.
            host.Advance(random.Next(3) == 0 ? 0 : random.NextSingle() * 0.4);
            // Only about one step in ten waits for rest and is checked; waiting after each step
            // would keep actions from overlapping.
            if (random.Next(10) > 0) continue;
            CheckAtRest();
        }
    }

    [Fact]
    public void Whoever_plays_faster_than_the_cards_fly_loses_no_click()
    {
        // Three pairs that fit: 5 on 6, 8 on 9 and J on Q. The twos fill the other piles, so each
        // tapped card has just one place to go.
        Lay((8, "6"), (9, "5"), (10, "9"), (11, "8"), (12, "Q"), (13, "J"), (14, "2"), (15, "2"), (16, "2"), (17, "2"));
        foreach (var column in (int[])[9, 11, 13])
            host.Tap(Pixel(PlaceOf(column)));
        Assert.Equal((2, 2, 2), (Count(8), Count(10), Count(12)));
        foreach (var left in (int[])[2, 1, 0])
        {
            // Each tap takes back one move, also while cards are in the air.
            host.Tap(host.PlaceOf(host.Find("Bar/Undo")));
            Assert.Equal(left, Game.Moves.Count);
        }
        CheckAtRest();
    }

    /// <summary>Also when the frame takes so long that a whole click or drag comes with it, or two.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_click_and_a_drop_count_where_the_button_went_up(bool isSlow)
    {
        Lay((8, "6"), (9, "5"), (10, "9"), (11, "8"), (12, "Q"), (13, "J"), (14, "2"), (15, "2"), (16, "2"), (17, "2"));
        // A click or drop read at the wrong place would end in a refused move, so a refusal fails
        // the test at once.
        Table.CardsMover.MoveFailed += (_, _) => Assert.Fail("Every move fits.");
        // The same pile twice is a click; two different piles make a drag.
        Play(9, 9);
        Play(11, 10);
        Play(13, 13);
        host.Advance(0.1);
        Assert.Equal((2, 2, 2), (Count(8), Count(10), Count(12)));

        void Play(int from, int to)
        {
            var (start, end) = (Pixel(PlaceOf(from)), Pixel(PlaceOf(to)));
            host.Press(start);
            if (!isSlow) host.Advance();
            host.Move(end);
            host.Release(end);
            // The pointer has left by the time the frame is handled. A drop judged by where the
            // pointer is then, and not by where the button went up, would miss the pile.
            host.Move(host.PlaceOf(host.Find("Bar/Hint")));
            if (!isSlow) host.Advance();
        }
    }

    [Theory]
    [InlineData(HeadlessHost.Mouse)]
    [InlineData(0)]
    public void Whoever_goes_on_while_a_complete_run_waits_is_heard(int finger)
    {
        // The ace completes the run in column 8. Lay leaves columns 0 and 1 empty, so the run goes
        // home to column 0.
        Lay((8, "KQJT98765432"), (9, "A"), (10, "9"), (11, "8"), (12, "KK"));
        host.Tap(Pixel(PlaceOf(9)), finger);
        // This tap comes while the finished run still waits on the table. It has to be remembered,
        // so that the 8 lies on the 9 in the end.
        host.Tap(Pixel(PlaceOf(11)), finger);
        host.Move(host.PlaceOf(host.Find("Bar/Hint")));
        host.Until(() => Count(0) == 13);
        host.Advance();
        Assert.Equal(2, Count(10));
    }

    [Theory]
    [InlineData(HeadlessHost.Mouse)]
    [InlineData(0)]
    public void Cards_that_are_let_go_while_the_table_is_locked_land_where_that_was(int finger)
    {
        Lay((8, "5"), (9, "6"), (10, "KK"));
        host.Press(Pixel(PlaceOf(8)), finger);
        host.Advance();
        host.Move(Pixel(PlaceOf(9)), finger);
        host.Advance();
        // The card is already being dragged when the lock comes, so only its release falls into
        // the locked time.
        var inputLock = host.Do(() => host.Get<Ui.InputLocker>().LockInput(lockGamePlayInput: true));
        host.Release(Pixel(PlaceOf(9)), finger);
        // The pointer moves on to another pile, so the card can reach column 9 only if the place
        // of the release was kept.
        host.Move(Pixel(PlaceOf(10)));
        host.Advance(0.1);
        Assert.Equal(1, Count(9));
        host.Do(inputLock.Unlock);
        host.Advance();
        Assert.Equal(2, Count(9));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 0)]
    [InlineData(3, -4)]
    public void Nothing_is_played_when_the_window_loses_the_player_in_the_middle_of_a_press(float x, float y)
    {
        // The 5 fits on the 6, so a press wrongly taken for a click would play a move and show up
        // in the last check.
        Lay((8, "75"), (9, "6"), (10, "2"), (11, "2"), (12, "2"), (13, "2"), (14, "2"), (15, "2"), (16, "2"), (17, "2"));
        Table.CardsMover.MoveFailed += (_, _) => Assert.Fail("Nothing was tried.");
        foreach (var start in (Vector2[])[PlaceOf(8), Stock])
        {
            host.Press(Pixel(start));
            host.Advance();
            host.Move(Pixel(start + new Vector2(x, y)));
            host.Advance();
            // Focus is lost while the button is down, and the release comes only after it has
            // returned; it must count neither as a click nor as a drop.
            host.Focus(false);
            host.Advance();
            host.Focus(true);
            host.Release(Pixel(start));
            CheckAtRest();
        }
        Assert.Empty(Game.Moves);
    }

    [Fact]
    public void A_double_click_is_one_click()
    {
        // After the 5 has gone to the 6, the 7 below it would fit on the 8. A second click that
        // counted would leave column 9 empty and two cards in column 10.
        Lay((8, "6"), (9, "75"), (10, "8"), (11, "2"), (12, "2"), (13, "2"), (14, "2"), (15, "2"), (16, "2"), (17, "2"));
        for (var click = 0; click < 2; click++)
            host.Tap(Pixel(PlaceOf(9)));
        Assert.Equal((2, 1, 1), (Count(8), Count(9), Count(10)));
        host.Advance(0.5);
        var stock = Count(Stockpile);
        // A tap on the blocked stock must deal nothing. Together with the double tap afterwards,
        // just one deal of ten cards may be missing, not twenty or thirty.
        host.Do(() => Table.SetBlockWaste(true));
        host.Tap(Pixel(Stock));
        host.Advance(0.5);
        host.Do(() => Table.SetBlockWaste(false));
        for (var click = 0; click < 2; click++)
            host.Tap(Pixel(Stock));
        Assert.Equal(stock - 10, Count(Stockpile));
    }

    [Theory]
    // Onto the pile, between it and one that doesn't take the card, and far below it.
    [InlineData(9, 0, 0, 9)]
    [InlineData(9, -1.2f, 0, 9)]
    [InlineData(9, 0.5f, -5, 9)]
    // Onto a pile that doesn't take it, onto the empty table, and back.
    [InlineData(10, 0, 0, 8)]
    [InlineData(12, 0, 4, 8)]
    [InlineData(8, 0.5f, 0, 8)]
    public void A_dragged_card_lands_where_a_person_means_it(int column, float x, float y, int expected)
    {
        Lay((8, "75"), (9, "6"), (10, "2"), (11, "6"), (12, "2"), (13, "2"), (14, "2"), (15, "2"), (16, "2"), (17, "2"));
        var refused = 0;
        Table.CardsMover.MoveFailed += (_, _) => refused++;
        var card = Table.GetCardView(Game.ColumnProvider.GetColumn(8).TopCard!);
        // The offset is added to the target pile's top card, in table units: a y of -5 is far
        // below it.
        host.Drag(Pixel(PlaceOf(8)), Pixel(PlaceOf(column) + new Vector2(x, y)), 0.1);
        Assert.Equal(expected, card.Card.ParentId);
        // Coming back from another place is one refusal, while dropping the card on its own pile
        // is none.
        Assert.Equal(expected == 8 && column != 8 ? 1 : 0, refused);
        host.Until(() => !Table.AreCardsMoving);
        host.Advance(0.5);
        Assert.Equal(PlaceOf(expected), card.Object.Position);
    }

    [Fact]
    public void A_drag_goes_on_over_the_buttons()
    {
        Lay((8, "5"), (17, "6"), (16, "KK"));
        var bar = host.Find("Bar");
        host.Press(Pixel(PlaceOf(8)));
        host.Advance();
        // Rests on the buttons for a moment in mid-drag; they must not take over the press.
        host.Move(host.PlaceOf(bar));
        host.Advance(0.1);
        host.Move(Pixel(PlaceOf(17)));
        host.Advance();
        host.Release(Pixel(PlaceOf(17)));
        host.Advance();
        Assert.Equal(2, Count(17));
    }

    [Fact]
    public void One_undo_takes_back_a_stock_deal_with_both_runs_that_it_completed()
    {
        const string run = "KQJT98765432";
        // Both runs lack only their ace. The aces lie on top of the stock, so they are dealt
        // first, to columns 8 and 9.
        Lay((8, run), (9, run), (10, "2"), (11, "2"), (12, "2"), (13, "2"), (14, "2"), (15, "2"), (16, "3"), (17, "3"), (Stockpile, "55667788AA"));
        host.Tap(Pixel(Stock));
        host.Until(() => !Table.AreCardsMoving);
        Assert.Equal((13, 13, 0, 0), (Count(0), Count(1), Count(8), Count(9)));
        Assert.True(host.Do(() => Table.Undo()));
        Assert.Equal((0, 0, 12, 12), (Count(0), Count(1), Count(8), Count(9)));
        // The deal and both finished runs count as one move, so nothing is left to undo.
        Assert.Empty(Game.Moves);
        CheckAtRest();
    }

    [Fact]
    public void A_run_can_be_taken_back_on_its_way_home_but_not_while_it_waits()
    {
        Lay((8, "KQJT98765432"), (9, "A"), (10, "KK"));
        host.Tap(Pixel(PlaceOf(9)));
        // The run is complete but hasn't left its pile yet, and in that time Undo refuses.
        Assert.False(host.Do(() => Table.Undo()));
        host.Until(() => Count(0) == 13);
        // Column 0 owns the cards as soon as they set out, so a moment later they are still on
        // their way.
        host.Advance(0.3);
        Assert.True(host.Do(() => Table.Undo()));
        Assert.Equal((0, 12, 1), (Count(0), Count(8), Count(9)));
        CheckAtRest();
    }

    [Fact]
    public void A_long_pile_closes_up_and_opens_again()
    {
        // Eight cards that form no run lie under a run of twelve, so the king is at index 8.
        Lay((8, "2Q2Q2Q2QKQJT98765432"), (9, "4"), (10, "K"), (11, "K"));
        var pile = host.Do(() => Table.GetColumnView(Game.ColumnProvider.GetColumn(8)));
        var lowest = PlaceOf(8).Y - CardView.Size.Y / 2;
        Assert.Equal(20, Count(8));
        // The pile closes up just as far as it must: its lower edge ends at the bottom of the view
        // or at most half a unit above it.
        Assert.InRange(lowest, Table.Camera.Bottom - 0.01f, Table.Camera.Bottom + 0.5f);
        for (var i = 1; i < Count(8); i++)
            Assert.True(pile.GetCardPosition(i - 1).Y - pile.GetCardPosition(i).Y > 0.25f);
        // Only a strip of the king is in sight, so the tap goes just below its upper edge. The
        // whole run then moves and leaves eight cards, which spread to the full distance again.
        host.Tap(Pixel(pile.GetCardPosition(8) + new Vector2(0, CardView.Size.Y / 2 - 0.1f)));
        host.Until(() => !Table.AreCardsMoving);
        Assert.Equal(8, Count(8));
        Assert.Equal(0.74f, pile.GetCardPosition(0).Y - pile.GetCardPosition(1).Y, 0.001f);
    }

    [Fact]
    public void Whoever_leaves_while_the_cards_are_dealt_can_go_on()
    {
        host.Do(() => host.Get<GamesManager>().StartNewRandom("test"));
        // Waits for the moment when the new deal's cards are in flight, so that the scene is left
        // in the middle of dealing.
        host.Until(() => Table is { CardsMover.IsMoving: true } && Game.GameMode == GameMode.Random);
        host.Do(() => CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene));
        host.Advance(1);
        Assert.False(host.Get<Ui.InputLocker>().IsLocked);
    }

    [Fact]
    public void A_deal_that_can_finish_itself_does_and_is_celebrated_and_shown()
    {
        host.Do(() => host.Get<GamesManager>().StartNewRandom("test"));
        host.Until(() => Table is { AreCardsMoving: false } && Game is { GameMode: GameMode.Random, State: GameState.Start });
        var deal = Game;
        var isSolving = false;
        Table.AutoSolveStarted += started => isSolving = started;
        host.Get<CardAnimationSettings>().AutoMoveDelay = 1;
        // Done in one call, so no frame meets a half-built deal.
        host.Do(() =>
        {
            // Every suit home but one, which lies in two runs.
            var columns = deal.ColumnProvider.GetColumns();
            var cards = columns.SelectMany(column => column.Cards).ToList();
            foreach (var column in columns)
                foreach (var card in column.Cards.ToList())
                    column.Remove(card);
            // One list per rank with eight cards each, sorted from the highest key down; the
            // run-th card of every list makes up one run.
            var runs = cards.GroupBy(card => card.Rank).OrderByDescending(rank => rank.Key).Select(rank => rank.ToList()).ToList();
            cards.ForEach(card => card.IsOpened = true);
            for (var run = 0; run < 7; run++)
                columns[run].AddRange([.. runs.Select(rank => rank[run]).Reverse()]);
            // The eighth run is split into six cards in column 8 and the other seven in column 11,
            // so joining them wins the deal.
            columns[8].AddRange([.. runs.Take(6).Select(rank => rank[7])]);
            columns[11].AddRange([.. runs.Skip(6).Select(rank => rank[7])]);
            Table.CardsMover.PutAll();
            Table.AutoSolve();
        });
        host.Until(() => deal.State == GameState.Finished);
        Assert.Equal(GameResult.Won, deal.Result);
        host.Until(() => !Table.CardsMover.IsMoving);
        // The end of solving is reported with a delay: 1.5 seconds after the cards lie it is still
        // on, and a second later it is off.
        host.Advance(1.5);
        Assert.True(isSolving);
        host.Advance(1);
        Assert.False(isSolving);
        host.Until(() => Table.Screenshots.BeforeWinAnimationTexture != null);
        host.Until(() => !Table.WinAnimation.IsPlaying);
    }

    [Theory]
    [InlineData(320, 480)]
    [InlineData(390, 844)]
    [InlineData(844, 390)]
    [InlineData(480, 320)]
    [InlineData(800, 800)]
    // Here the buttons end in the middle of a pixel.
    [InlineData(1178, 1280)]
    [InlineData(1600, 500)]
    [InlineData(2560, 1440)]
    public void Every_window_shows_the_whole_table_with_room_for_its_piles(int width, int height)
    {
        // The first pile is a single card, to measure the room below it; the last is twenty cards
        // deep, to press on the window's height.
        Lay((8, "K"), (17, "2Q2Q2Q2QKQJT98765432"));
        host.Resize(width, height);
        host.Advance(0.1);
        var fits = 0;
        // The window has settled by now. Another fit would mean that camera and layout keep
        // setting each other off.
        Table.Camera.Fitted += () => fits++;
        host.Advance(0.1);
        Assert.Equal(0, fits);
        var view = Table.Camera.View;
        Assert.True(view.Contains(Table.Camera.Table));
        var cards = Game.ColumnProvider.GetColumns().SelectMany(column => column.Cards).Select(card => Table.GetCardView(card)).Where(card => card.Object.Active).ToList();
        var bar = host.Find("Bar");
        // The bar is brought into the table's space, where it can be compared with the cards.
        var covered = host.Do(() => new Box(bar.ToWorld(bar.Bounds.Min), bar.ToWorld(bar.Bounds.Max)));
        foreach (var card in cards)
        {
            var place = Box.At(card.Object.Position, CardView.Size);
            Assert.True(view.Contains(place));
            Assert.False(place.Overlaps(covered));
            Assert.DoesNotContain(cards, other => PileOf(other) != PileOf(card) && place.Overlaps(Box.At(other.Object.Position, CardView.Size)));
        }
        // Room for 8 units of pile in a wide window and 15 in a tall or square one, less a
        // hundredth for rounding.
        Assert.True(PlaceOf(8).Y - CardView.Size.Y / 2 - Table.Camera.Bottom > (width > height ? 7.99f : 14.99f));

        // The finished runs lie one over the other.
        static int PileOf(CardView card) => Math.Max(card.Card.ParentId, 7);
    }

    [Fact]
    public void A_celebration_follows_the_window_and_ends_once()
    {
        Lay((8, "K"));
        var ended = 0;
        host.Do(() => Table.WinAnimation.Start(false, () => ended++));
        host.Advance(0.8);
        host.Resize(700, 1200);
        host.Advance(0.8);
        Assert.Equal(0, ended);
        host.Do(Table.WinAnimation.Skip);
        // A second skip must not report the end again.
        host.Do(Table.WinAnimation.Skip);
        Assert.Equal(1, ended);
    }

    [Theory]
    [InlineData(0.45)]
    [InlineData(0.75)]
    public void A_window_that_changes_while_cards_are_dealt_gets_them_in_place(double seconds)
    {
        host.Do(() => host.Get<GamesManager>().StartNewRandom("test"));
        host.Until(() => Table is { CardsMover.IsMoving: true } && Game.GameMode == GameMode.Random);
        // The two times fall at different stages of the dealing, so different cards are in the air
        // when the window changes.
        host.Advance(seconds);
        host.Resize(1600, 500);
        CheckAtRest();
    }

    [Fact]
    public void A_lost_deal_still_fits_every_window()
    {
        host.Do(host.Get<DealFlow>().ForceLost);
        host.Resize(1600, 500);
        host.Advance(0.5);
        // Only places and faces are compared here, not the save.
        host.Do(CheckPlaces);
    }

    [Fact]
    public void Faces_backs_and_table_change_at_once_and_stay()
    {
        var card = host.Do(() => Table.GetCardView(Game.CardProvider.GetCardAt(0)!));
        var ground = host.Stage.Scenes.Active.Root.Find("Ground")!.Get<Image>()!;
        host.Do(() =>
        {
            var styles = host.Get<StyleProvider>();
            styles.CardStyle = CardStyle.CardFace7;
            styles.CardBackStyle = CardBackStyle.CardBack3;
            // Two backgrounds are set within one frame, and the later one has to win.
            styles.BackgroundStyle = BackgroundStyle.Background5;
            styles.BackgroundStyle = BackgroundStyle.Background2;
        });
        host.Advance();
        // Only the end of the name is compared, since compact faces have a prefix.
        Assert.EndsWith("CardFace7", card.Face.Picture!.Name);
        Assert.Equal("3", card.Back.Picture!.Name);
        Assert.Equal("2", ground.Picture!.Name);
        host.Do(() =>
        {
            // A second provider on the same data must read the same styles, which shows that they
            // were stored.
            var next = new StyleProvider(host.Get<IDataProvider>());
            Assert.Equal((CardStyle.CardFace7, CardBackStyle.CardBack3, BackgroundStyle.Background2), (next.CardStyle, next.CardBackStyle, next.BackgroundStyle));
        });
    }

    /// <summary>Waits until all cards lie, a refused one has stopped shaking and the deal is saved; then screen, deal and save must agree.</summary>
    void CheckAtRest()
    {
        host.Until(() => !Table.AreCardsMoving);
        host.Advance(1.1);
        host.Do(Check);
    }

    void Check()
    {
        var cards = Game.ColumnProvider.GetColumns().SelectMany(column => column.Cards).ToList();
        Assert.Equal(104, cards.Count);
        // The count alone would miss one card lost and another held twice.
        Assert.Equal(104, cards.Distinct().Count());
        Assert.False(host.Get<Ui.InputLocker>().IsLocked);
        var save = host.Get<GameSaveProvider>().GetSave(Game.SaveKey!)!;
        Assert.Equal(Game.Cards, save.Cards);
        Assert.Equal(Game.Moves.Count, save.Moves.Count);
        CheckPlaces();
    }

    void CheckPlaces()
    {
        foreach (var column in Game.ColumnProvider.GetColumns())
        {
            for (var i = 0; i < column.CardsCount; i++)
            {
                var view = Table.GetCardView(column.Cards[i]);
                // Compared exactly, so the animations have to end on the very place and not just
                // near it.
                Assert.Equal(Table.GetColumnView(column).GetCardPosition(i), view.Object.Position);
                Assert.Equal(column.Cards[i].IsOpened, view.Face.Enabled);
            }
        }
    }

    /// <summary>Lays the piles out again, from the bottom up, all face up but the stock. The other cards are home, but for two runs at least, and at the bottom of the stock.</summary>
    void Lay(params (int Column, string Ranks)[] piles)
    {
        host.Do(() => LayOut(piles));
        host.Advance(0.5);
    }

    void LayOut((int Column, string Ranks)[] piles)
    {
        var columns = Game.ColumnProvider.GetColumns();
        // Maps a letter to a stack of the cards of that rank. There are eight of each, so asking
        // for a ninth throws.
        var pack = columns.SelectMany(column => column.Cards).ToLookup(card => "A23456789TJQK"[CorvaneConst.GetRankIndex(card.Rank)]).ToDictionary(rank => rank.Key, rank => new Stack<Card>(rank));
        foreach (var column in columns)
            foreach (var card in column.Cards.ToList())
                column.Remove(card);
        // The list is made here and not later: the chosen cards must leave the stacks before the
        // others are read from them below, or they would be laid twice.
        var chosen = piles.Select(pile => (pile.Column, Cards: pile.Ranks.Select(rank => pack[rank].Pop()).ToList())).ToList();
        // The first six groups of thirteen go to columns 7 down to 2, and what is left to the
        // stock. With 17 cards chosen, 87 remain: six full groups and nine for the stock.
        var others = pack.Values.SelectMany(cards => cards).Chunk(13).Select((cards, i) => (Column: i < 6 ? 7 - i : Stockpile, Cards: cards.ToList()));
        // The others come first, so cards chosen for the stock lie on top of them and are dealt
        // first.
        foreach (var (column, cards) in others.Concat(chosen))
        {
            cards.ForEach(card => card.IsOpened = column != Stockpile);
            columns[column].AddRange(cards);
        }
        Table.CardsMover.PutAll();
        // IsOpened was set directly on the cards, so the views have to be told to show the right
        // side.
        foreach (var column in columns)
            foreach (var card in column.Cards)
                Table.GetCardView(card).UpdateState();
    }

    /// <summary>
    /// Read from the deal, so it changes with the move and not with the arrival of the cards.
    /// </summary>
    int Count(int column) => Game.ColumnProvider.GetColumn(column).CardsCount;

    /// <summary>The place of the top card.</summary>
    Vector2 PlaceOf(int column) => host.Do(() => Table.GetColumnView(Game.ColumnProvider.GetColumn(column)).GetCardPosition(Math.Max(0, Count(column) - 1)));

    Vector2 Stock => Table.GetColumnView(Game.ColumnProvider.GetColumns(ColumnType.Waste)[0]).Object.Position;

    /// <summary>
    /// Gives the place of one of the three uppermost cards of a pile. Short piles are held at index
    /// 0, so an empty one gives the place where its first card would lie.
    /// </summary>
    Vector2 RandomCard(Random random)
    {
        var tableaux = Game.ColumnProvider.GetColumns(ColumnType.Tableau);
        var column = tableaux[random.Next(tableaux.Count)];
        return Table.GetColumnView(column).GetCardPosition(Math.Max(0, column.CardsCount - 1 - random.Next(3)));
    }

    /// <summary>
    /// Depends on the camera's present fit, so a pixel must be worked out again once the window has
    /// changed.
    /// </summary>
    Vector2 Pixel(Vector2 place) => host.Do(() => Table.Camera.Camera.ToScreen(place));
}
