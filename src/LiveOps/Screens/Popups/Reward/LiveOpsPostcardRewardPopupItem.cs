/*
 * Shows a postcard by passing the sprite and frame that the controller finds for the reward's
 * graphic data to an award view inside a square.
 */
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Shows a postcard in its frame.</summary>
public sealed class LiveOpsPostcardRewardPopupItem(LiveOpsController controller, AwardView view) : LiveOpsRewardPopupItem
{
    public override LiveOpsRewardType RewardType => LiveOpsRewardType.Postcard;

    public static LiveOpsPostcardRewardPopupItem Build(SceneObject item, LiveOpsController controller) =>
        item.Add(new LiveOpsPostcardRewardPopupItem(controller, AwardView.AddTo(AddSquare(item))));

    protected override void OnShow(LiveOpsRewardItem item, bool animated)
    {
        var graphic = item.GetGraphicData();
        // Without graphic data there is no style to look up, so the frame is null.
        view.Show(controller.GetSprite(graphic), graphic == null ? null : controller.GetFrame(graphic.FrameStyle));
    }
}
