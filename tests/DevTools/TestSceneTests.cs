/*
 * Drives the developer tools by mouse and keys, from editing a game's document to dealing it in
 * the test scene, and compares the table with the document. Each test starts its own SeenEditor,
 * changes the rules by clicks, in memory or in the saved file, and then waits for the deal before
 * it looks at piles and cards. A change made in memory has to come before the clicks on "Save" and
 * "Save and play". A folder is passed in only where the work must outlive a restart.
 */
using System.Numerics;
using Corvane.DevTools;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Tests.DevTools;

public sealed class TestSceneTests
{
    [Fact]
    public void A_game_made_with_the_mouse_is_dealt_and_obeyed_and_comes_back_after_a_restart()
    {
        using var folder = new TempFolder();
        string made;
        using (var editor = SeenEditor.Open(folder.Path))
        {
            // Spider starts with one suit in 8 decks, 8 × 13 = 104 cards. Three more suits and
            // seven steps down leave 4 suits in 1 deck, 52 cards.
            editor.Click(["Clubs", "Hearts", "Diamonds", .. Enumerable.Repeat("Decks/Row/Steps/chevron-down", 7)]);
            // The columns are numbered anew after a deletion, so the same name removes the first
            // two of ten piles and the last one left is "Tableau 8".
            editor.Click("Tableau 1", "Delete", "Tableau 1", "Delete");
            editor.Drag("Tableau 8", new(-20, -6));
            editor.Click("Stacking", "Same colour/Yes", "Save as", "OK");
            made = SeenEditor.ToJson(editor.Controller.Document!);
            // Layout is read through the editor's controller, so it is taken before the click that
            // leaves for the test scene.
            var places = editor.Layout.ColumnPositions;
            editor.Click("Save and play");

            var deal = editor.WaitForDeal();
            var columns = deal.Game.ColumnProvider.GetColumns();
            // The first 8 columns are the empty foundations. Two of the four piles of six are
            // gone, so 2 × 6 + 6 × 5 = 42 cards lie in the tableau and 10 of the 52 remain to
            // draw.
            Assert.Equal([6, 6, 5, 5, 5, 5, 5, 5, 10], columns.Skip(8).Select(column => column.CardsCount));
            Assert.Equal(52, columns.SelectMany(column => column.Cards).DistinctBy(card => (card.Suit, card.Rank)).Count());
            Assert.Equal(places, columns.Select(column => deal.Table.GetColumnView(column).Object.Position));
            // The last pile was dragged far to the lower left, so this holds only if the camera
            // takes in the whole layout.
            Assert.All(columns.SelectMany(column => column.Cards), card =>
                Assert.True(editor.Host.Do(() => deal.Table.Camera.View.Contains(Box.At(deal.Table.GetCardView(card).Place, CardView.Size)))));

            // The click on "Same colour/Yes" switched that choice off, which leaves only stacking
            // on the other colour.
            Assert.True(TryStacking(editor, sameColor: false));
            Assert.False(TryStacking(editor, sameColor: true));
        }

        // The first editor is disposed by now, so the copy and the choice of it can come only from
        // the folder.
        using var restarted = new SeenEditor(folder.Path);
        Assert.Equal(["spider", "klondike", "freeCell", "spider 2"], restarted.Games);
        restarted.Click("Open the editor");
        Assert.Equal(("spider 2", made), (restarted.Status, SeenEditor.ToJson(restarted.Controller.Document!)));
    }

    [Fact]
    public void A_deal_of_the_game_survives_a_test_deal_which_stores_nothing()
    {
        using var tools = new SeenEditor();
        var host = tools.Host;
        host.Do(() => host.Get<TutorialProvider>().FinishTutorial());
        host.Do(() => host.Get<GamesManager>().StartNewRandom(""));
        host.WaitForDeal();
        var real = host.Get<GamesManager>().Game!;
        host.Do(() => DealFromStock(host.Get<GameController>()));

        tools.Click("Scenes/Test scene", "spider");
        // Read before the test deal has a move, so that anything the move stores would show as a
        // difference.
        var stored = ReadPreferences();
        var deal = tools.WaitForDeal();
        host.Do(() => DealFromStock(deal.Table));
        // Leaves six seconds in which a delayed save would still happen.
        host.Advance(6);

        Assert.Equal((1, stored), (deal.Game.Stats.MovesCount, ReadPreferences()));
        Assert.Equal(real.Cards, host.Do(() => host.Get<GameSaveProvider>().GetSave(real.SaveKey!))!.Cards);
        tools.Click("Scenes/Game");
        Assert.Equal(CorvaneSceneManager.MenuScene, host.Stage.Scenes.Active.Name);

        // Saves first, because a change held only in memory would not be in the file.
        string ReadPreferences()
        {
            host.Do(host.Stage.Preferences.Save);
            return File.ReadAllText(Path.Combine(host.UserFolder, "preferences.json"));
        }

        static void DealFromStock(GameController table) => table.CardsMover.ApplyMove(table.Stock!.Column.GetMove(null)!);
    }

