using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Corvane.Platform;

/// <summary>Opens the support desk, sends it facts about the player, and counts its unread messages.</summary>
public sealed class LumoZendesk
{
    /// <summary>The field of the desk that names the player's A/B groups.</summary>
    const string AbGroupsKey = "360009076018";

    /// <summary>The plug-in message that carries the number of unread messages.</summary>
    const string CountMessage = "OnUnreadMessagesCount";

    static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly OrderedDictionary<string, string> customKeys = [];
    bool isInitialized, isCountAwaited;

    /// <summary>Raised with the number of unread messages each time the desk reports it.</summary>
    public event Action<int>? UpdateMessagesCount;

    /// <summary>The number of unread messages.</summary>
    public int MessagesCount { get; private set; }

    /// <summary>Initialises the desk, once, and sends it the player's A/B groups.</summary>
    public void Initialize(LumoAbController groups)
    {
        if (isInitialized) return;
        isInitialized = true;
        SetGroups(groups.ActualGroups);
        groups.ActualGroupsUpdated += SetGroups;
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        RequestUnreadMessagesCount();
    }

    /// <summary>Tells the desk something about the player, in one of its fields.</summary>
    public void SetCustomParameter(string id, string value) => customKeys[id] = value;

    public void ShowHelpCenter() => Show("ShowHelpCenter");

    public void ShowUserTickets() => Show("ShowUserTickets");

    /// <summary>Requests the number of unread messages, unless a request is pending.</summary>
    public void RequestUnreadMessagesCount()
    {
        if (isCountAwaited) return;
        isCountAwaited = true;
        try
        {
            LumoNativeAndroid.CallStatic(AndroidModule.EngineUtils, "CheckTicketsInZendeskFromEngine", nameof(LumoZendesk), CountMessage);
        }
        catch
        {
            // The request was not sent, so no reply will come.
            isCountAwaited = false;
            throw;
        }
    }

    void OnNativeMessage(string message, string countText)
    {
        if (message != CountMessage) return;
        isCountAwaited = false;
        if (!int.TryParse(countText, CultureInfo.InvariantCulture, out var count) || count == -1) return;
        MessagesCount = count;
        UpdateMessagesCount?.Invoke(count);
    }

    void SetGroups(IReadOnlyList<string> groups) => SetCustomParameter(AbGroupsKey, string.Join(",", groups));

    void Show(string method)
    {
        if (!isInitialized) return;
        // Opening the desk makes a pending request obsolete.
        isCountAwaited = false;
        LumoNativeAndroid.CallStatic(AndroidModule.EngineUtils, method, JsonSerializer.Serialize(customKeys, Readable));
    }
}
