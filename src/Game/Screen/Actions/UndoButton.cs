using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Takes moves back for the HUD's undo button, which is armed whenever the move log is not empty.</summary>
public sealed class UndoButton(
    GameHud hud,
    MoveAdvice advice,
    GameController table,
    CoreGameController controller,
    UndoCountProvider stock,
    UndoClickProvider flags,
    InputLocker inputLocker,
    EventManagerCorvane events,
    AudioManager audio) : Component
{
    const double ClickDelay = 0.3;

    bool isRefilling, isClickWaiting;

    /// <summary>False takes moves back whatever the stock holds.</summary>
    public bool NeedsStock { get; init; } = true;

    public bool CanBeClicked => Game.Moves.Count > 0 && Game.State != GameState.Finished;

    CorvaneGame Game => controller.Game;

    HudButton Button => hud.Bar.Undo;

    public void OnClick()
    {
        if (isRefilling || Game.State == GameState.Finished) return;
        if (!CanBeClicked) Refuse();
        else if (!NeedsStock || stock.Count > 0) Undo();
        else Refill();
    }

    protected override void OnCreated()
    {
        Button.Button.Clicked += OnClick;
        controller.MoveExecutor.OnMovesChanged += CheckCanUseUndo;
        Game.OnGameStateChanged += OnGameStateChanged;
    }

    /// <summary>While a complete run waits to go home no button takes a click, and a player who undoes quickly must not lose one.</summary>
    protected override void OnUpdate()
    {
        // A wait begins and ends after the updates, so this held when the click came: one that the button itself has heard must count once.
        if (table.CardsMover.IsRunWaiting) isClickWaiting |= Stage.Input.WentDown(MouseButton.Left) && IsPressed(Button.Object);
        else if (isClickWaiting)
        {
            isClickWaiting = false;
            if (!inputLocker.IsLocked) OnClick();
        }
    }

    protected override void OnDestroyed()
    {
        controller.MoveExecutor.OnMovesChanged -= CheckCanUseUndo;
        Game.OnGameStateChanged -= OnGameStateChanged;
    }

    void Undo()
    {
        advice.StopHint();
        if (table.Undo()) events.SendHintUse("undo", 1);
    }

    /// <summary>Gets more undos, and then does what the click asked for.</summary>
    void Refill()
    {
        isRefilling = true;
        audio.PlaySoundWithDelay(SoundType.ButtonClick, ClickDelay, () =>
        {
            if (!IsGone) stock.GetMore(controller, OnRefilled);
        });
    }

    void OnRefilled()
    {
        isRefilling = false;
        if (!IsGone && stock.Count > 0) Undo();
    }

    void Refuse()
    {
        if (NeedsStock)
        {
            audio.PlaySoundWithDelay(SoundType.ButtonClick, ClickDelay, ExplainJoker);
            return;
        }
        audio.PlaySound(SoundType.Fail);
        ExplainJoker();
    }

    /// <summary>Says why there is nothing to undo, if a joker has emptied the move log.</summary>
    void ExplainJoker()
    {
        if (IsGone || CanBeClicked || Game.Stats.JokersCount == 0) return;
        if (Game.Stats.MovesCount > 0) advice.Say(CorvaneLocalKeys.HintCantUndoMovesBeforeJoker);
        else hud.ShowUndoTooltip(CorvaneLocalKeys.UndoDescription);
    }

    void OnGameStateChanged(GameState _) => CheckCanUseUndo();

    void CheckCanUseUndo()
    {
        Button.IsReady = CanBeClicked;
        var saveKey = Game.SaveKey!;
        if (Game.State == GameState.Finished) flags.DeleteUndoCanBeClickedForKey(saveKey);
        else if (flags.GetUndoCanBeClickedForKey(saveKey) != CanBeClicked) flags.SetUndoCanBeClickedForKey(saveKey, CanBeClicked);
    }

    bool IsPressed(SceneObject o) => o.IsActive && o.Bounds.Contains(Stage.Screen.ToLocal(Stage.Input.PressPosition, o));
}
