using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>What the widget's rows are made of.</summary>
static class WidgetPieces
{
    /// <summary>Makes an object a row and returns the name at its start; what is added next stands at its end.</summary>
    public static Caption AddNamedLine(this SceneObject row)
    {
        row.Add(new Row { Align = new(0, 0.5f), Spacing = 10 });
        row.Add(new SizeHint { MinHeight = 32 });
        return row.AddFeltText(null, ProjectFontStyle.SubheadlineDefault, Felt.MutedText).Leading();
    }

    /// <summary>Has a caption stand at the start of its row, and take the room that is left.</summary>
    public static Caption Leading(this Caption caption)
    {
        caption.Align = new(0, 0.5f);
        caption.Object.Add(new SizeHint { PreferredWidth = 0, FlexibleWidth = 1 });
        return caption;
    }

    public static SceneObject AddOfflineSign(this SceneObject row) => row.AddIcon("offline", 20, TournamentsThemeColorsKey.tn_callout).Object;
}
