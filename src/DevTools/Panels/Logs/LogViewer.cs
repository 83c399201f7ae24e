using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The newest messages of the log, coloured by kind, with a filter. It collects them while its panel is closed too.</summary>
public sealed class LogViewer(int maxMessages = 200) : Component
{
    static readonly Color WarningColor = "#9A6400";

    readonly List<Message> messages = [];
    string filter = "";
    SceneObject? logRoot;

    public static Color GetColor(LogType type) => type switch
    {
        LogType.Error => ToolColors.Error,
        LogType.Warning => WarningColor,
        _ => ToolColors.Ink,
    };

    /// <summary>Begins to listen to the log.</summary>
    public void Init() => Object.Add(new LogFeed(OnLogReceived));

    /// <summary>Adds the filter and the messages to the column of a panel.</summary>
    public void OnShowLog(SceneObject column)
    {
        var row = column.AddToolRow("Filter");
        row.AddLabel("Filter");
        row.AddToolField(filter, width: -1).Changed += OnFilterValueChanged;
        logRoot = column.AddToolScroll(spacing: 6);
        logRoot.Add(new FollowsEnd());
        messages.ForEach(AddLabel);
    }

    public void OnLogReceived(string condition, string stacktrace, LogType type)
    {
        messages.Add(new("---" + condition, type));
        AddLabel(messages[^1]);
        SizeCheck();
    }

    public void OnFilterValueChanged(string newValue)
    {
        filter = newValue;
        foreach (var message in messages) message.Label?.Active = IsTextFiltered(message.Text);
        SizeCheck();
    }

    /// <summary>Whether a text passes the filter.</summary>
    public bool IsTextFiltered(string text) => text.Contains(filter, StringComparison.OrdinalIgnoreCase);

    /// <summary>Drops all that is older than the message with which the visible ones pass their limit.</summary>
    void SizeCheck()
    {
        var oldest = messages.Count;
        for (var visible = 0; oldest > 0 && visible <= maxMessages;)
            if (IsTextFiltered(messages[--oldest].Text)) visible++;
        foreach (var message in messages.Take(oldest)) message.Label?.Destroy();
        messages.RemoveRange(0, oldest);
    }

    void AddLabel(Message message)
    {
        message.Label = logRoot.Alive()?.AddLabel(message.Text, GetColor(message.Type), size: 12).Object;
        message.Label?.Active = IsTextFiltered(message.Text);
    }

    sealed record Message(string Text, LogType Type)
    {
        public SceneObject? Label { get; set; }
    }
}
