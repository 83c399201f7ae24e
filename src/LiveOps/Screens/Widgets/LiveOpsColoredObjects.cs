using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Gives graphics the event's custom colours of their keys. A graphic whose key the event lacks keeps its colour.</summary>
public sealed class LiveOpsColoredObjects(LiveOpsBundleData? bundle, params (string Key, Graphic Graphic)[] coloredObjects) : Component
{
    /// <summary>The key of the colour for letters on white buttons.</summary>
    public const string MainColor = "main_color";

    protected override void OnStarted()
    {
        foreach (var (key, graphic) in coloredObjects)
            if (bundle?.CustomColors.FirstOrDefault(custom => custom.Key == key) is { } found)
                graphic.Color = found.Color;
    }
}
