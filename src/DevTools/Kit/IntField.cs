using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A field for a count, with buttons that step it. A negative number becomes its absolute value.</summary>
public sealed class IntField : NumberField<int>
{
    public IntField(SceneObject parent, string label, int value) : base(parent, label, value)
    {
        var steps = Row.AddToolRow("Steps", spacing: 0);
        steps.AddIconButton("chevron-down", () => Step(-1));
        steps.AddIconButton("chevron-up", () => Step(1));
        Field.Object.MoveToFront();
    }

    protected override string Expected => "Enter a whole number.";

    protected override string Format(int number) => number.ToString(Signs);

    protected override int? Parse(string text) => int.TryParse(text, Signs, out var number) && number != int.MinValue ? number : null;

    protected override bool Differ(int first, int second) => first != second;

    protected override void EnterTyped(int number)
    {
        if (number < 0) Show(-number);
        Enter(Math.Abs(number));
    }

    void Step(int by)
    {
        // The largest number overflows to a negative one, so it stays too.
        if (Value + by >= 0) Enter(Value + by);
        Show(Value);
    }
}
