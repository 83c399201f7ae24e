namespace Corvane.Stages;

/// <summary>Is on or off, and changes when it is clicked.</summary>
public sealed class Toggle : Control
{
    ToggleGroup? group;
    SceneObject? mark;
    bool isOn;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            ShowMark();
            if (isOn) group?.SwitchOff(except: this);
            Changed?.Invoke(isOn);
        }
    }

    /// <summary>Raised when it was switched, by the player or by code.</summary>
    public event Action<bool>? Changed;

    /// <summary>An object that is seen while the toggle is on.</summary>
    public SceneObject? Mark
    {
        get => mark.Alive();
        set
        {
            mark = value;
            ShowMark();
        }
    }

    /// <summary>Toggles of which one at most is on.</summary>
    public ToggleGroup? Group
    {
        get => group.Alive();
        set
        {
            group?.Members.Remove(this);
            group = value;
            group?.Members.Add(this);
            if (isOn) group?.SwitchOff(except: this);
        }
    }

    protected override void Choose()
    {
        if (!isOn || Group is not { MustHaveOne: true }) IsOn = !isOn;
    }

    void ShowMark()
    {
        if (Mark is { } shown) shown.Active = isOn;
    }
}
