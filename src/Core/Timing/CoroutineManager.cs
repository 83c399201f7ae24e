using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Runs routines that belong to no object and so outlive every scene.</summary>
public static class CoroutineManager
{
    public static Routine StartCor(IEnumerator<Wait> cor) => Stage.Current.Routines.Run(cor);

    public static void StopCor(Routine? cor) => cor?.Stop();
}
