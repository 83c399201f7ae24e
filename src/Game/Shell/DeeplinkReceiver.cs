namespace Corvane.Game.Shell;

/// <summary>Holds the link that the program was opened with, until a scene acts on it or drops it.</summary>
public sealed class DeeplinkReceiver
{
    public DeeplinkReceiver(CorvaneLumoUtilsAndroid utils)
    {
        DeepLink = utils.GetDeeplink();
        utils.ClearDeepLink();
    }

    public event Action<string>? OnDeepLinkReceived;

    /// <summary>The link, or "".</summary>
    public string DeepLink { get; private set; }

    public bool HasDeepLink => DeepLink.Length > 0;

    /// <summary>Takes a link while the program runs. On a desktop only the developer tools send one.</summary>
    public void SetDeepLinkDebug(string link)
    {
        DeepLink = link;
        OnDeepLinkReceived?.Invoke(link);
    }

    public void Clear() => DeepLink = "";
}
