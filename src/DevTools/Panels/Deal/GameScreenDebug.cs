/*
 * Keeps a panel of developer controls in step with the deal on the table. Init looks the deal up
 * when the component is created and after each scene load, and Show copies the deal's state into
 * the texts and buttons on each update. In the other direction, the buttons and the score field
 * act on the deal held at that moment, and do nothing when there is none.
 */
using System.Globalization;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Wins or loses the deal on the table, sets its score, and shows its level and its run. It follows the game from scene to scene.</summary>
public sealed class GameScreenDebug(HighScoreProvider run, DailyGameProvider daily, ILocalizationController texts) : Component
{
    /// <summary>
    /// Replaced at each scene load, so the click handlers read this field when they run instead of
    /// capturing a deal.
    /// </summary>
    DebuggedDeal? deal;

    /// <summary>All that needs a deal.</summary>
    public required SceneObject DebugPanel { get; init; }

    public required Caption LevelText { get; init; }

    public required Caption StageInfoText { get; init; }

    public required Button WinStageButton { get; init; }

    public required Button LoseStageButton { get; init; }

    public required Button CreateJokerButton { get; init; }

    public required TextField ScoreField { get; init; }

    public static GameScreenDebug Build(SceneObject column, HighScoreProvider run, DailyGameProvider daily, ILocalizationController texts, SaveUnloader saves)
    {
        // Added to the column and not to the panel, so it stays in view when the panel is hidden
        // and can say that there is no deal.
        var level = column.AddLabel(size: 20, weight: 700);
        var panel = column.AddToolColumn("Deal");
        var stage = panel.AddRemark();
        var endings = panel.AddToolRow("Endings");
        var debug = column.Add(new GameScreenDebug(run, daily, texts)
        {
            DebugPanel = panel,
            LevelText = level,
            StageInfoText = stage,
            WinStageButton = endings.AddToolButton("Win", isFilled: true),
            LoseStageButton = endings.AddToolButton("Lose"),
            CreateJokerButton = panel.AddToolButton("Create joker"),
            ScoreField = panel.AddFormRow("Score").AddToolField(),
        });
        debug.WinStageButton.Object.Stretched();
        debug.LoseStageButton.Object.Stretched();
        SavesPanel.AddDumpButton(panel, saves);
        return debug;
    }

    protected override void OnCreated()
    {
        // No deal may have a joker at present.
        CreateJokerButton.Object.Active = false;
        CreateJokerButton.Clicked += () => deal?.Jokers.CreateJokerWithDefaultDelay();
        WinStageButton.Clicked += () => deal?.Win();
        LoseStageButton.Clicked += () => deal?.Lose();
        ScoreField.Edited += SetScore;
        Stage.Scenes.SceneLoaded += OnSceneLoaded;
        Init();
    }

    protected override void OnUpdate() => Show();

    protected override void OnDestroyed() => Stage.Scenes.SceneLoaded -= OnSceneLoaded;

    void OnSceneLoaded(Scene scene, bool onTop) => Init();

    void Init()
    {
        deal = DebuggedDeal.Find();
        Show();
    }

    void Show()
    {
        DebugPanel.Active = deal != null;
        UpdateLevelNumberText();
        if (deal == null) return;

        SetStageInfo();
        WinStageButton.Usable = deal.IsInPlay;
        // A tutorial deal can be won from here but not lost.
        LoseStageButton.Usable = deal.IsInPlay && deal.Game.GameMode != GameMode.Tutorial;
        // While the field has the focus its text is left alone; otherwise the next update would
        // overwrite a half-typed number.
        if (Stage.Input.Focus != ScoreField) ScoreField.Text = deal.Score.TotalScore.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// The order of the cases matters: a daily challenge shows its date whatever its level number
    /// is. The "is var" test matches any value and only names the date, so 5 March looks up
    /// month_full_03 and appends 5. In other modes a level number of -1 shows the name of the mode,
    /// and 12 shows #12.
    /// </summary>
    void UpdateLevelNumberText() => LevelText.Text = deal switch
    {
        null => "No deal on the table",
        { Game.GameMode: GameMode.DailyChallenge } when daily.LastSelectedDate is var date =>
            $"{texts.GetValueByKey($"month_full_{date.Month:00}")} {date.Day}",
        { Levels.LevelNumber: < 0 } => $"{deal.Game.GameMode}",
        _ => $"#{deal.Levels.LevelNumber}",
    };

    void SetStageInfo()
    {
        StageInfoText.Object.Active = deal?.Game.GameMode == GameMode.HighScore;
        if (StageInfoText.Object.Active) StageInfoText.Text = $"stage = {run.CurrentStage}{(run.NhsEnabled ? DescribeRecords() : "")}";
    }

    string DescribeRecords()
    {
        var next = run.GetNextHighScore(out var period);
        return $"\nday = {Record(HighScorePeriod.Day)} week = {Record(HighScorePeriod.Week)} month = {Record(HighScorePeriod.Month)}"
            + $" allTime = {Record(HighScorePeriod.AllTime)}\nnext = {period} {next}";

        int Record(HighScorePeriod of) => run.GetHighScoreForPeriod(of);
    }

    void SetScore(string text)
    {
        // Text that is no integer leaves the score as it is, and Show restores the real total once
        // the field loses the focus.
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var total)) deal?.Score.SetTotalScoreDebug(total);
    }
}
