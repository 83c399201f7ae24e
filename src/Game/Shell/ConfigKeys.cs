using Corvane.Game.Engine;

namespace Corvane.Game.Shell;

/// <summary>The keys of the remote config. Those of the score multipliers stand beside the multipliers.</summary>
public static class ConfigKeys
{
    public const string HintsStart = "hints_start";
    public const string HintsReward = "hints_reward";
    public const string UndoStart = "undo_start";
    public const string UndoReward = "undo_reward";
    public const string ForceQuit = "force_quit";
    public const string GsInterState = "gsinter_state";
    public const string GsInterDelay = "gsinter_delay";
    public const string GsInterMinSolved = "gsinter_min_solved";
    public const string GsInterMinDeals = "gsinter_min_deals";
    public const string NhsEnable = "nhs_enable";
    public const string ForceDefaultWinScreen = "force_default_win_screen";
    public const string SegmentationEnabled = "segmentation_enabled";

    /// <summary>What the keys of Klondike's win rates begin with; the stage's number follows.</summary>
    public static string GetWinStagePrefix(DrawMode drawMode) => drawMode == DrawMode.Draw1 ? "winrate_stage" : "winrate_d3_stage";

    /// <summary>The key of the win rates that a stage of a Spider run draws its levels from.</summary>
    public static string GetSpiderWinRateKey(SuitsMode suits, int stage) => $"winrate{(int)suits}_stage{stage}";
}
