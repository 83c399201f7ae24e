using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>Holds the link that the program was opened with, at its start or later, until a scene acts on it or drops it.</summary>
public sealed class DeeplinkReceiver
{
    readonly CorvaneLumoUtilsAndroid utils;

    public DeeplinkReceiver(CorvaneLumoUtilsAndroid utils, Host host)
    {
        this.utils = utils;
        host.LinkOpened += Receive;
        Receive();
    }

    public event Action<string>? OnDeepLinkReceived;

    /// <summary>The link, or "".</summary>
    public string DeepLink { get; private set; } = "";

    public bool HasDeepLink => DeepLink.Length > 0;

    /// <summary>Takes a link as if it had arrived.</summary>
    public void SetDeepLinkDebug(string link)
    {
        DeepLink = link;
        OnDeepLinkReceived?.Invoke(link);
    }

    public void Clear() => DeepLink = "";

    void Receive()
    {
        var link = utils.GetDeeplink();
        utils.ClearDeepLink();
        if (link.Length > 0) SetDeepLinkDebug(link);
    }
}
