/*
 * Dumps deals to files and loads deals back through the Saves panel, both from dumps and from the
 * ready-made hint saves. ChosenFile on the host stands for the user's choice in the file dialog
 * and must be set before "Load a dump…" is clicked. A loaded deal takes the place of the current
 * game, so tests wait for it before they read Game. A file that is refused must leave the game,
 * its stored save and the file itself as they were.
 */
using Corvane.DevTools;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;

namespace Corvane.Tests;

public class SaveDumpTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_dump_that_is_loaded_after_playing_on_gives_the_same_table_as_the_run(bool isDaily)
    {
        using var tools = new PlayedTools(isDaily ? games => games.StartDaily(new(2026, 3, 5), "test") : null);
        tools.Click("Tabs/Saves", "Dump the save");
        // A move between the two dumps makes them differ, and another after the second makes the
        // table differ from the dump. Only a real load can then bring the dumped cards back.
        tools.DealFromStock();
        tools.Click("Dump the save");
        var dumped = tools.Game.Cards;
        tools.DealFromStock();
        Assert.NotEqual(dumped, tools.Game.Cards);

        // Two dumps must leave a single file, the second in place of the first. Single fails on
        // any other count and returns the path, which becomes the choice for the dialog.
        var file = tools.Host.ChosenFile = Assert.Single(Directory.GetFiles(tools.Host.UserFolder, "*_unloaded*"));
        Assert.Equal(tools.Game.SaveKey + "_unloaded", Path.GetFileName(file));
        tools.Click("Load a dump…");
        tools.WaitForDeal();

        Assert.Equal(dumped, tools.Game.Cards);
        // A daily deal also comes back as a deal of the run, stored under "Random", although its
        // file was named after its own key.
        Assert.Equal((GameMode.HighScore, "Random"), (tools.Game.GameMode, tools.Game.SaveKey));
        Assert.False(File.Exists(file));
        // Undo can only succeed if the moves made before the dump were saved along with the cards.
        Assert.True(tools.Host.Do(tools.Host.Get<Game.Table.GameController>().Undo));
    }

    [Fact]
    public void A_dump_that_cannot_be_written_says_so_in_its_panel()
    {
        using var tools = new PlayedTools();
        // A directory that already has the name of the dump keeps the file from being written.
        Directory.CreateDirectory(Path.Combine(tools.Host.UserFolder, "Random_unloaded"));
        tools.Click("Tabs/Saves", "Dump the save");
        Assert.Contains(tools.Texts("Saves panel"), text => text.StartsWith("The dump can't be written."));
    }

    [Theory]
    [InlineData("", "This is no saved deal.")]
    [InlineData("Dear diary", "This is no saved deal.")]
    [InlineData("""{"name":"another program's"}""", "This deal can't be played. It holds no cards.")]
    [InlineData("""{"Cards":[17,33]}""", "This deal can't be played. Its cards are no whole deck.")]
    public void A_wrong_file_is_refused_and_both_it_and_the_stored_game_stay(string content, string refusal)
    {
        using var tools = new PlayedTools();
        var game = tools.Game;
        // The rows go from no JSON at all, through valid JSON without cards, to a list of two
        // cards that is no whole deck. Each stage has its own refusal.
        File.WriteAllText(tools.Host.ChosenFile = Path.Combine(tools.Host.UserFolder, "chosen"), content);

        tools.Click("Tabs/Saves", "Load a dump…");

        Assert.Contains(refusal, tools.Texts("Saves panel"));
        Assert.True(File.Exists(tools.Host.ChosenFile));
        Assert.Same(game, tools.Game);
        Assert.Equal(game.Cards, tools.Host.Do(() => tools.Host.Get<GameSaveProvider>().GetSave("Random"))!.Cards);
    }

    [Theory]
    [InlineData("Several moves", HintType.GeneralMoves)]
    [InlineData("Empty column", HintType.EmptyColumn)]
    [InlineData("Only the stock", HintType.OpenCard)]
    [InlineData("No moves left", HintType.NoMoves)]
    public void Each_hint_save_gives_the_hint_that_it_is_named_for(string name, HintType hint)
    {
        using var tools = PlayedTools.AtMenu();
        tools.Click("Tabs/Saves", "Hint saves", name);
        tools.Host.Tap(tools.Host.WaitFor<LoadHintsVc>().LoadButton.Object);
        // The test starts at the menu, so a hint provider appears only once the table has been set
        // up.
        tools.Host.Until(() => tools.Host.Get<IHintProvider>() != null);

        Assert.Equal(hint, tools.Host.Get<IHintProvider>().GetHint().HintType);
        Assert.True(tools.Host.Do(() => tools.Host.Get<SaveValidator>().IsSaveValid));
        Assert.Null(tools.Host.Find<LoadHintsVc>());
        // The run takes over the score of the loaded deal as its total.
        Assert.Equal(tools.Game.Stats.Score, tools.Host.Get<HighScoreProvider>().TotalScore);
    }

    [Fact]
    public void A_deal_that_is_loaded_after_a_lost_run_begins_a_new_one()
    {
        using var tools = new PlayedTools();
        tools.Click("Tabs/Deal");
        // The lost run ends with 5000 points. The loaded deal must bring a run that is not
        // finished and has the deal's own score, with nothing left of the 5000.
        tools.Write("Score/Field", "5000");
        tools.Click("Lose", "Tabs/Saves", "Hint saves", "Several moves");
        tools.Host.Tap(tools.Host.Find<LoadHintsVc>()!.LoadButton.Object);
        tools.WaitForDeal();

        var run = tools.Host.Get<HighScoreProvider>();
        Assert.Equal((false, tools.Game.Stats.Score), (run.Finished, run.TotalScore));
    }

    [Theory]
    [InlineData("tablet")]
    [InlineData("phone")]
    public void One_hint_save_is_selected_at_a_time_and_Escape_closes_only_their_window(string device)
    {
        using var tools = new PlayedTools(options: ["--device", device]);
        tools.Click("Tabs/Saves", "Hint saves", "Empty column");
        var window = tools.Host.WaitFor<LoadHintsVc>();
        // While a save is selected, exactly one row can be used. Clicking the same row again takes
        // the selection back, which frees all rows and locks the Load button.
        Assert.Single(window.CellsRoot.GetAllBelow<Control>(), row => row.Usable);

        tools.Host.Advance(0.4);
        tools.Click("Empty column");
        Assert.All(window.CellsRoot.GetAllBelow<Control>(), row => Assert.True(row.Usable));
        Assert.False(window.LoadButton.Usable);

        tools.Host.Type(Key.Escape);
        tools.Host.Until(() => !window.IsShown, 1);
        // There is a deal under the window in this test, so Escape could have left it. The window
        // has to take the key for itself.
        Assert.False(tools.Host.Get<DealFlow>().IsLeft);
    }
}
