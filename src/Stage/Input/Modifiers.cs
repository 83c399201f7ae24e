namespace Corvane.Stages;

/// <summary>Keys that change the meaning of another one; <see cref="Command"/> is Control, on a Mac the command key.</summary>
[Flags]
public enum Modifiers
{
    None = 0,
    Shift = 1,
    Command = 2,
    Alt = 4,
}
