using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A number of the deal under its name. New values may be counted up to.</summary>
public sealed class HudStat : Component
{
    const double CountSeconds = 0.4;

    Motion? counting;
    int shown;

    public required Caption Label { get; init; }

    public required Caption Value { get; init; }

    /// <summary>How a number is written.</summary>
    public required Func<int, string> Format { get; init; }

    /// <summary>What stands small behind the number, if anything.</summary>
    public Func<string>? Note { get; set; }

    /// <summary>The row that holds the number; what is added to it stands beside the number.</summary>
    public SceneObject Line => Value.Object.Parent!;

    public static HudStat Build(SceneObject o, string key, Func<int, string> format)
    {
        var label = o.AddChild("Label").Add(new Caption { Color = Felt.MutedText, Align = new(0.5f), Wraps = false, TakesClicks = false });
        var line = o.AddChild("Line");
        line.Add(new Row { Align = new(0.5f), StretchesHeight = true });
        return o.Add(new HudStat
        {
            Label = label.Says(key),
            Value = line.AddChild("Value").Add(new Caption { Weight = 700, Align = new(0.5f), Wraps = false, TakesClicks = false }),
            Format = format,
        });
    }

    /// <summary>Stands in the middle of a width, the name above the number.</summary>
    public void Arrange(float width, float labelSize, float valueSize)
    {
        Object.Size = new(width, (labelSize + valueSize) * 1.25f);
        Label.Size = labelSize;
        Label.LeastSize = labelSize * 0.7f;
        Label.Object.Fill(2, valueSize * 1.25f, 2);
        Value.Size = valueSize;
        Line.Fill(top: labelSize * 1.25f);
    }

    public void Show(int number)
    {
        counting?.Kill();
        Write(number);
    }

    public void CountTo(int number)
    {
        counting?.Kill();
        counting = Moves.Count(shown, number, CountSeconds, step => Write((int)MathF.Round(step))).On(this);
    }

    /// <summary>Writes the same number again, as after a change of language.</summary>
    public void Refresh() => Write(shown);

    void Write(int number)
    {
        shown = number;
        Value.Text = Format(number) + (Note == null ? "" : $" <size=60%><alpha=#BB>{Note()}");
    }
}
