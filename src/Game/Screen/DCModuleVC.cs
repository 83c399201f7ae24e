using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>An empty window that stands for the daily challenges in a stack; their own windows have a manager of their own.</summary>
public sealed class DCModuleVC : AbstractWindowViewController, IOpen<string>
{
    public override string ScreenId => "daily_challange";

    /// <summary>Where the player came from.</summary>
    public string Placement { get; private set; } = "";

    public void Open(string data) => Placement = data;
}
