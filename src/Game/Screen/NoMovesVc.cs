/*
 * Builds and fills the popup for a deal that is stuck, and carries out the player's choice. Build
 * lays out the sheet from top to bottom and ties the buttons to the new component; Open then reads
 * the current game and the run to fill in the text and the record. Each choice passes through
 * Report before it acts, and Escape counts as looking at the table.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Tells that the deal has come to its end without being won, and what the player can do now.</summary>
public sealed class NoMovesVc : AbstractWindowViewController, IOpen<string>
{
    public override string ScreenId => "no_more_moves";

    public required Caption Text { get; init; }
    public required SceneObject Record { get; init; }
    public required Caption RecordScore { get; init; }

    public static NoMovesVc Build(SceneObject window)
    {
        var sheet = window.AddDialog();
        sheet.AddTitle("no_moves_popup_title");
        var text = sheet.AddNote();
        var (record, score) = AddRecord(sheet);
        // The component needs its captions at creation and the buttons need its methods, so it is
        // made between the two.
        var popup = window.Add(new NoMovesVc { Text = text, Record = record, RecordScore = score });
        sheet.AddFilledButton("no_moves_popup_restart", popup.Restart);
        var others = sheet.AddButtons();
        others.AddSoftButton("game_newgame", popup.StartNewGame);
        others.AddPlainButton("no_moves_popup_look", popup.Look);
        return popup;
    }

    public void Open(string placement)
    {
        // A game must be under way when the popup opens; the lines below read it without a check.
        var game = ProjectContext.Require<GamesManager>().Game!;
        var run = ProjectContext.Require<HighScoreProvider>();
        var homes = game.ColumnProvider.GetColumns(ColumnType.Foundation);
        // A foundation counts as soon as it holds one card: with four of them, two still empty,
        // the text gets 2 and 4.
        Text.Says("no_moves_popup_text", homes.Count(home => home.CardsCount > 0), homes.Count);
        // A beaten record shows only in high score mode; in other modes the panel stays off
        // whatever the run says.
        Record.Active = game.GameMode == GameMode.HighScore && run.IsAnyHighScoreBeaten;
        RecordScore.Text = LocalizationController.Instance!.NumberFormatter.FormatNumber(run.TotalScore);
        // The choice of sound reads Record.Active, so it has to follow the line that sets it.
        ProjectContext.Require<AudioManager>().PlaySound(Record.Active ? SoundType.HighscoreBeatenGameScreen : SoundType.OutOfMoves);
        game.Stats.NoMoreMovesShowCount++;
    }

    /// <summary>
    /// Escape goes through Look, so it is reported and heard just like the button.
    /// </summary>
    protected override void OnSubscribe() => Manager.OnEscape = Look;

    void Restart()
    {
        Report("restart_this_game");
        new DealQuestions(Manager).Restart("nomoremoves_restart");
    }

    void StartNewGame()
    {
        Report("start_new_game");
        ProjectContext.Require<DealFlow>().StartNewGame("nomoremoves_new");
    }

    void Look()
    {
        Report("look");
        Manager.Back();
    }

    /// <summary>
    /// Plays the click and sends the choice under this popup's ScreenId.
    /// </summary>
    void Report(string action)
    {
        ProjectContext.Require<AudioManager>().PlaySound(SoundType.ButtonClick);
        ProjectContext.Require<EventManagerCorvane>().SendAlertAction(ScreenId, action);
    }

    /// <summary>What was won is gold, and gold needs a dark ground.</summary>
    static (SceneObject Panel, Caption Score) AddRecord(SceneObject sheet)
    {
        var panel = sheet.AddChild("Record");
        panel.Add(new Panel("#0A3A31", 16));
        panel.Add(new Column { StretchesWidth = true, Padding = new(16, 14, 16, 14) });
        Write(15, 500, Color.White.Alpha(0.75f)).Says("game_screen_animation_best_score_all_time");
        // This caption is created after the label, which puts the score below it in the column.
        return (panel, Write(34, 700, "#E9C46A"));

        // Adds a new child to the panel at each call, so the order of the calls is the order on
        // the screen.
        Caption Write(float size, int weight, Color color) => panel.AddChild("Text").Add(new Caption
        {
            Size = size,
            Weight = weight,
            Color = color,
            Align = new(0.5f),
            TakesClicks = false,
        });
    }
}
