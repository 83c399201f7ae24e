namespace Corvane.Stages;

/// <summary>The interaction state of a control.</summary>
public enum ControlState
{
    Normal,
    Over,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>The tint of a control in each state, and how long a change takes.</summary>
public sealed record StateColors
{
    public Color Normal { get; init; } = Color.White;
    public Color Over { get; init; } = new(0.94f, 0.94f, 0.94f);
    public Color Pressed { get; init; } = new(0.84f, 0.84f, 0.84f);
    public Color Selected { get; init; } = Color.White;
    public Color Disabled { get; init; } = new(1, 1, 1, 0.4f);
    public double FadeSeconds { get; init; } = 0.1;

    public Color this[ControlState state] => state switch
    {
        ControlState.Over => Over,
        ControlState.Pressed => Pressed,
        ControlState.Selected => Selected,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}

/// <summary>Base class of everything that is operated with pointer and keyboard, and shows its state by a tint.</summary>
public abstract class Control : Component, IPressable, IClickable, IHoverable
{
    StateColors colors = new();
    Graphic? target;
    bool usable = true;
    int pointersOver, pointersDown;

    /// <summary>Whether the control is enabled. A disabled one still blocks clicks, but ignores them.</summary>
    public bool Usable
    {
        get => usable;
        set
        {
            usable = value;
            ShowState();
        }
    }

    /// <summary>Whether it would react now: it is active, and neither it nor a <see cref="Group"/> above is disabled.</summary>
    public bool IsUsable => usable && IsActive && Group.LetsUse(Object);

    /// <summary>The graphic that is tinted; the object's own unless another is set.</summary>
    public Graphic? Target
    {
        get => target.Alive() ?? Get<Graphic>();
        set
        {
            target = value;
            ShowState();
        }
    }

    public StateColors Colors
    {
        get => colors;
        set
        {
            colors = value;
            ShowState();
        }
    }

    public ControlState State =>
        !IsUsable ? ControlState.Disabled :
        pointersDown > 0 && pointersOver > 0 ? ControlState.Pressed :
        Stage.Input.Focus == this ? ControlState.Selected :
        pointersOver > 0 ? ControlState.Over : ControlState.Normal;

    /// <summary>The mouse cursor over it.</summary>
    protected virtual Cursor Cursor => Cursor.Hand;

    Cursor? IHoverable.Cursor => IsUsable ? Cursor : Stages.Cursor.Arrow;

    /// <summary>Does what a click does, if the control is usable.</summary>
    public void Click()
    {
        if (IsUsable) Choose();
    }

    /// <summary>Runs when it is clicked or activated with the keyboard.</summary>
    protected abstract void Choose();

    /// <summary>Runs when it gains or loses the keyboard focus.</summary>
    protected internal virtual void FocusMoved(bool has) { }

    /// <summary>Handles a key while the control has the focus; returns whether it consumed the key.</summary>
    protected internal virtual bool KeyPressed(Key key, Modifiers modifiers)
    {
        if (key is not (Key.Enter or Key.Space)) return false;
        Click();
        return true;
    }

    /// <summary>Text was typed while the control has the focus.</summary>
    protected internal virtual void Typed(string text) { }

    /// <summary>Updates the tint to match the state.</summary>
    protected internal virtual void ShowState()
    {
        if (Object != null && IsActive) Target?.Tint(colors[State], colors.FadeSeconds);
    }

    protected override void OnEnabled() => Target?.Tint(colors[State], 0);

    protected override void OnDisabled()
    {
        // A control that is off isn't told of releases, but of pointers that leave.
        pointersDown = 0;
        if (Stage.Input.Focus == this) Stage.Input.Focus = null;
    }

    void IClickable.Clicked(Pointer pointer)
    {
        if (pointer.Button == MouseButton.Left) Click();
    }

    void IPressable.Pressed(Pointer pointer) => Count(ref pointersDown, 1);

    void IPressable.Released(Pointer pointer) => Count(ref pointersDown, -1);

    void IHoverable.PointerCame(Pointer pointer) => Count(ref pointersOver, 1);

    void IHoverable.PointerLeft(Pointer pointer) => Count(ref pointersOver, -1);

    void Count(ref int pointers, int change)
    {
        pointers = Math.Max(0, pointers + change);
        ShowState();
    }
}
