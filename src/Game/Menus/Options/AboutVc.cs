/*
 * Builds the about page of the settings: an icon with the name and version, then a list of rows.
 * Build takes the addresses from MakerLinks.Current and sends its rows through AddRow, which pairs
 * an effect with an analytics action. The effect opens an address through the host, the app's
 * privacy settings or the notices screen.
 */
using Corvane.Game.Session;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Shows the game's name and version, and leads to the maker's pages and the licences. A page without an address has no row.</summary>
public sealed class AboutVc(MenuServices menu, ISettingsHost host) : OptionScreen(menu, host), IReportedScreen
{
    public override string ScreenId => "about_screen";

    public static AboutVc Build(SceneObject window, MenuServices menu, ISettingsHost host, LumoAppController app)
    {
        var screen = window.Add(new AboutVc(menu, host));
        var content = screen.AddFrame("settings_about");
        AddHeading(content);

        var rows = content.AddRows();
        var links = MakerLinks.Current;
        screen.AddLink(rows, "about_games", "simpleMenu_more", links.MoreGames);
        screen.AddLink(rows, "about_site", "simpleMenu_site", links.Website);
        screen.AddLink(rows, "about_facebook", "simpleMenu_Facebook", links.Facebook);
        screen.AddLink(rows, "about_terms", "simpleMenu_terms", links.Terms);
        screen.AddLink(rows, "about_policy", "simpleMenu_policy", links.PrivacyPolicy);
        // The address only decides whether the row exists; the click calls the app and does not
        // open the address itself.
        if (links.PrivacySettings != "") screen.AddRow(rows, "about_privacy", "simpleMenu_settings", app.ShowPrivacySettings);
        screen.AddRow(rows, "about_licenses", "about_license", screen.OpenNotices);

        content.AddText("settings_about_copyright_spider", ProjectFontStyle.FootnoteDefault, CommonThemeColor.Label2).Centred().Margins = new(16, 12, 16, 4);
        return screen;
    }

    static void AddHeading(SceneObject content)
    {
        const float iconSize = 112;
        var heading = content.AddChild("Heading");
        heading.Add(new Column { Align = new(0.5f), Spacing = 4, Padding = new(0, 16, 0, 16) });
        var icon = heading.AddChild("Icon");
        icon.Add(new Image("pictures/icon") { KeepAspect = true, TakesClicks = false });
        icon.Add(new SizeHint { PreferredWidth = iconSize, PreferredHeight = iconSize });
        icon.Add(new LocalizedRectTransform());
        heading.AddText("spider_app_name", ProjectFontStyle.Title2Bold).Centred().Margins = new(0, 0, 0, 12);
        heading.AddText(null, ProjectFontStyle.SubheadlineDefault, CommonThemeColor.Label2).Says("about_version", content.Stage.Device.Version).Centred();
    }

    void AddLink(SceneObject rows, string key, string action, string address)
    {
        if (address != "") AddRow(rows, key, action, () => Stage.Host.Open(address));
    }

    /// <summary>
    /// Report does not wait for the effect, which AfterClick holds back for the click sound and
    /// drops if the window is gone by then. The action is therefore sent even when nothing opens.
    /// </summary>
    void AddRow(SceneObject rows, string key, string action, Action effect) => rows.AddRow(key, () =>
    {
        Menu.AfterClick(this, effect);
        Report(action);
    });

    /// <summary>
    /// Sets this screen as the current placement before the next one opens, but hands on Placement,
    /// the screen that the settings were opened from, as the notices screen's own.
    /// </summary>
    void OpenNotices()
    {
        Menu.SetCurrentPlacement(this);
        Manager.Open<NoticesVc, string>(Placement, transition: Menu.SwipeOn());
    }
}