    /// <summary>
    /// Each fault is put into the open document, and the reason must appear in a message instead of
    /// a deal. Without the waste, for example, the piles take 54 of 104 cards and leave 50. The
    /// editor must still open the same game afterwards.
    /// </summary>
    [Theory]
    [InlineData("no deck", "make no deck")]
    [InlineData("no waste", "leave 50 cards")]
    [InlineData("no layout", "places for 0 of the 19")]
    [InlineData("a column far away", "Variants[0]._columnPositions[9]")]
    public void A_document_that_cannot_be_dealt_says_why(string fault, string reason)
    {
        using var editor = SeenEditor.Open();
        var document = editor.Controller.Document!;
        if (fault == "no deck") document.GameRules.DecksCount = 0;
        if (fault == "no waste") document.RemoveColumn(document.GameRules.Wastes[0]);
        if (fault == "no layout") document.Variants[0].ColumnPositions = [];
        if (fault == "a column far away") document.Variants[0].ColumnPositions[9] = new(1e30f, 0);

        editor.Click("Save", "Save and play");

        Assert.Null(editor.Deal);
        Assert.Contains(editor.Host.Find("Message").GetAllBelow<Caption>(), caption => caption.Text.Contains(reason));
        editor.Click("Open the editor");
        Assert.Equal("spider", editor.Status);
    }

    /// <summary>
    /// Each row swaps a piece of the saved JSON and gives the end of the note on the table, where
    /// empty means no note. Nine decks make 9 × 13 = 117 cards against foundations for 8 × 13 =
    /// 104.
    /// </summary>
    [Theory]
    [InlineData("\"MaxCards\":13", "\"MaxCards\":511", "")]
    [InlineData("\"DecksCount\":8", "\"DecksCount\":9", "The foundations hold 104 cards, but the deck has 117.")]
    [InlineData("8191,\"CardStates\":[0,0,0,0,1]", "0,\"CardStates\":[0,0,0,0,1]", " Tableau 5: Choose the ranks that may start this column.")]
    [InlineData("\"DrawCount\":10", "\"DrawCount\":0", " Waste 1: Draw count must be above 0.")]
    [InlineData("\"SameSuit\":3", "\"SameSuit\":0", " Stacking: Same suit needs Yes, No or both.")]
    [InlineData("\"SameSuit\":1", "\"SameSuit\":0", " Moving: Same suit needs Yes, No or both.")]
    [InlineData("{", "", "\"spider\" can't be read. This is the built-in game.")]
    public void The_table_says_what_its_document_lacks(string right, string wrong, string said)
    {
        using var editor = SeenEditor.Open();
        // The file to be changed exists only once the game is saved.
        editor.Click("Save");
        var file = Path.Combine(editor.Library.PrePath, "spider.json");
        // Replace changes every match, so the last row strips all opening braces and the JSON
        // can't be parsed.
        File.WriteAllText(file, File.ReadAllText(file).Replace(right, wrong));

        editor.Click("Scenes/Test scene", "spider");

        editor.WaitForDeal();
        Assert.EndsWith(said, editor.Text("Note"));
        // EndsWith accepts any text when nothing is expected, so this line is what proves that the
        // note is empty.
        Assert.Equal(said == "", editor.Text("Note") == "");
    }

    /// <summary>
    /// The tenth pile starts empty and holds one card at most. The first tap on the stock fills it,
    /// and the second must be refused as a whole, which leaves one move and all 104 cards.
    /// </summary>
    [Fact]
    public void A_full_pile_takes_no_card_from_the_stock_or_the_hand()
    {
        using var editor = SeenEditor.Open();
        editor.Rules.Tableaux[9].CardStates = [];
        editor.Rules.Tableaux[9].MaxCards = 1;
        editor.Click("Save", "Save and play");
        var deal = editor.WaitForDeal();
        var piles = deal.Game.ColumnProvider.GetColumns(ColumnType.Tableau);

        for (var click = 0; click < 2; click++)
        {
            editor.Host.Tap(editor.Grip(deal.Table.Stock!.TopPosition));
            editor.WaitForDeal();
        }

        Assert.Equal((1, 104), (deal.Game.Stats.MovesCount, deal.Game.ColumnProvider.GetColumns().Sum(column => column.CardsCount)));
        var full = piles[9].TopCard!;
        // The offered card has the top card's suit and the next rank in building order, so that
        // the limit is what is tested.
        Assert.False(piles[9].CanMove(new Move(piles[0], [new(full.Suit, CorvaneConst.DescendingRank(full.Rank))], MoveType.Move)));
    }

