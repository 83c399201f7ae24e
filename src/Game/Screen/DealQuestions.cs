using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Deals anew, and asks first when that would end a game.</summary>
public sealed class DealQuestions(IWindowsManager windows)
{
    const string Question = "are_you_sure", ScreenId = "game_screen";

    readonly GamesManager games = ProjectContext.Require<GamesManager>();
    readonly HighScoreProvider run = ProjectContext.Require<HighScoreProvider>();
    readonly EventManagerCorvane events = ProjectContext.Require<EventManagerCorvane>();
    readonly AudioManager audio = ProjectContext.Require<AudioManager>();

    CorvaneGame Game => games.Game!;

    /// <summary>Whether the player has something to lose.</summary>
    bool IsPlaying => Game.State == GameState.InProgress || (Game is { State: not GameState.Finished, GameMode: GameMode.HighScore } && run.CurrentStage > 1);

    /// <summary>Begins a new game, if the player agrees.</summary>
    /// <param name="starting">Called right before it begins.</param>
    public void AskForNewGame(Action? starting = null)
    {
        if (!IsPlaying)
        {
            Start();
            return;
        }
        Ask("dialog_new_game_title", "dialog_new_game_text", "game_newgame", () =>
        {
            events.SendAlertAction(Question, "new_game");
            Start();
        }, () => events.SendAlertAction(Question, "continue"));

        void Start()
        {
            starting?.Invoke();
            games.StartNewHighScoreGame("back_new_game");
        }
    }

    /// <summary>Deals the same cards again, if the player agrees.</summary>
    public void AskForRestart()
    {
        events.SendScreenAction(ScreenId, "restart");
        if (IsPlaying)
            Ask("restart_popup_title", "restart_popup_text", "game_screen_restart", () => Restart("popup_restart"));
        else
            Restart("popup_restart");
    }

    /// <summary>Deals the same cards again. What the deal has brought to a run's score is taken back.</summary>
    public void Restart(string placement)
    {
        if (Game.GameMode == GameMode.HighScore)
            run.OnSecondChance();
        games.RestartCurrentGame(placement);
    }

    void Ask(string title, string text, string yes, Action agreed, Action? refused = null)
    {
        events.SendAlertDisplay(Question, ScreenId);
        windows.Open<LumoPopupController, LumoPopupData>(
            new(title, text, Question, new(yes, Agree), new("dialog_new_game_no", Refuse)), isPopup: true);
        windows.OnEscape = Refuse;

        void Agree()
        {
            audio.PlaySound(SoundType.ButtonClick);
            agreed();
        }

        void Refuse()
        {
            audio.PlaySound(SoundType.ButtonClick);
            windows.Back();
            refused?.Invoke();
        }
    }
}
