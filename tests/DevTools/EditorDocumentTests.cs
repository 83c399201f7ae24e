/*
 * Drives the rules editor as a user would, by clicking, dragging and typing, and compares the
 * screen with the document and the files behind it. Each test gets its own SeenEditor, opened on
 * the spider game and disposed afterwards. A star after the name in Status marks unsaved changes.
 * Library.PrePath is the folder of saved games, into which some tests put files to provoke
 * failures.
 */
using System.Numerics;
using Corvane.DevTools;
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Tests.DevTools;

public sealed class EditorDocumentTests : IDisposable
{
    readonly SeenEditor editor = SeenEditor.Open();

    public void Dispose() => editor.Dispose();

    [Fact]
    public void Columns_keep_their_places_in_every_layout_when_one_is_added_or_removed()
    {
        var before = GetPlaces();

        // Positions are stored in one list, with the 8 foundations at 0 to 7 and the tableaux from
        // 8 on. Tableau 3 is thus index 10, and the new foundation goes in at 8 and shifts the
        // tableaux behind it.
        editor.Click("Tableau 3", "Delete", "Add/Foundation");

        var after = GetPlaces();
        Assert.Equal(before.Select(places => (Vector2[])[.. places[..10], .. places[11..]]), after.Select(places => (Vector2[])[.. places[..8], .. places[9..]]));
        // The only column that overlaps the new one is the new one itself, so it was put on a free
        // spot.
        Assert.All(after, places => Assert.Single(places, place => Box.At(place, CardView.Size).Overlaps(Box.At(places[8], CardView.Size))));
        Assert.Equal((9, 9), (editor.Rules.Foundations.Length, editor.Rules.Tableaux.Length));
        Assert.Same(editor.Rules.Foundations[8], editor.Controller.Canvas.Selected!.ColumnData);
        Assert.Equal("spider*", editor.Status);
        Assert.Throws<ArgumentOutOfRangeException>("columnType", () => editor.Host.Do(() => editor.Controller.CreateColumn(ColumnType.None)));

        List<Vector2[]> GetPlaces() => editor.Controller.Document!.Variants.ConvertAll(layout => layout.ColumnPositions);
    }

    [Theory]
    [InlineData(9)]
    [InlineData(0)]
    public void A_dragged_column_stops_at_the_edge_of_the_view_and_a_trembling_click_moves_nothing(float cameraSize)
    {
        // The size is set in the document behind the editor's back, so saving and opening again is
        // what brings it into the view. A size of 0 has to behave just like 9.
        editor.Layout.CameraOrthographicSize = cameraSize;
        editor.Click("Save", "Open", "spider");

        // A pull of 0.08 is too small to count as a drag, so the place and the saved state stay as
        // they were.
        editor.Drag("Tableau 1", new(0.08f, 0));
        Assert.Equal(("spider", new Vector2(-10.08f, 0)), (editor.Status, editor.Host.Find("Tableau 1").Position));

        editor.Drag("Tableau 1", new(-8, -4));
        var place = editor.Layout.ColumnPositions[8];
        // The column's left side ends at pixel 380, where the view stops it. Only x is held back:
        // y follows the pointer to about -4.
        Assert.Equal(380, editor.Host.Do(() => editor.Host.Stage.Scenes.Active.Camera!.ToScreen(place - CardView.Size / 2).X), 0.5);
        Assert.Equal(-4, place.Y, 0.05);
        Assert.Equal(("spider*", place.Y.ToString("F2")), (editor.Status, editor.Text("Position y/Row/Field")));

        // This drag starts on empty ground, so it drops the selection and moves no column.
        editor.Host.Drag(editor.Grip(new(5, -7)), editor.Grip(new(0, -7)));
        Assert.Equal((null, place), (editor.Controller.Canvas.Selected, editor.Host.Find("Tableau 1").Position));
    }

