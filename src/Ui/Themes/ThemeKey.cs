namespace Corvane.Ui;

/// <summary>The name of a colour, picture or switch in a theme. A text or a value of an enumeration converts to it.</summary>
public readonly record struct ThemeKey(string Name)
{
    public static implicit operator ThemeKey(string name) => new(name);

    public static implicit operator ThemeKey(Enum value) => new(value.ToString());

    public override string ToString() => Name;
}
