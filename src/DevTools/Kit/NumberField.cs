using System.Globalization;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A labelled field for a number. Text that is no number is replaced by the last value.</summary>
public abstract class NumberField<T> : FormField where T : struct
{
    bool isShowing, isTyped;
    T value;

    protected NumberField(SceneObject parent, string label, T value) : base(parent, label, "")
    {
        Value = value;
        Field.Changed += OnChanged;
        Field.Edited += OnEdited;
    }

    /// <summary>Raised with each new value that the developer enters.</summary>
    public event Action<T>? ValueChanged;

    /// <summary>Whether each keystroke counts, and not only the end of the edit.</summary>
    public bool CommitsEachKey { get; init; }

    /// <summary>Returns why a number is refused, or null. The field keeps the text of a refused number.</summary>
    public Func<T, string?>? Check { get; init; }

    /// <summary>Setting it raises nothing.</summary>
    public T Value
    {
        get => value;
        set
        {
            this.value = value;
            Show(value);
        }
    }

    /// <summary>
    /// The machine's decimal comma or point, and a plain minus. Some languages, such as Arabic, Persian and Hebrew, would expect signs
    /// that are hard to type.
    /// </summary>
    protected static NumberFormatInfo Signs => new()
    {
        NumberDecimalSeparator = CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator == "," ? "," : ".",
    };

    /// <summary>What is said of a text that is no number.</summary>
    protected abstract string Expected { get; }

    protected abstract string Format(T number);

    protected abstract T? Parse(string text);

    protected abstract bool Differ(T first, T second);

    /// <summary>Takes a number as if it had been typed.</summary>
    protected void Enter(T number)
    {
        var reason = Check?.Invoke(number);
        Refuse(reason);
        if (reason != null || !Differ(number, value)) return;

        value = number;
        ValueChanged?.Invoke(number);
    }

    protected void Show(T number)
    {
        isShowing = true;
        Field.Text = Format(number);
        isShowing = false;
    }

    /// <summary>Takes a number that was read from the field.</summary>
    protected virtual void EnterTyped(T number) => Enter(number);

    void OnChanged(string text)
    {
        if (isShowing) return;
        isTyped = true;

        // These may still become a number.
        if (CommitsEachKey && text is not ("" or "-" or "." or ",")) Commit(text);
    }

    /// <summary>A field that was only visited keeps its value, which its text may have rounded.</summary>
    void OnEdited(string text)
    {
        if (isTyped) Commit(text);
    }

    void Commit(string text)
    {
        isTyped = false;
        if (Parse(text) is { } number)
        {
            EnterTyped(number);
            return;
        }

        Show(value);
        Refuse(Expected);
    }
}
