using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Shows the auto-solve button in place of the bar while it is offered, and hides both once auto-solve runs or the deal is won.</summary>
public sealed class AutoSolveButton(GameHud hud, GameController table, CoreGameController controller, AudioManager audio) : Component
{
    /// <summary>False keeps the bar during the offer.</summary>
    public bool ReplacesBar { get; init; } = true;

    CorvaneGame Game => controller.Game;

    protected override void OnCreated()
    {
        hud.Solve.Does(Object.Click(table.AutoSolve));
        controller.OnAutoSolveStateChanged += OnOfferChanged;
        table.AutoSolveStarted += OnAutoSolveStarted;
        Game.OnGameStateChanged += OnGameStateChanged;
    }

    protected override void OnDestroyed()
    {
        controller.OnAutoSolveStateChanged -= OnOfferChanged;
        table.AutoSolveStarted -= OnAutoSolveStarted;
        Game.OnGameStateChanged -= OnGameStateChanged;
    }

    void OnOfferChanged(bool isOffered)
    {
        Show();
        if (hud.Solve.Object.Active) audio.PlaySound(SoundType.AutoSolveReached);
    }

    void OnAutoSolveStarted(bool _) => Show();

    void OnGameStateChanged(GameState _) => Show();

    void Show()
    {
        var isPlayedByHand = Game is { IsAutoSolveStarted: false, Result: not GameResult.Won, GameMode: not GameMode.Tutorial };
        hud.ShowSolve(isPlayedByHand && Game.Stats.AutoSolveShowed);
        hud.Bar.Object.Active = isPlayedByHand && !(ReplacesBar && Game.Stats.AutoSolveShowed);
        // In a low window it would cover what the celebration says there.
        if (!isPlayedByHand) hud.Message.HideDebug();
    }
}