    [Fact]
    public void A_column_that_was_sent_out_of_the_view_waits_at_its_edge()
    {
        editor.Click("Tableau 1");
        editor.Enter("Position x", "5000");
        editor.Enter("Position y", "-6");
        // Selecting another column and then this one proves that it can still be reached at the
        // edge. The document keeps the typed 5000.
        editor.Click("Tableau 9", "Tableau 1");
        Assert.Equal(("5000.00", 5000), (editor.Text("Position x/Row/Field"), editor.Layout.ColumnPositions[8].X));

        editor.Drag("Tableau 1", new(-5, 0));
        // The drag starts from the edge where the column is shown. Counted from the stored 5000 it
        // would end at 4995.
        Assert.InRange(editor.Layout.ColumnPositions[8].X, 0, 10);
    }

    [Fact]
    public void A_camera_at_an_absurd_place_leaves_the_editor_usable()
    {
        (editor.Layout.CameraPosition, editor.Layout.CameraOrthographicSize) = (new(1e30f), 1e30f);

        editor.Click("Save", "Open", "spider", "Columns");

        // The view copes with the value, but the document keeps it unchanged.
        Assert.Equal(1e30f, editor.Layout.CameraPosition.X);
    }

    [Fact]
    public void Unsaved_changes_are_lost_only_after_a_question()
    {
        editor.Click("Hearts", "Open", "klondike", "Question/Sheet/Buttons/Cancel");
        Assert.Equal("spider*", editor.Status);
        editor.Click("Open", "klondike", "Discard them");
        Assert.Equal("klondike", editor.Status);

        editor.Click("Hearts", "New");
        editor.Enter("Name", "my game");
        // Escape abandons the new game even after a valid name was typed, so klondike and its
        // changes remain.
        editor.Host.Type(Key.Escape);
        editor.Host.Advance();
        Assert.Equal("klondike*", editor.Status);

        editor.Click("Scenes/Game");
        // The question also holds back closing the program, and from the game scene too, not only
        // from the editor.
        editor.Host.Do(editor.Host.Close);
        editor.Host.Advance();
        Assert.False(editor.Host.IsClosed);
        editor.Click("Discard them");
        Assert.True(editor.Host.IsClosed);
    }

    /// <summary>
    /// The cases are broken syntax, a matrix without rows, a null layout, a number beyond the range
    /// of a float, and a null row.
    /// </summary>
    [Theory]
    [InlineData("{ broken")]
    [InlineData("""{ "GameRules": { "StackMatrix": { "_rows": [] } } }""")]
    [InlineData("""{ "Variants": [null] }""")]
    [InlineData("""{ "Variants": [{ "_columnPositions": [{ "x": 1e999 }] }] }""")]
    [InlineData("""{ "GameRules": { "StackMatrix": { "_rows": [null] } } }""")]
    public void A_failed_open_keeps_the_document_and_its_name(string damaged)
    {
        editor.Click("Save");
        var file = Path.Combine(editor.Library.PrePath, "other.json");
        File.WriteAllText(file, damaged);
        File.WriteAllText(Path.Combine(editor.Library.PrePath, "notes.txt"), "");
        editor.Host.Expect("no game with name other");

        editor.Click("Open");
        // Saved games come before the built-in ones, and notes.txt is not offered because it is no
        // JSON file.
        Assert.Equal(["other", "spider", "klondike", "freeCell"], editor.Games);
        editor.Click("other");
        Assert.Contains("other", editor.Text("Failure"));
        editor.Click("Save");

        // The last save must go to spider. Had the failed open taken over the name, the damaged
        // file would have been overwritten.
        Assert.Equal(("spider", damaged), (editor.Status, File.ReadAllText(file)));
    }

