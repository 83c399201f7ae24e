using System.Globalization;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>What the results say first: a title, the large score, and which deal it was.</summary>
public sealed record ResultsHead(ResultsBlock Block, Image Icon, Caption Title, Caption Label, Caption Number, Caption Description)
{
    const float IconSize = 48, LowIconSize = 28, LabelGap = 12, LowLabelGap = 4;

    public static ResultsHead Build(SceneObject parent)
    {
        var block = ResultsBlock.Build(parent, "Head");
        var icon = block.Object.AddChild("Icon").Add(new Image { Color = Felt.Gold, KeepAspect = true, TakesClicks = false });
        icon.Object.Add(new SizeHint { PreferredHeight = IconSize });
        var title = block.Object.AddFeltText(null, ProjectFontStyle.Title2Bold);
        var label = block.Object.AddFeltText(null, ProjectFontStyle.CalloutDefault, Felt.MutedText);
        label.Margins = new(Top: LabelGap);
        label.Object.Active = false;
        var number = block.Object.AddWonNumber();
        // It never changes, and equally wide figures would leave a gap around a large 1.
        number.TabularFigures = false;
        return new(block, icon, title, label, number, block.Object.AddFeltText(null, ProjectFontStyle.BodyDefault, Felt.MutedText));
    }

    /// <param name="titleKey">The key of the title.</param>
    /// <param name="score">The score as it is written.</param>
    /// <param name="icon">The sign above the title, from "pictures/icons"; null for none.</param>
    /// <param name="isGold">Whether the score is a won one.</param>
    public void Show(string titleKey, string score, string? icon, bool isGold)
    {
        Title.Says(titleKey);
        Number.Text = score;
        Number.Color = isGold ? Felt.Gold : Color.White;
        Icon.Object.Active = icon != null;
        if (icon != null) Icon.Picture = $"pictures/icons/{icon}";
    }

    /// <summary>Takes less height in a low window.</summary>
    public void Arrange(bool isLow)
    {
        Icon.Get<SizeHint>()!.PreferredHeight = isLow ? LowIconSize : IconSize;
        Label.Margins = new(Top: isLow ? LowLabelGap : LabelGap);
    }

    /// <summary>Says above the number what it is.</summary>
    public void ShowLabel(string key) => Label.Says(key).Object.Active = true;

    /// <summary>A deal's number is a name, so its digits are not grouped.</summary>
    public void ShowDealNumber(int levelNumber) => Description.Says("deal_number", levelNumber.ToString(CultureInfo.InvariantCulture));
}
