using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>The game screen of a phone on its side. Its bar stands below the stock, on the side of the player's hand, and it chases one record.</summary>
public sealed class SpiderLandscapeGameScreen(GameScreenParts parts, GameController table) : GameScreen(parts)
{
    readonly HighScoreProvider run = parts.Run;
    readonly CorvaneGame game = parts.Controller.Game;
    DateTime today;
    int record;
    bool isRecordBeaten;

    public required SpiderLandscapeGameScreenAnimationsHandler Animations { get; init; }

    public override void HideUI(bool instant, Action? onHidden) => Animations.RequestAnimation(Animations.FadeOut, instant, onHidden);

    public override void ShowUI(bool instant, Action? onShown) => Animations.RequestAnimation(Animations.FadeIn, instant, onShown);

    /// <summary>Says that the run has no moves left as soon as the cards rest, and calls when that is over.</summary>
    public void TellNoMoves(Action onTold) =>
        Deferred.WaitFor(() => !table.AreCardsMoving, () => Animations.RequestAnimation(Animations.NoMoreMoves, instant: false, onTold), this);

    protected override void OnInit()
    {
        foreach (var stat in Hud.Stats.All) stat.Value.HasShadow = true;
        if (game.GameMode != GameMode.HighScore) return;
        today = Stage.Time.Now.Date;
        ShowRecord();
        table.CardsMover.MoveFinished += OnMoveFinished;
    }

    /// <summary>The table may lie open when a day ends, and its record with it.</summary>
    protected override void OnUpdate()
    {
        if (today == Stage.Time.Now.Date || game.GameMode != GameMode.HighScore) return;
        today = Stage.Time.Now.Date;
        run.ValidateHighscores();
        ShowRecord();
    }

    /// <summary>The stock moves when the player changes hands, and with the window's size.</summary>
    protected override void OnLateUpdate()
    {
        if (table.Stock is not { } stock) return;
        var x = MathF.Round(Hud.Object.ToLocal(stock.Object.WorldPosition).X);
        if (x != Hud.StockX) Hud.StockX = x;
    }

    protected override void OnUnload() => Animations.Dispose();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        table.CardsMover.MoveFinished -= OnMoveFinished;
    }

    void ShowRecord()
    {
        record = run.GetNextHighScore(out var period);
        Hud.Stats.WriteRecord(record, period);
        Hud.Stats.SetRecordActive(record > 0 && !isRecordBeaten);
        CheckHighScoreBeaten(instant: true);
    }

    void OnMoveFinished() => CheckHighScoreBeaten(instant: false);

    void CheckHighScoreBeaten(bool instant)
    {
        var isBeaten = record > 0 && run.TotalScore >= record;
        if (isBeaten == isRecordBeaten) return;
        isRecordBeaten = isBeaten;
        if (isBeaten)
        {
            Animations.RequestAnimation(Animations.HighscoreBeaten, instant);
            return;
        }
        Animations.Cancel(Animations.HighscoreBeaten);
        Hud.Stats.SetRecordActive(true);
    }
}
