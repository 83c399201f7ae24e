using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Asks for the configuration until it arrives: five times in a row, and again in each new session.</summary>
sealed class LiveOpsConfigLoader(
    LiveOpsResourceManager resources, LiveOpsAnalytics analytics, ILiveOpsAppStateSender app, Component host,
    Func<int> visibleEventId, Action<LiveOpsConfig?, bool> onLoaded)
{
    int failures;
    Routine? retry;
    bool isLoading;

    /// <summary>Begins a new series of tries; a request that is on its way counts as the first.</summary>
    public void Start()
    {
        failures = 0;
        if (isLoading) return;
        retry?.Stop();
        LoadConfig();
    }

    void LoadConfig()
    {
        isLoading = true;
        resources.RequestConfig(visibleEventId(), app.GetBannerType(), OnLoaded, OnFailed);
    }

    void OnLoaded(LiveOpsConfig? config, bool fromCache)
    {
        isLoading = false;
        failures = 0;
        onLoaded(config, fromCache);
    }

    void OnFailed(IFallbackData failure)
    {
        isLoading = false;
        if (failures == 0) analytics.ReportFailure(null, failure);
        if (failures < LiveOpsConstants.RetryDelays.Count) retry = host.InvokeAction(LoadConfig, LiveOpsConstants.RetryDelays[failures], isRealTime: true);
        failures++;
    }
}