    [Fact]
    public void Escape_closes_the_menu_of_games_and_its_button_opens_it_again()
    {
        using var tools = new SeenEditor();
        var menu = tools.Host.WaitFor<SelectGameMenu>();

        tools.Host.Type(Key.Escape);
        tools.Host.Until(() => !menu.IsActive);
        tools.Click("Games", "klondike");

        Assert.Equal(52, tools.WaitForDeal().Game.CardProvider.CardsCount);
    }

    /// <summary>
    /// No game has this name, and 104 cards show that spider was dealt, the first in the list.
    /// </summary>
    [Fact]
    public void A_chosen_game_that_is_gone_falls_back_to_the_first_built_in_one()
    {
        using var tools = new SeenEditor();

        tools.Host.Do(() => Test.Play("../gone"));

        Assert.Equal(104, tools.WaitForDeal().Game.CardProvider.CardsCount);
    }

    /// <summary>
    /// Cuts the game down to 13 spades in 13 piles of one card, which a tap each can bring home.
    /// The 17 positions are for the 4 foundations and the 13 piles, as the free cells are gone.
    /// </summary>
    [Fact]
    public void Bringing_all_cards_home_shows_the_win_which_leads_to_the_menu()
    {
        using var editor = SeenEditor.Open();
        editor.Click("Open", "freeCell");
        editor.Rules.Suits = CardSuit.Spades;
        editor.Rules.Tableaux = [.. Enumerable.Range(0, 13).Select(_ => new TableauData { ColumnType = ColumnType.Tableau, CardStates = [1] })];
        editor.Rules.FreeCells = [];
        editor.Layout.ColumnPositions = [.. Enumerable.Range(0, 17).Select(id => new Vector2(id * 2.2f, 0))];
        editor.Click("Save", "Save and play");

        var deal = editor.WaitForDeal();
        // Ascending order lets each card follow the one before it onto the foundation. The list is
        // copied first because every tap changes the columns.
        foreach (var card in deal.Game.ColumnProvider.GetColumns().SelectMany(column => column.Cards).Order().ToList())
        {
            editor.Host.Tap(editor.Grip(deal.Table.GetCardView(card).Place));
            editor.Host.Advance(0.3);
        }

        // The menu is open when the celebration ends.
        editor.Click("Games");
        editor.Host.Until(() => editor.Host.Stage.Scenes.Active.Root.Find("Screen/Message") != null);
        Assert.Equal("Won", editor.Text("Message/Sheet"));
        editor.Click("Choose a game", "klondike");
        Assert.Equal(52, editor.WaitForDeal().Game.CardProvider.CardsCount);
    }

    /// <summary>Deals until a card is one rank below another of the same or the other colour, drags it there, and returns whether it stayed.</summary>
    static bool TryStacking(SeenEditor editor, bool sameColor)
    {
        // A deal may have no fitting pair, so the game is dealt again up to 30 times.
        for (var deals = 0; deals < 30; deals++)
        {
            var deal = editor.WaitForDeal();
            var tops = deal.Game.ColumnProvider.GetColumns(ColumnType.Tableau).Select(column => column.TopCard!).ToList();
            // ColorOf gives both suits of a colour as flags, so a six of hearts and a seven of
            // diamonds count as the same colour.
            var pairs = from card in tops
                        from target in tops
                        where card.Rank == CorvaneConst.DescendingRank(target.Rank) && CorvaneConst.ColorOf(card.Suit).HasFlag(target.Suit) == sameColor
                        select (card, target);
            foreach (var (card, target) in pairs.Take(1))
            {
                // Asks where a tap would send the card. No target or an empty column passes, as
                // there is no colour to compare.
                var tapped = editor.Host.Do(() => deal.Controller.FindTarget(deal.Game.ColumnProvider.GetColumn(card.ParentId).GetMove(card)!));
                Assert.False(tapped?.TopCard is { } top && CorvaneConst.ColorOf(top.Suit).HasFlag(card.Suit), "A tap must obey the rule too.");
                editor.Host.Drag(editor.Grip(deal.Table.GetCardView(card).Place), editor.Grip(deal.Table.GetCardView(target).Place));
                editor.WaitForDeal();
                // A refused card goes back to its own column, so the two parents are equal only if
                // it stayed.
                return card.ParentId == target.ParentId;
            }
            editor.Click("Games", "spider 2");
        }
        // Returning false here would look like a refused move and let the caller's check pass
        // untested.
        throw new InvalidOperationException("No deal had such a pair.");
    }
}
