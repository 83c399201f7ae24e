using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Shows one kind of reward in the reward popup.</summary>
public abstract class LiveOpsRewardPopupItem : Component
{
    public abstract LiveOpsRewardType RewardType { get; }

    public void Show(LiveOpsRewardItem item, bool animated)
    {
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
