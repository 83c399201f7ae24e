using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>The layers of the table: in which order it is drawn, and what a press can find.</summary>
static class TableLayers
{
    /// <summary>Cards that lie.</summary>
    public const string Cards = "Cards";

    /// <summary>Cards that the player holds, and those that fly.</summary>
    public const string Selection = "Selection";

    /// <summary>Buttons and messages.</summary>
    public const string Interface = "Interface";

    public const uint CardHits = 1 << 1;
    public const uint ColumnHits = 1 << 2;

    /// <summary>What stands on the canvas over the table.</summary>
    public const uint InterfaceObjects = ModuleWindows.ObjectLayer;

    /// <summary>Tells the stage the order of the layers, in front of the ground.</summary>
    public static void AddTo(Stage stage) => stage.Screen.SortingLayers.AddRange([Cards, Selection, Interface, ModuleWindows.SortingLayer]);
}
