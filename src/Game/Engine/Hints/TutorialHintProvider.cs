namespace Corvane.Game.Engine;

/// <summary>The hints of a scripted deal: there is always a move, and the script knows which.</summary>
public sealed class TutorialHintProvider : IHintProvider
{
    public HintModel GetHint() => new(HintType.GeneralMoves, []);

    public void OnBeforeUndoMove()
    {
    }
}
