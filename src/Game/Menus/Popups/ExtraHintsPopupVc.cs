/*
 * Shows a dialog about a gift of hints, with a picture, a title and two buttons. Build asks the
 * SaveValidator once whether a next-stage save exists and words the main button by the answer.
 * Both buttons lead to Close, so the popup itself neither grants hints nor starts a game.
 */
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Tells the player of a gift of hints. Both of its buttons only close it.</summary>
public sealed class ExtraHintsPopupVc(MenuServices menu) : AbstractWindowViewController, IOpen<string>, IReportedAlert
{
    const string NewGameKey = "extra_hints_popup_button_newgame", ContinueKey = "extra_hints_popup_button_continue";

    public override string ScreenId => "hint_gift";

    public static ExtraHintsPopupVc Build(SceneObject window, MenuServices menu, SaveValidator saves)
    {
        var popup = window.Add(new ExtraHintsPopupVc(menu));
        var sheet = window.AddDialog();
        var picture = sheet.AddChild("Picture");
        picture.Add(new SizeHint { MinHeight = 104 });
        var disc = picture.AddChild("Disc");
        disc.Size = new(96);
        // The radius is half the size of 96, which turns the panel into a circle.
        disc.Add(new Panel(Color.White, 48) { TakesClicks = false }).Themed(UiElementsThemeColorKey.button_empty_color);
        disc.AddIcon("hint", 52, CommonThemeColor.MainColor);
        sheet.AddTitle("extra_hints_popup_title").Margins = new(0, 12, 0, 0);

        // Changes only the button's label and the name given to its click, "continue" or
        // "new_game".
        var continues = saves.IsNextStageHighscoreSaveExist;
        var buttons = sheet.AddButtons();
        buttons.AddFilledButton(continues ? ContinueKey : NewGameKey, window.Click(popup.Close, continues ? "continue" : "new_game"));
        buttons.AddPlainButton("common_close", window.Click(popup.Close, "close"));
        return popup;
    }

    /// <summary>
    /// Nothing here uses the placement; the method is there for IOpen.
    /// </summary>
    public void Open(string placement) { }

    /// <summary>Makes the popup the placement that the next screen reports.</summary>
    public void SetCurrentPlacement() => menu.SetCurrentPlacement(this);

    void Close() => Manager.Back();
}
