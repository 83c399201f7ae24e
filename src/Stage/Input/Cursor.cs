namespace Corvane.Stages;

/// <summary>The shapes of the mouse cursor.</summary>
public enum Cursor
{
    Arrow,
    Hand,
    Text,
}
