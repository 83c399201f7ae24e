namespace Corvane.Stages;

/// <summary>The running motions of a stage.</summary>
public sealed class Motions
{
    internal Motions(Stage stage) { }
    internal bool AnyActive => false;
    internal void Step(float game, float real) { }
    internal void KillOf(object target) { }
}
