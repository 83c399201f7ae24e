using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Corvane.Platform;

/// <summary>Opens the support desk, tells it about the player, and knows how many of its answers are unread.</summary>
public sealed class LumoZendesk
{
    /// <summary>The field of the desk that names the player's test groups.</summary>
    const string AbGroupsKey = "360009076018";

    /// <summary>The message that answers how many answers are unread.</summary>
    const string CountMessage = "OnUnreadMessagesCount";

    static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly OrderedDictionary<string, string> customKeys = [];
    bool isInitialized, isCountAwaited;

    /// <summary>Called with the number of unread answers, each time that the desk has told it.</summary>
    public event Action<int>? UpdateMessagesCount;

    /// <summary>How many answers the player hasn't read.</summary>
    public int MessagesCount { get; private set; }

    /// <summary>Makes the desk ready, once. From then on it knows the player's test groups.</summary>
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

    /// <summary>Asks how many answers are unread, unless that has been asked and not been answered.</summary>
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
            // Nobody will answer a question that never arrived.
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
        // Opening the desk makes an old question pointless.
        isCountAwaited = false;
        LumoNativeAndroid.CallStatic(AndroidModule.EngineUtils, method, JsonSerializer.Serialize(customKeys, Readable));
    }
}
