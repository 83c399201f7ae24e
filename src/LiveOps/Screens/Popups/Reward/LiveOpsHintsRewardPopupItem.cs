/*
 * Shows a hint reward as an icon on a disc with a badge for the count. Build creates the parts
 * once, and OnShow sets the number and restarts the badge's growth each time.
 */
using System.Globalization;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Shows extra hints, with their number on a badge.</summary>
public sealed class LiveOpsHintsRewardPopupItem(LiveOpsLocalization texts, SceneObject counter, Caption hintsText) : LiveOpsRewardPopupItem
{
    const double ShowCounterDelay = 1, ShowCounterSeconds = 0.6;

    Motion? growing;

    public override LiveOpsRewardType RewardType => LiveOpsRewardType.Hint;

    public static LiveOpsHintsRewardPopupItem Build(SceneObject item, LiveOpsLocalization texts)
    {
        var disc = item.AddChild("Disc");
        item.Add(new SizeHint { FlexibleWidth = 1, FlexibleHeight = 1 });
        disc.Size = new(104);
        disc.Add(new Panel(Color.White, 52));
        disc.AddIcon("hint", 60, CommonThemeColor.MainColor);
        var counter = disc.AddChild("Counter");
        counter.Anchor = new(0.86f, 0.12f);
        counter.Size = new(56, 34);
        counter.Add(new Panel(Felt.Gold, 17));
        var text = counter.AddChild("Text").Fill(4, 0, 4).AddNumber("", 20);
        text.Color = Felt.Dark;
        return item.Add(new LiveOpsHintsRewardPopupItem(texts, counter, text));
    }

    protected override void OnShow(LiveOpsRewardItem item, bool animated)
    {
        // Missing or unreadable data is shown as "+0", while "3" becomes "+3".
        var text = $"+{(int.TryParse(item.Data, CultureInfo.InvariantCulture, out var count) ? count : 0)}";
        hintsText.Text = texts.FixValue(text);
        // Ends the growth of an earlier showing, which would otherwise compete for the same scale.
        growing?.Kill();
        // Scale 0 hides the badge during the delay before it grows.
        counter.Scale = new(animated ? 0 : 1);
        if (animated) growing = counter.ScaleTo(1, ShowCounterSeconds).Delay(ShowCounterDelay).RealTime();
    }
}
