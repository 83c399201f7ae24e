namespace Corvane.Stages;

/// <summary>Keeps at most one of its toggles on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether the player can't switch the last one off.</summary>
    public bool MustHaveOne { get; set; } = true;

    /// <summary>The toggle that is on, or null.</summary>
    public Toggle? Chosen => Members.Find(t => t is { IsOn: true, IsGone: false });

    internal List<Toggle> Members { get; } = [];

    /// <summary>Switches all toggles off, or all but one.</summary>
    public void SwitchOff(Toggle? except = null)
    {
        Members.RemoveAll(t => t.IsGone);
        foreach (var toggle in Members.ToArray())
            if (toggle != except)
                toggle.IsOn = false;
    }
}
