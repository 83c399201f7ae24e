/*
 * Shows a medal by putting the sprite that the controller finds for the reward's graphic data into
 * a square picture; the animated flag makes no difference here.
 */
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Shows a medal.</summary>
public sealed class LiveOpsMedalRewardPopupItem(LiveOpsController controller, Image image) : LiveOpsRewardPopupItem
{
    public override LiveOpsRewardType RewardType => LiveOpsRewardType.Medal;

    public static LiveOpsMedalRewardPopupItem Build(SceneObject item, LiveOpsController controller) =>
        item.Add(new LiveOpsMedalRewardPopupItem(controller, AddSquare(item).AddPicture("Picture")));

    protected override void OnShow(LiveOpsRewardItem item, bool animated) => image.Picture = controller.GetSprite(item.GetGraphicData());
}
