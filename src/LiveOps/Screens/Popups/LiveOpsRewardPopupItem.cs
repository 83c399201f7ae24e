/*
 * Draws each kind of reward in a popup through a base class that switches a view's scene object on
 * and off, and one subclass per reward type that fills it in. A static Build lays out the scene
 * objects below the given item and attaches the view to that item. Later Show activates the object
 * and hands the reward to OnShow. The medal and postcard views fetch pictures from the controller
 * by the reward's graphic data, while the hints view reads a number from its text data.
 */
using System.Globalization;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Shows one kind of reward in the reward popup.</summary>
public abstract class LiveOpsRewardPopupItem : Component
{
    public abstract LiveOpsRewardType RewardType { get; }

    public void Show(LiveOpsRewardItem item, bool animated)
    {
        // Activated first, so that OnShow already works on an active object, for example when it
        // starts the badge's motion.
        Object.Active = true;
        OnShow(item, animated);
    }

    public void Hide() => Object.Active = false;

    protected abstract void OnShow(LiveOpsRewardItem item, bool animated);

    /// <summary>Lets an item share the popup's row with the others, and returns the largest square in it.</summary>
    protected static SceneObject AddSquare(SceneObject item)
    {
        item.Add(new SizeHint { FlexibleWidth = 1, FlexibleHeight = 1 });
        var square = item.AddChild("Square");
        square.Add(new KeepAspect { By = AspectBy.Inside });
        return square;
    }
}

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
        // Data that is missing or isn't a whole number counts as 0: "5" gives "+5", and "abc"
        // gives "+0".
        var text = $"+{(int.TryParse(item.Data, CultureInfo.InvariantCulture, out var count) ? count : 0)}";
        hintsText.Text = texts.IsArabic ? texts.FixArabic(text) : text;
        // A motion left from an earlier call would go on changing the scale that is set below.
        growing?.Kill();
        // When animated, the badge stays at scale 0 for the 1 second delay and reaches full size
        // 0.6 seconds later; otherwise it has full size at once.
        counter.Scale = new(animated ? 0 : 1);
        if (animated) growing = counter.ScaleTo(1, ShowCounterSeconds).Delay(ShowCounterDelay).RealTime();
    }
}

/// <summary>Shows a medal.</summary>
public sealed class LiveOpsMedalRewardPopupItem(LiveOpsController controller, Image image) : LiveOpsRewardPopupItem
{
    public override LiveOpsRewardType RewardType => LiveOpsRewardType.Medal;

    public static LiveOpsMedalRewardPopupItem Build(SceneObject item, LiveOpsController controller) =>
        item.Add(new LiveOpsMedalRewardPopupItem(controller, AddSquare(item).AddPicture("Picture")));

    protected override void OnShow(LiveOpsRewardItem item, bool animated) => image.Picture = controller.GetSprite(item.GetGraphicData());
}

/// <summary>Shows a postcard in its frame.</summary>
public sealed class LiveOpsPostcardRewardPopupItem(LiveOpsController controller, AwardView view) : LiveOpsRewardPopupItem
{
    public override LiveOpsRewardType RewardType => LiveOpsRewardType.Postcard;

    public static LiveOpsPostcardRewardPopupItem Build(SceneObject item, LiveOpsController controller) =>
        item.Add(new LiveOpsPostcardRewardPopupItem(controller, AwardView.AddTo(AddSquare(item))));

    protected override void OnShow(LiveOpsRewardItem item, bool animated)
    {
        var graphic = item.GetGraphicData();
        // The frame's style is part of the graphic data, so without that data no frame is looked
        // up and the view gets null for it.
        view.Show(controller.GetSprite(graphic), graphic == null ? null : controller.GetFrame(graphic.FrameStyle));
    }
}
