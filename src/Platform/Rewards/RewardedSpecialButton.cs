using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Platform;

/// <summary>An extra button of the reward popup, which gives the reward for something other than a video.</summary>
public abstract class RewardedSpecialButtonBase : Component
{
    RewardedManager? rewards;

    /// <summary>Raised with whether the video button and the cancel button are to be locked, as while a purchase runs.</summary>
    public event Action<bool, bool>? RequestFromButton;

    /// <summary>Raised when the player has earned the reward.</summary>
    public event Action? RewardedAccepted;

    public void Show(bool isNoAd, RewardedItem item, RewardedManager rewardedManager)
    {
        rewards = rewardedManager;
        OnShow(isNoAd, item);
    }

    public abstract void SetLockState(bool isLocked);

    /// <summary>Called when the request is aborted.</summary>
    public virtual void Cancel() { }

    protected abstract void OnShow(bool isNoAd, RewardedItem item);

    protected void InvokeRequestLock(bool needLockAdsButton, bool needLockCancelButton) => RequestFromButton?.Invoke(needLockAdsButton, needLockCancelButton);

    protected void InvokeAccepted() => RewardedAccepted?.Invoke();

    protected void InvokeAnalyticAction() => rewards?.Clicked(RewardedManager.AnalyticsAction.custom_button);
}

/// <summary>The simplest extra button: it names a price, and gives the reward at a click.</summary>
public sealed class RewardedSpecialButtonSample(Button button) : RewardedSpecialButtonBase
{
    public static RewardedSpecialButtonSample Build(SceneObject sheet)
    {
        var button = sheet.AddSoftButton();
        var sample = button.Object.Add(new RewardedSpecialButtonSample(button));
        button.Does(sample.OnClick);
        return sample;
    }

    public override void SetLockState(bool isLocked) => button.Usable = !isLocked;

    protected override void OnShow(bool isNoAd, RewardedItem item) =>
        Object.GetBelow<Caption>(withInactive: true)!.Text = $"Price: {item.SpecialPrice} for {item.SpecialCountReward}";

    void OnClick()
    {
        InvokeAnalyticAction();
        InvokeAccepted();
    }
}
