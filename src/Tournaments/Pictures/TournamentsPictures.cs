using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The pictures that several templates show, and the ways to add them.</summary>
static class TournamentsPictures
{
    public const string Medal = "pictures/medals/gold";
    public const string Podium = "pictures/tournaments/podium";

    /// <summary>Adds a picture that takes a height in a column.</summary>
    public static Image AddIllustration(this SceneObject column, string picture, float height = 144)
    {
        var room = column.AddChild("Picture");
        room.Add(new SizeHint { MinHeight = height, PreferredHeight = height });
        room.Add(new LocalizedRectTransform());
        return room.Add(new Image(picture) { KeepAspect = true, TakesClicks = false });
    }

    /// <summary>Adds a picture with a title and a text below it to a column.</summary>
    public static Image AddIllustrated(this SceneObject column, string picture, string titleKey, string textKey)
    {
        var image = column.AddIllustration(picture);
        column.AddTitle(titleKey);
        column.AddNote(textKey);
        return image;
    }

    /// <summary>Fills an object with the tournament's emblem: a golden medal in a soft light that reaches beyond it.</summary>
    public static SceneObject AddEmblem(this SceneObject parent)
    {
        var emblem = parent.AddChild("Emblem");
        var glow = emblem.AddChild("Glow");
        glow.AnchorMin = new(-0.6f, -0.7f);
        glow.AnchorMax = new(1.6f, 1.5f);
        glow.Add(new Image("pictures/tournaments/glow") { Color = Felt.PaleGold.Alpha(0.24f), TakesClicks = false });
        emblem.AddChild("Medal").Fill().Add(new Image(Medal) { KeepAspect = true, TakesClicks = false });
        return emblem;
    }
}
