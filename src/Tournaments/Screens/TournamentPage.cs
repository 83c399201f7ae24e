using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsThemeColorsKey;

namespace Corvane.Tournaments;

/// <summary>
/// The frame of both tournament screens: emblem, title and play button beside a white sheet in a wide window,
/// and above and below it in a tall one.
/// </summary>
public sealed class TournamentPage : Component
{
    const float Margin = 16;
    const float HeadingHeight = 72;
    const float PlayHeight = 52;

    /// <summary>A page whose shorter side is at least this long has room to show its sheet larger.</summary>
    const float LeastRoomy = 500;

    const float RoomyScale = 1.15f;

    /// <summary>The room for a sheet that fits its content.</summary>
    const float FittedSheetHeight = 320;

    public required Button Back { get; init; }
    public required Button Help { get; init; }
    public required Button Play { get; init; }
    public required SceneObject Emblem { get; init; }

    /// <summary>A column with the title, to which a screen may add a line.</summary>
    public required SceneObject Heading { get; init; }

    /// <summary>A column for the screen's content. It takes all the room there is, unless it has a <see cref="Fit"/>.</summary>
    public required SceneObject Sheet { get; init; }

    bool IsRoomy => Math.Min(Object.Width, Object.Height) >= LeastRoomy;

    public static TournamentPage Build(SceneObject window)
    {
        window.Fill().Add(new Panel());
        window.Add(new ThemedGradient(tn_header_color, tn_window_bg));
        var frame = window.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());

        var emblem = frame.AddEmblem();
        var heading = frame.AddChild("Heading");
        heading.Add(new Column { StretchesWidth = true, Spacing = 4 });
        var title = heading.AddFeltText("tournaments_title", ProjectFontStyle.LargeTitleBold);
        title.Wraps = false;
        title.LeastSize = 20;

        var sheet = frame.AddChild("Sheet");
        sheet.Add(new Panel(Color.White, 20)).Themed(tn_popup_bg);
        sheet.Add(new Column { StretchesWidth = true });

        return frame.Add(new TournamentPage
        {
            Emblem = emblem,
            Heading = heading,
            Sheet = sheet,
            Play = AddPlayButton(frame),
            Back = frame.AddCornerButton("back", Edge.Left),
            Help = frame.AddCornerButton("info", Edge.Right),
        });
    }

    protected override void OnResized()
    {
        if (Stage.Screen.IsWide) ArrangeWide(Object.Size);
        else ArrangeTall(Object.Size);
    }

    static Button AddPlayButton(SceneObject frame)
    {
        var play = frame.AddChild("common_play");
        var ground = play.Add(new Panel(Color.White, PlayHeight / 2)).Themed(tn_popup_bg);
        play.Add(new ThemedColorCommon(tn_btn_ok_shadow) { Paint = color => ground.Shadow = new(16, 4, color) });
        play.AddText("common_play", ProjectFontStyle.HeadlineBold, tn_main).Centred().Object.Fill();
        return play.Add(new Button());
    }

    /// <summary>Places a part by its middle's distance from the left edge, and its top's from the upper one.</summary>
    static void Place(SceneObject part, float middle, float top, float width, float height)
    {
        part.Anchor = new(0, 1);
        part.Size = new(width, height);
        part.Position = new(middle, -top - height / 2);
    }

    void PlaceSheet(float middle, float top, float width, float height)
    {
        Place(Sheet, middle, top, width, height);
        Sheet.Scale = new(IsRoomy ? RoomyScale : 1);
        Sheet.Size /= Sheet.Scale;
    }

    void ArrangeWide(Vector2 size)
    {
        var side = Math.Max(Buttons.CornerReach + Margin, (size.X - 1040) / 2);
        var sheetWidth = Math.Min(520, (size.X - 2 * side) * 0.6f);
        var edge = IsRoomy ? size.Y * 0.07f : Margin;
        PlaceSheet(size.X - side - sheetWidth / 2, edge, sheetWidth, size.Y - 2 * edge);

        var room = size.X - side - sheetWidth;
        var middle = (room + side / 2) / 2;
        var width = Math.Min(300, room - side / 2 - 3 * Margin);
        var emblem = size.Y * (IsRoomy ? 0.3f : 0.34f);
        var gap = IsRoomy ? 24 : 12;
        var top = (size.Y - emblem - HeadingHeight - PlayHeight - 2 * gap) / 2;
        Place(Emblem, middle, top, emblem, emblem);
        Place(Heading, middle, top + emblem + gap, width, HeadingHeight);
        Place(Play.Object, middle, top + emblem + HeadingHeight + 2 * gap, width, PlayHeight);
    }

    void ArrangeTall(Vector2 size)
    {
        var middle = size.X / 2;
        var width = Math.Min(560, size.X - 2 * Margin);
        var gap = size.Y * 0.025f;
        var room = size.Y - HeadingHeight - Margin - PlayHeight - 3.25f * gap;
        var sheet = room - size.Y * 0.15f;
        // What a short sheet leaves goes to the emblem, and then above and below.
        if (Sheet.Get<Fit>() != null) sheet = Math.Min(sheet, FittedSheetHeight * (IsRoomy ? RoomyScale : 1));
        var emblem = Math.Min(room - sheet, size.Y * 0.22f);
        var top = gap + (room - sheet - emblem) / 2;
        var sheetTop = top + emblem + HeadingHeight + Margin;
        Place(Emblem, middle, top, emblem, emblem);
        Place(Heading, middle, top + emblem, width, HeadingHeight);
        PlaceSheet(middle, sheetTop, width, sheet);
        Place(Play.Object, middle, sheetTop + sheet + gap, Math.Min(width, 360), PlayHeight);
    }
}
