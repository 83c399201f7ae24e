using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A panel of named numbers with a fine line between them. All names are as small as the longest must be.</summary>
public sealed class ResultsRows : Component
{
    const float RowHeight = 44, LowRowHeight = 28, ValueWidth = 56;

    readonly List<SizeHint> heights = [];
    readonly List<Caption> names = [];
    float largestName;

    public static ResultsRows Build(SceneObject parent, Color color)
    {
        var panel = parent.AddFeltPanel(color);
        panel.Get<Column>()!.Spacing = 0;
        return panel.Add(new ResultsRows());
    }

    /// <param name="key">The key of the row's name.</param>
    /// <param name="value">The number as it is written.</param>
    /// <param name="gain">What was won, in gold before the number.</param>
    public void Add(string key, string value, string? gain = null)
    {
        if (names.Count > 0)
        {
            var line = Object.AddChild("Line");
            line.Add(new Panel(Color.White.Alpha(0.08f)) { TakesClicks = false });
            line.Add(new SizeHint { MinHeight = 1, PreferredHeight = 1 });
        }
        var row = Object.AddChild(key);
        row.Add(new Row { StretchesHeight = true, Spacing = 8 });
        heights.Add(row.Add(new SizeHint { MinHeight = LowRowHeight, PreferredHeight = RowHeight }));

        var name = Write(row, ProjectFontStyle.CalloutDefault, Color.White.Alpha(0.85f)).Says(key);
        name.LeastSize = 11;
        names.Add(name);
        name.Object.Add(new SizeHint { MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 });
        if (gain != null) Write(row, ProjectFontStyle.FootnoteBold, Felt.Gold).Text = gain;
        var number = Write(row, ProjectFontStyle.BodyBold, Color.White);
        number.Text = value;
        number.Align = new(1, 0.5f);
        number.Object.Add(new SizeHint { MinWidth = ValueWidth });
    }

    /// <summary>Sets the rows closer together, and closer to the panel's edges, in a low window.</summary>
    public void Arrange(bool isLow)
    {
        var side = isLow ? 16 : 24;
        Get<Column>()!.Padding = new(side, 8, side, 8);
        heights.ForEach(row => row.PreferredHeight = isLow ? LowRowHeight : RowHeight);
    }

    protected override void OnStarted() => largestName = names[0].Size;

    protected override void OnResized()
    {
        names.ForEach(name => name.Size = largestName);
        var size = names.Min(name => name.ShownSize);
        names.ForEach(name => name.Size = size);
    }

    static Caption Write(SceneObject row, ProjectFontStyle style, Color color)
    {
        var caption = row.AddFeltText(null, style, color);
        caption.Align = new(0, 0.5f);
        caption.Wraps = false;
        return caption;
    }
}
