using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>A thin bar with round ends.</summary>
public sealed class ProgressBar : Component
{
    public const float Height = 6;

    const float Width = 84;

    /// <summary>The coloured part; without progress it is a dot.</summary>
    public required SceneObject Line { get; init; }

    public static ProgressBar Build(SceneObject bar)
    {
        bar.Add(new SizeHint { PreferredWidth = Width, MinHeight = Height, PreferredHeight = Height });
        bar.Add(new Panel(Color.White, Height / 2) { TakesClicks = false }).Themed(AwardsThemeColorsKey.dc_progress_background);
        var line = bar.AddChild("Track").Fill(Height / 2, 0, Height / 2).AddChild("Line").Fill(-Height / 2, 0, -Height / 2);
        line.Add(new Panel(Color.White, Height / 2) { TakesClicks = false }).Themed(CommonThemeColor.MainColor);
        return bar.Add(new ProgressBar { Line = line });
    }

    /// <summary>Shows a share from 0 to 1. At 0 the dot is seen only with <paramref name="showZero"/>.</summary>
    public void SetProgress(float progress, bool showZero)
    {
        Line.Active = progress != 0 || showZero;
        Line.AnchorMax = new(progress, 1);
    }
}
