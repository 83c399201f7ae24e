namespace Corvane.Stages;

/// <summary>A single-line text input.</summary>
public sealed class TextField : Control
{
    string text = "";
    int caret;
    bool allChosen, editing;
    SceneObject? line;
    Caption? shown;

    public TextField() => Colors = new() { Over = Color.White, Pressed = Color.White };

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            caret = Math.Min(caret, text.Length);
            Show();
            Changed?.Invoke(text);
        }
    }

    /// <summary>Which characters may be typed; the others are dropped. Null takes all.</summary>
    public Func<char, bool>? Accepts { get; set; }

    /// <summary>Raised after each change.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when editing ends: with Enter or Escape, or when the focus is lost.</summary>
    public event Action<string>? Edited;

    /// <summary>Shows the text; made on the first use, over the whole field, and free to be styled.</summary>
    public Caption Caption => shown ??= Object
        .AddChild("View", view => view.Fill(12, 0, 12).Add(new Mask()))
        .AddChild("Text").Fill().Add(new Caption { Wraps = false, HasMarks = false, TakesClicks = false });

    protected override Cursor Cursor => Cursor.Text;

    protected override void OnStarted() => Show();

    protected override void OnResized() => Show();

    /// <summary>The first click selects the whole text; the next one places the caret.</summary>
    protected override void Choose()
    {
        if (Stage.Input.Focus != this)
        {
            Stage.Input.Focus = this;
            return;
        }
        caret = CaretAt(Stage.Screen.ToLocal(Stage.Input.HeldPosition, Caption.Object).X - Caption.Object.Bounds.Min.X);
        allChosen = false;
        Show();
    }

    protected internal override void FocusMoved(bool has)
    {
        allChosen = has;
        caret = text.Length;
        if (!has && editing) Edited?.Invoke(text);
        editing = has;
        Show();
    }

    protected internal override void Typed(string typed)
    {
        var clean = string.Concat(typed.Where(c => !char.IsControl(c) && (Accepts?.Invoke(c) ?? true)));
        if (clean != "") Write(clean, 0, 0);
    }

    protected internal override bool KeyPressed(Key key, Modifiers modifiers)
    {
        switch (key)
        {
            case Key.Enter or Key.Escape:
                Stage.Input.Focus = null;
                return true;
            case Key.Tab:
                return false;
            case Key.Backspace:
                Write("", 1, 0);
                return true;
            case Key.Delete:
                Write("", 0, 1);
                return true;
            // Together with Alt, the command key types a letter on some keyboards.
            case Key.A when modifiers == Modifiers.Command:
                allChosen = true;
                break;
            case Key.C or Key.X when modifiers == Modifiers.Command && allChosen && text != "":
                Stage.Host.Clipboard = text;
                if (key == Key.X) Write("", 0, 0);
                break;
            case Key.V when modifiers == Modifiers.Command:
                Typed(Stage.Host.Clipboard);
                break;
            case Key.Left or Key.Right or Key.Home or Key.End:
                caret = key switch
                {
                    Key.Home => 0,
                    Key.End => text.Length,
                    _ when allChosen => key == Key.Left ? 0 : text.Length,
                    Key.Left => Math.Max(0, caret - Near(-1)),
                    _ => Math.Min(text.Length, caret + Near(1)),
                };
                allChosen = false;
                break;
        }
        Show();
        // Keys typed here must not trigger the game's shortcuts.
        return true;
    }

    /// <summary>Returns the place between two letters that is nearest to a distance from the text's beginning.</summary>
    int CaretAt(float distance)
    {
        // A long text is measured only a few times.
        var (before, after) = (0, text.Length);
        while (after - before > 1)
        {
            var middle = (before + after) / 2;
            if (WidthTo(middle) < distance) before = middle;
            else after = middle;
        }
        // An emoji has two chars, and no place between them.
        if (after < text.Length && char.IsLowSurrogate(text[after])) after++;
        else if (before > 0 && char.IsLowSurrogate(text[before])) before--;
        return distance - WidthTo(before) < WidthTo(after) - distance ? before : after;
    }

    /// <summary>Returns the length in chars of the character before or after the caret.</summary>
    int Near(int side) =>
        side < 0 ? caret > 1 && char.IsLowSurrogate(text[caret - 1]) ? 2 : 1 :
        caret < text.Length && char.IsHighSurrogate(text[caret]) ? 2 : 1;

    void Write(string typed, int before, int after)
    {
        var (from, to) = allChosen
            ? (0, text.Length)
            : (Math.Max(0, caret - before * Near(-1)), Math.Min(text.Length, caret + after * Near(1)));
        allChosen = false;
        caret = from + typed.Length;
        Text = text[..from] + typed + text[to..];
        Show();
    }

    /// <summary>Shows the text, and the caret or selection while the field has the focus.</summary>
    void Show()
    {
        if (Object == null || IsGone) return;
        Caption.Text = text;
        line ??= Caption.Object.AddChild("Caret", caret => caret.Add(new Panel("#14705A") { TakesClicks = false }));
        line.Active = Stage.Input.Focus == this;
        // A text that is too long scrolls to keep the caret visible.
        Caption.Object.X = line.Active ? Math.Min(0, Caption.Object.Width - 2 - WidthTo(caret)) : 0;
        if (!line.Active) return;
        var (from, to) = allChosen ? (0, text.Length) : (caret, caret);
        var left = WidthTo(from);
        line.AnchorMin = new(0, 0.2f);
        line.AnchorMax = new(0, 0.8f);
        line.Pivot = new(0, 0.5f);
        line.Position = new(left, 0);
        line.Growth = new(Math.Max(1.5f, WidthTo(to) - left), 0);
        line.Get<Panel>()!.Color = line.Get<Panel>()!.Color.Alpha(from == to ? 1 : 0.25f);
    }

    /// <summary>The width of the first letters. A stroke behind them keeps a space at their end from being left out.</summary>
    float WidthTo(int letters) => Caption.WidthOf(text[..letters] + "|") - Caption.WidthOf("|");
}
