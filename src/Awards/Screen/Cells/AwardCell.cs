/*
 * Builds and fills one award cell, and works out the height a cell will need before it exists.
 * Build stacks the parts in a column, and SetData switches the optional ones on or off for each
 * look. HeightOf adds up the same parts under the same conditions, so a change to a part's size or
 * visibility has to be made in both places. AddTitle also makes the tab's hidden ruler, and Write
 * sets both captions, so a title is measured as it will be shown.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>One award in the cabinet: its picture and title, and below them a bar, a date or a mark. It takes no clicks.</summary>
public sealed class AwardCell(bool showProgressOnZero) : Component
{
    /// <summary>
    /// HeightOf sums these. With a title 20 high, a bar and a note, a cell needs 16 + 104 + 6 + 20
    /// + 12 + 22 = 180.
    /// </summary>
    const float PictureSize = 104, ClaimHeight = 24, NoteHeight = 16, Spacing = 6, SideMargin = 4, EndMargin = 8;

    public required AwardPicture Picture { get; init; }

    public required Caption Title { get; init; }

    public required ProgressBar Bar { get; init; }

    public required Caption Note { get; init; }

    public required SceneObject Claim { get; init; }

    public required SceneObject Gift { get; init; }

    public static AwardCell Build(SceneObject cell, AwardsManager awards)
    {
        // The column follows the order in which children are added: picture, title, bar, note, and
        // last the claim mark, which is added while the initializer below runs.
        cell.Add(new Column { Align = new(0.5f, 1), Spacing = Spacing, Padding = new(SideMargin, EndMargin, SideMargin, EndMargin) });
        var picture = AwardPicture.Build(cell.AddChild("Picture"), PictureSize, awards);
        var title = AddTitle(cell);
        var bar = ProgressBar.Build(cell.AddChild("Bar"));
        var note = cell.AddText(null, ProjectFontStyle.Caption1Default, AwardsThemeColorsKey.tint_lumo_gray).Centred();
        note.Wraps = false;
        note.Object.Add(new SizeHint { MinHeight = NoteHeight, PreferredHeight = NoteHeight });
        return cell.Add(new AwardCell(awards.Settings.ShowProgressOnZero)
        {
            Picture = picture,
            Title = title,
            Bar = bar,
            Note = note,
            Claim = AddClaimMark(cell),
            Gift = AddGiftMark(picture.Object),
        });
    }

    /// <summary>Shows an award in place of the one before.</summary>
    public void SetData(AwardLook look)
    {
        Object.Active = true;
        // Show first gives back the picture of the previous look, so a cell can be refilled
        // without a call to Deactivate.
        Picture.Show(look);
        Write(Title, look.Title);
        // If the theme has no such colour, the title keeps the one it had.
        if (ThemeManager.GetColorStatic(look.IsLocked ? AwardsThemeColorsKey.tint_lumo_gray : CommonThemeColor.Label, out var color)) Title.Color = color;
        Bar.Object.Active = look.Progress != null;
        Bar.SetProgress(look.Progress ?? 0, showProgressOnZero);
        Note.Object.Active = look.Note != null;
        Note.Text = look.Note ?? "";
        Claim.Active = look.IsClaimable;
        Gift.Active = look.HasGift;
    }

    /// <summary>Hides the cell and gives its picture back.</summary>
    public void Deactivate()
    {
        // The object and its children stay, and the next SetData shows them again.
        Picture.Clear();
        Object.Active = false;
    }

    internal static Caption AddTitle(SceneObject parent) =>
        parent.AddChild("Title").Add(new Caption { LeastSize = 10, TakesClicks = false }).In(ProjectFontStyle.SubheadlineBold).Centred();

    /// <summary>Returns the height of a title in a cell of some width.</summary>
    internal static float MeasureTitle(string title, float cellWidth, Caption ruler)
    {
        Write(ruler, title);
        // The side margins come off first: a cell 122 wide leaves 114 for the text. Rounding up
        // keeps the last line from being cut.
        return MathF.Ceiling(ruler.HeightIn(cellWidth - 2 * SideMargin));
    }

    /// <summary>Returns the height that a cell needs for an award.</summary>
    internal static float HeightOf(AwardLook look, float titleHeight) =>
        2 * EndMargin + PictureSize + Spacing + titleHeight
        + (look.Progress == null ? 0 : Spacing + ProgressBar.Height)
        + (look.Note == null ? 0 : Spacing + NoteHeight)
        + (look.IsClaimable ? Spacing + ClaimHeight : 0);

    /// <summary>A single long word shrinks instead of breaking.</summary>
    static void Write(Caption title, string text)
    {
        title.Text = text;
        title.Wraps = text.Contains(' ');
    }

    static SceneObject AddClaimMark(SceneObject cell)
    {
        var mark = cell.AddChild("Claim");
        mark.Add(new Panel(Color.White, ClaimHeight / 2) { TakesClicks = false }).Themed(UiElementsThemeColorKey.button_empty_color);
        mark.Add(new SizeHint { MinHeight = ClaimHeight, PreferredHeight = ClaimHeight });
        mark.Add(new Row { Align = new(0.5f), Padding = new(12, 0, 12, 0) });
        mark.AddText("awards_claim", ProjectFontStyle.Caption1Bold, CommonThemeColor.MainColor).Wraps = false;
        return mark;
    }

    /// <summary>
    /// The mark hangs on the picture and not in the cell's column, so HeightOf leaves it out.
    /// </summary>
    static SceneObject AddGiftMark(SceneObject picture)
    {
        const float size = 28;
        var mark = picture.AddChild("Gift");
        mark.Anchor = new(0.88f);
        mark.Size = new(size);
        mark.Add(new Panel(Color.White, size / 2) { TakesClicks = false }).Themed(CommonThemeColor.LumoRed);
        mark.AddIcon("gift", 18, AwardsThemeColorsKey.tint_lumo_white);
        return mark;
    }
}
