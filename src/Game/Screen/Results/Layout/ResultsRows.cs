using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A panel of named numbers with a fine line between them.</summary>
public sealed class ResultsRows
{
    const float RowHeight = 44, LowRowHeight = 28, ValueWidth = 56;

    readonly SceneObject panel;
    readonly List<SizeHint> heights = [];

    public ResultsRows(SceneObject parent, Color color)
    {
        panel = parent.AddFeltPanel(color);
        var column = panel.Get<Column>()!;
        column.Spacing = 0;
        column.Padding = new(24, 8, 24, 8);
    }

    /// <param name="key">The key of the row's name.</param>
    /// <param name="value">The number as it is written.</param>
    /// <param name="gain">What was won, in gold before the number.</param>
    public void Add(string key, string value, string? gain = null)
    {
        if (panel.Children.Count > 0)
        {
            var line = panel.AddChild("Line");
            line.Add(new Panel(Color.White.Alpha(0.08f)) { TakesClicks = false });
            line.Add(new SizeHint { MinHeight = 1, PreferredHeight = 1 });
        }
        var row = panel.AddChild(key);
        row.Add(new Row { Align = new(0, 0.5f), Spacing = 12 });
        heights.Add(row.Add(new SizeHint { MinHeight = LowRowHeight, PreferredHeight = RowHeight }));

        var name = Write(row, ProjectFontStyle.CalloutDefault, Color.White.Alpha(0.85f)).Says(key);
        name.LeastSize = 11;
        name.Object.Add(new SizeHint { MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 });
        if (gain != null) Write(row, ProjectFontStyle.FootnoteBold, Felt.Gold).Text = gain;
        var number = Write(row, ProjectFontStyle.BodyBold, Color.White);
        number.Text = value;
        number.Align = new(1, 0.5f);
        number.Object.Add(new SizeHint { MinWidth = ValueWidth });
    }

    /// <summary>Sets the rows closer together in a low window.</summary>
    public void Arrange(bool isLow) => heights.ForEach(row => row.PreferredHeight = isLow ? LowRowHeight : RowHeight);

    static Caption Write(SceneObject row, ProjectFontStyle style, Color color)
    {
        var caption = row.AddFeltText(null, style, color);
        caption.Align = new(0, 0.5f);
        caption.Wraps = false;
        return caption;
    }
}
