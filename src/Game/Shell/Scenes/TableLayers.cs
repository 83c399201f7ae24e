using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>The table's sorting layers, and its layer masks for hit tests.</summary>
static class TableLayers
{
    /// <summary>Cards that rest in a pile.</summary>
    public const string Cards = "Cards";

    /// <summary>Cards that the player holds, and those that fly.</summary>
    public const string Selection = "Selection";

    /// <summary>Buttons and messages.</summary>
    public const string Interface = "Interface";

    public const uint CardHits = 1 << 1;
    public const uint ColumnHits = 1 << 2;

    /// <summary>The table top, and the pictures on it.</summary>
    public const uint GroundObjects = 1 << 4;

    /// <summary>The layer mask of the objects on the canvas over the table.</summary>
    public const uint InterfaceObjects = ModuleWindows.ObjectLayer;

    /// <summary>Registers the sorting layers with the stage, in drawing order.</summary>
    public static void AddTo(Stage stage) => stage.Screen.SortingLayers.AddRange([Cards, Selection, Interface, ModuleWindows.SortingLayer]);
}
