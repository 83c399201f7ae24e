/*
 * Gathers logged errors for as long as the stage lives, and lists them in a panel that may come
 * and go. ApplicationOnLogMessageReceived formats each error, raises NewError and stores the text
 * in Kept, which the stage holds. A new panel first makes rows for the stored texts, then adds one
 * for each NewError until it is destroyed.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Lists the errors and exceptions that were logged since the program started.</summary>
public sealed class ErrorPanel(SceneObject parent) : Component
{
    readonly List<ErrorPanelItem> items = [];

    /// <summary>The texts of all errors so far, the oldest first.</summary>
    public static IReadOnlyList<string> Errors => Stage.Current.Get<Kept>().Errors;

    public static event Action<string>? NewError
    {
        add => Stage.Current.Get<Kept>().NewError += value;
        remove => Stage.Current.Get<Kept>().NewError -= value;
    }

    public static void Build(SceneObject column)
    {
        var head = column.AddToolRow("Head");
        head.AddRemark("Errors (Er) and exceptions (Ex) since the start.").Object.Stretched();
        var panel = column.Add(new ErrorPanel(column.AddToolScroll()));
        head.AddToolButton("Clear", panel.Clear);
        panel.Init();
    }

    /// <summary>The <see cref="LogHandler"/> that collects <see cref="Errors"/>.</summary>
    public static void ApplicationOnLogMessageReceived(string message, string stacktrace, LogType type)
    {
        if (type is not (LogType.Error or LogType.Exception)) return;
        var text = $"{(type == LogType.Error ? "Er" : "Ex")} {message} {stacktrace}";
        var kept = Stage.Current.Get<Kept>();
        // Listeners are told before the text is stored, so one that reads Errors here doesn't find
        // the new text yet.
        kept.NewError?.Invoke(text);
        kept.Errors.Add(text);
    }

    /// <summary>Removes the rows; <see cref="Errors"/> keeps their texts.</summary>
    public void Clear()
    {
        foreach (var item in items) item.Object.Destroy();
        items.Clear();
    }

    /// <summary>
    /// The event outlives the panel, and would otherwise go on adding rows to a destroyed one.
    /// </summary>
    protected override void OnDestroyed() => NewError -= CreateError;

    void Init()
    {
        // Stored texts come first and the subscription second, which keeps the rows in order,
        // oldest first.
        foreach (var text in Errors) CreateError(text);
        NewError += CreateError;
    }

    void CreateError(string msg)
    {
        var item = ErrorPanelItem.Build(parent.AddChild("Error"));
        item.Init(msg);
        items.Add(item);
    }

    /// <summary>
    /// Held by the stage and not in static fields, so the list and its listeners belong to one
    /// stage.
    /// </summary>
    sealed class Kept
    {
        public List<string> Errors { get; } = [];

        public Action<string>? NewError { get; set; }
    }
}

/// <summary>One row of the <see cref="ErrorPanel"/>.</summary>
public sealed class ErrorPanelItem(Caption msgView) : Component
{
    public static ErrorPanelItem Build(SceneObject row)
    {
        row.Add(new Panel(ToolColors.Ground, 8));
        row.Add(new Column { StretchesWidth = true, Padding = Margins.All(10) });
        return row.Add(new ErrorPanelItem(row.AddLabel(size: 12)));
    }

    public void Init(string msg) => msgView.Text = msg;
}