    [Fact]
    public void A_failed_write_leaves_the_document_changed_and_the_editor_open()
    {
        // A folder with the name of the target file makes the write fail.
        Directory.CreateDirectory(Path.Combine(editor.Library.PrePath, "spider 2.json"));
        editor.Host.Expect("spider 2.json");

        editor.Click("Hearts", "Save and play", "OK");

        Assert.Equal(("spider*", "\"spider 2\" could not be saved."), (editor.Status, editor.Text("Failure")));
    }

    [Fact]
    public void A_new_document_needs_a_name_that_is_no_path_and_is_saved_unfinished()
    {
        editor.Click("New");
        foreach (var name in (string[])["", "../up", @"a\b", "..", "C:x"])
        {
            editor.Enter("Name", name);
            Assert.NotEmpty(editor.Text("Name/Refusal"));
        }
        editor.Click("Cancel");
        Assert.Equal("spider", editor.Status);

        editor.Click("New");
        editor.Enter("Name", "my game");
        editor.Host.Advance(0.5);
        // A new document counts as changed from the start, since nothing of it is on disk yet.
        Assert.Equal(("my game*", 0), (editor.Status, editor.Controller.Canvas.Columns.Count));

        // One free cell makes no playable game, yet it is saved. Opening klondike in between
        // ensures that the values are read back from the file.
        editor.Click("Columns", "Add/FreeCell", "Save", "Open", "klondike", "Open", "my game");
        Assert.Equal(("my game", 511, 9), (editor.Status, editor.Rules.FreeCells.Single().MaxCards, editor.Layout.CameraOrthographicSize));
    }

    [Fact]
    public void A_name_that_replaces_a_saved_or_built_in_game_says_so_before_it_does()
    {
        // The first round saves the game as "spider 2", which gives the second round a saved name
        // to collide with.
        editor.Click("Save as", "OK", "Save as");

        foreach (var (name, replaces) in ((string, bool)[])[("spider 2", true), ("spider 3", false), ("klondike", true), ("", false)])
        {
            // The field is emptied and typed letter by letter, without confirming, because the
            // notice has to appear while typing.
            editor.Host.Type(Key.A, Modifiers.Command);
            editor.Host.Type(Key.Delete);
            foreach (var letter in name) editor.Host.Type(letter.ToString());
            Assert.Equal((name, replaces), (name, editor.Host.Find("Name").Find("Refusal")!.Active));
        }
    }

    [Fact]
    public void Save_and_play_leaves_the_built_in_game_alone_and_the_strip_loses_nothing()
    {
        editor.Click("Save and play");
        Assert.Equal(10, editor.WaitForDeal().Game.GameRules.Tableaux.Length);
        // An unchanged built-in game is played as it is, without a copy being saved.
        Assert.Empty(editor.Library.SavedNames);

        editor.Click("Scenes/Editor", "Tableau 1", "Delete", "Scenes/Test scene", "Scenes/Editor");
        Assert.Equal("spider*", editor.Status);

        editor.Click("Save and play", "OK");
        Assert.Equal(9, editor.WaitForDeal().Game.GameRules.Tableaux.Length);

        // The document is "spider 2" by now, so no name is asked for and the same file is
        // overwritten. The tableaux go from 10 to 9 to 8.
        editor.Click("Scenes/Editor", "Tableau 1", "Delete", "Save and play");
        Assert.Equal(8, editor.WaitForDeal().Game.GameRules.Tableaux.Length);
        Assert.Equal(["spider 2"], editor.Library.SavedNames);
    }

    [Fact]
    public void A_saved_preset_reads_back_whole()
    {
        foreach (var name in RulePresets.Names)
        {
            // The text is taken before the preset is saved, so the file is compared with the
            // built-in rules and not with itself.
            var builtIn = SeenEditor.ToJson(editor.Host.Do(() => editor.Library.Find(name))!);
            Assert.True(editor.Host.Do(() => editor.Library.SavePreset(name)));
            Assert.Equal(builtIn, File.ReadAllText(Path.Combine(editor.Library.PrePath, name + RulesLibrary.RulesExtension)));
        }
    }
}
