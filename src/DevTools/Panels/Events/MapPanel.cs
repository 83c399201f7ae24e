/*
 * Shows a map to experiment with, drawn from the pack of a shipped look. Build loads the look,
 * sets up stages of its own and places the map in a masked frame under two rows of controls. The
 * action buttons call the DebugMapsBuilder at once, while the scrolling controls only set its
 * target, which is read when "Go to level" is clicked.
 */
using System.Globalization;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>A long map in the look of a shipped event, below the buttons of its <see cref="DebugMapsBuilder"/>.</summary>
static class MapPanel
{
    public static void Build(SceneObject column, bool isTablet)
    {
        var pack = EventProgramme.Shipped.Looks.First(look => !look.HasPostcards).GetPack("resources")!;
        var look = AssetBundle.Open(pack)?.Load<MapVisualSettings>() ?? throw new InvalidDataException("The shipped map can't be read.");
        // The stages of 10, 15 and 25 levels make 50, so "Complete 49" leaves just the last level
        // current. The second list equals the running totals of the first.
        var settings = new MapBuildSettings([10, 15, 25], [10, 25, 50], look.MapType);

        // The rows are added before the frame to stand above it, but filled only after the builder
        // exists.
        var actions = column.AddToolRow("Actions");
        var scrolling = column.AddToolRow("Scrolling");
        var frame = column.AddChild("Frame");
        frame.Add(new SizeHint { FlexibleHeight = 1 });
        frame.Add(new Mask { Corner = 8 });
        // The game's windows are mirrored in Arabic, and pictures on a map expect that.
        frame.Add(new LocalizedRectTransform());
        var builder = column.Add(new DebugMapsBuilder(MapController.Build(frame.AddChild("Map"), look), settings, isTablet));

        actions.AddToolButton("Build", builder.Build).Object.Stretched();
        actions.AddToolButton("Complete 49", builder.Complete49).Object.Stretched();
        actions.AddToolButton("Go to bridge", builder.GoToBridge).Object.Stretched();
        actions.AddToolButton("Do all", builder.DoAll).Object.Stretched();
        AddScrolling(scrolling, builder, settings.LevelsByStage.Sum());
    }

    static void AddScrolling(SceneObject row, DebugMapsBuilder builder, int levels)
    {
        row.AddLabel("Level");
        var field = row.AddToolField("1", width: 56);
        field.Edited += text =>
        {
            // The field counts from 1 and the builder from 0: 11 is stored as 10, and 99 is
            // clamped to 50 and stored as 49.
            if (int.TryParse(text, CultureInfo.InvariantCulture, out var level)) builder.LevelToGo = Math.Clamp(level, 1, levels) - 1;
            field.Text = $"{builder.LevelToGo + 1}";
        };

        var parts = row.Add(new ToggleGroup());
        foreach (var part in Enum.GetValues<GoToPart>())
        {
            var chip = row.AddChip($"{part}", parts);
            chip.IsOn = part == builder.ViewPart;
            // Only the chip that turns on writes its part, so the chip that turns off can't undo
            // the choice.
            chip.Changed += isOn => builder.ViewPart = isOn ? part : builder.ViewPart;
        }
        row.AddToolButton("Go to level", builder.GoToLevel).Object.Stretched();
    }
}
