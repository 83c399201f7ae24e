namespace Corvane.Stages;

/// <summary>A place in the drawing order: a named layer of the screen, and a number within it.</summary>
public readonly record struct Sorting(string Layer, int Order = 0);
