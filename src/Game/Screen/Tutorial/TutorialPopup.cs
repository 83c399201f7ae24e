/*
 * Builds a dialog with a picture, a title and a note, and animates it in and out. It starts
 * inactive; Show activates it and Hide deactivates it once the closing motion has ended. Both keep
 * their sequence in one field, through which Hide stops an opening that still runs.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A sheet over the dimmed table, with which the tutorial begins or ends.</summary>
public sealed class TutorialPopup : Component
{
    const double ShowSeconds = 0.5, HideSeconds = 0.25;

    /// <summary>Below this height of the window the sheet does without its picture.</summary>
    const float LowestWithPicture = 460;

    Motion? motion;

    public required Group Back { get; init; }

    /// <summary>What buttons are added to.</summary>
    public required SceneObject Sheet { get; init; }

    public required SceneObject Picture { get; init; }

    public static TutorialPopup Build(SceneObject o, string picture, string title, string text)
    {
        o.Active = false;
        var sheet = o.AddDialog();
        var frame = TutorialBubble.AddFrame(sheet, picture).Object.Parent!;
        frame.Add(new SizeHint { PreferredHeight = 156 });
        sheet.AddTitle(title).Margins = new(0, 0, 0, 8);
        sheet.AddNote(text);
        // AddDialog has to come first, as the popup animation read here is expected on the same
        // object.
        return o.Add(new TutorialPopup { Back = o.Get<LumoPopupAnimation>()!.Back, Sheet = sheet, Picture = frame });
    }

    public void Show(bool instant)
    {
        Object.Active = true;
        // Leaves scale and alpha as they stand, with no motion to wait for.
        if (instant) return;
        // The default vector is zero, so the sheet grows from nothing.
        Sheet.Scale = default;
        Back.Alpha = 0;
        motion = new Sequence().Append(Sheet.ScaleTo(1, ShowSeconds).Ease(Ease.OutBack)).Join(Back.FadeTo(1, ShowSeconds));
    }

    public void Hide()
    {
        // Closing then shrinks from whatever scale the opening had reached.
        motion?.Kill();
        motion = new Sequence()
            .Append(Sheet.ScaleTo(0, HideSeconds).Ease(Ease.Linear))
            .Join(Back.FadeTo(0, HideSeconds))
            .OnCompleted(() => Object.Active = false);
    }

    protected override void OnResized() => Picture.Active = Object.Height >= LowestWithPicture;
}
