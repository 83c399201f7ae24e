/*
 * Builds a sheet with one tab for each kind of style and turns clicks into trial settings on the
 * shared style provider. Build makes the tabs, Open begins the preview and notes the starting
 * choices, and each click writes to the provider at once and refreshes marks and previews. Done
 * keeps the choices, Cancel drops them, and both then leave through the window manager. Segment
 * numbers and noted choices are positions in the tab list, so its order must not change.
 */
using System.Globalization;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Lets the player choose faces, backs and table. The table beside it shows each choice at once; only "Done" stores it.</summary>
public sealed class CustomizationScreenVc(MenuServices menu, ISettingsHost host, StyleProvider styles, ScreenOpenedCountProvider openings)
    : AbstractWindowViewController, IOpen<string>, IReportedScreen
{
    const float SwipeSeconds = 0.4f;

    readonly List<Tab> tabs = [];
    /// <summary>
    /// Each tab's style number when the screen was opened, used only to tell which choices changed;
    /// dropping a choice goes through EndPreview instead.
    /// </summary>
    int[] before = [];
    CustomizationType currentType = CustomizationType.Backgrounds;

    public override string ScreenId => "customization_screen";

    /// <summary>The tab that is open; it is still open when the player comes back.</summary>
    public CustomizationScreenView CurrentView => CurrentTab.View;

    public required SegmentedControls Segments { get; init; }

    public required StylePreviews Previews { get; init; }

    Tab CurrentTab => tabs.Find(tab => tab.Type == currentType)!;

    /// <summary>Slides the screen in over the table.</summary>
    public static CustomizationScreenVc OpenOver(IWindowsManager windows, string placement) =>
        windows.Open<CustomizationScreenVc, string>(placement, isPopup: true, new WindowSwipeTransitionForward(SwipeAnimationType.Down, SwipeSeconds));

    public static CustomizationScreenVc Build(
        SceneObject window, MenuServices menu, ISettingsHost host, StyleProvider styles, ScreenOpenedCountProvider openings)
    {
        // It swallows the clicks on the table.
        window.Fill().Add(new EmptyGraphic());
        var frame = window.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        var sheet = frame.AddChild("Sheet");
        sheet.Add(new Panel(Color.White, 20) { Shadow = new(40, 8, Color.Black.Alpha(0.35f)) }).Themed(UiElementsThemeColorKey.popup_background);
        sheet.Add(new Column { StretchesWidth = true });
        frame.Add(new BesideTable { Sheet = sheet });
        var top = sheet.AddChild("Top");
        top.Add(new Column { StretchesWidth = true, Padding = new(16, 0, 16, 0) });
        var screen = window.Add(new CustomizationScreenVc(menu, host, styles, openings)
        {
            Segments = top.AddSegments(),
            Previews = new(window.Stage.Host.AssetsFolder, styles),
        });
        top.AddTitleBar("customization_title", cancel: screen.Cancel, done: window.Click(screen.Keep));
        // The screen requires the segments, and the title bar needs the screen's own handlers, so
        // the segments are made first and moved once the bar exists.
        screen.Segments.Object.MoveToFront();
        screen.AddTabs(sheet);
        return screen;
    }

    public void Open(string data)
    {
        // Choices write straight to the provider, so the preview must be running before the first
        // click for Cancel to drop them.
        styles.BeginPreview();
        before = [.. tabs.Select(tab => tab.Read())];
        ReportTab();
    }

    /// <summary>Changes to one of the tabs.</summary>
    public void ShowTab(CustomizationType type, bool animated = false)
    {
        currentType = type;
        foreach (var tab in tabs)
            tab.View.Object.Active = tab == CurrentTab;
        Segments.SelectControl(tabs.IndexOf(CurrentTab), animated);
        CurrentView.ShowChosen();
    }

    protected override void OnSubscribe() => Manager.OnEscape = Cancel;

    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        Segments.Init(new([.. tabs.Select(tab => (menu.Texts.GetText(tab.TextKey), 0))], ChooseTab));
        ShowTab(currentType);
    }

    protected override void AfterShow()
    {
        menu.Clock.SetPauseState(true);
        // Marking comes first, because ShowChosen scrolls to the style that was last marked and
        // does nothing while there is none.
        ShowStyles();
        CurrentView.ShowChosen();
    }

    protected override void OnResized() => Previews.Update();

    protected override void AfterHide()
    {
        // Covers a window that is hidden without Done or Cancel. It also follows both of them, so
        // a second EndPreview must leave choices that were kept as they are.
        styles.EndPreview(keep: false);
        host.SetPlacement(ScreenId);
        menu.Clock.SetPauseState(false);
    }

    void AddTabs(SceneObject sheet)
    {
        const float cardWidth = 92, tableWidth = 170, cardRatio = 1.4f, tableRatio = 2 / 3f;
        var isTablet = menu.Device.IsTablet();
        Add<CardStyle>(CustomizationType.CardFaces, "cardface_tab", "customization_faces", tableWidth, tableRatio,
            () => styles.CardStyle, style => styles.CardStyle = style, Previews.AddFaces);
        // A ratio below 1 makes the view mask its previews as pieces of the table, so backs count
        // as cards only on a tablet, where a button 92 wide is 129 high. Phones have fixed
        // columns, whatever the best width.
        Add<CardBackStyle>(CustomizationType.CardBacks, "cardback_tab", "customization_backs", cardWidth, isTablet ? cardRatio : tableRatio,
            () => styles.CardBackStyle, style => styles.CardBackStyle = style, isTablet ? StylePreviews.AddBack : Previews.AddBacks);
        Add<BackgroundStyle>(CustomizationType.Backgrounds, "background_tab", "customization_backgrounds", tableWidth, tableRatio,
            () => styles.BackgroundStyle, style => styles.BackgroundStyle = style, Previews.AddTable);

        void Add<T>(CustomizationType type, string id, string textKey, float width, float ratio, Func<T> read, Action<T> write, Action<SceneObject, T> preview)
            where T : struct, Enum
        {
            var all = Enum.GetValues<T>();
            var panel = sheet.AddChild(id);
            panel.Active = false;
            // With no height of its own, the list takes what the top of the sheet leaves over, and
            // a long list scrolls instead of stretching the sheet.
            panel.Add(new SizeHint { MinHeight = 0, PreferredHeight = 0, FlexibleHeight = 1 });
            // Must be added before the view, which looks it up on the same object to place its
            // buttons.
            panel.Add(new ScrollView());
            var view = panel.Add(new CustomizationScreenView
            {
                BestWidth = width,
                Ratio = ratio,
                IsPhone = !isTablet,
                HasCaptions = type == CustomizationType.Backgrounds,
            });
            // Styles travel as positions in the enum's list of values, which is also the order of
            // the buttons added below, not as the enum's own numbers. A style missing from the
            // list reads as -1 and marks no button.
            var tab = new Tab(type, id, textKey, view, () => Array.IndexOf(all, read()), index => write(all[index]), index => $"{all[index]}");
            foreach (var (index, style) in all.Index())
            {
                var captionKey = style is BackgroundStyle background ? styles.Backgrounds.Get(background).LocalizationKey : null;
                view.Add($"{style}", captionKey, o => preview(o, style)).Clicked += Object.Click(() => Choose(tab, index));
            }
            tabs.Add(tab);
        }
    }

    void ChooseTab(int index)
    {
        menu.Audio.PlaySound(SoundType.ButtonClick);
        ShowTab(tabs[index].Type, animated: true);
        ReportTab();
    }

    void ReportTab()
    {
        openings.IncreaseOpeningsNumberForScreen(CurrentTab.Id);
        menu.Events.SendScreenDisplay(CurrentTab.Id, ScreenId);
        menu.Events.SendScreenAction(ScreenId, CurrentTab.Id);
    }

    void Choose(Tab tab, int index)
    {
        // The report counts from 1: the button at index 0 is sent as "1".
        menu.Events.SendScreenAction(tab.Id, (index + 1).ToString(CultureInfo.InvariantCulture));
        tab.Write(index);
        ShowStyles();
    }

    void ShowStyles()
    {
        foreach (var tab in tabs)
            tab.View.Mark(tab.Read());
        Previews.Update();
    }

    void Keep()
    {
        menu.Events.SendScreenAction(ScreenId, "done");
        // Compares with the choices at opening, so trying several styles and returning to the
        // first reports nothing. After a change from index 0 to 2, only the name at 2 is sent.
        foreach (var (tab, index) in tabs.Zip(before))
            if (tab.Read() != index) menu.Events.SendScreenActionCustomization(ScreenId, tab.Id, tab.GetName(tab.Read()));
        styles.EndPreview(keep: true);
        Leave();
    }

    void Cancel()
    {
        styles.EndPreview(keep: false);
        Leave();
    }

    void Leave()
    {
        menu.SetCurrentPlacement(this);
        menu.StatusBar.SetStyle(StatusBarStyle.Light);
        Manager.Back(new WindowSwipeTransitionBack(SwipeAnimationType.DownUp, SwipeSeconds));
    }

    /// <summary>One kind of style: how it is shown, and how the player's choice is read and written, by its number in the list.</summary>
    sealed record Tab(
        CustomizationType Type, string Id, string TextKey, CustomizationScreenView View, Func<int> Read, Action<int> Write, Func<int, string> GetName);

    /// <summary>Leaves a part of the table in view: the sheet stands at the end of a wide window, and at the bottom of a tall one.</summary>
    sealed class BesideTable : Component
    {
        const float Margin = 12, WideShare = 0.44f, TallShare = 0.62f, LeastWidth = 384, MostWidth = 456, LeastHeight = 440;

        public required SceneObject Sheet { get; init; }

        /// <summary>
        /// A window 1000 wide and 700 high gives 440, so the sheet starts at 560 and, less the end
        /// margin, is 428 wide; at 800 wide, 352 is raised to 384. A square window counts as tall.
        /// One of 400 by 800 gives 496, which leaves 304 free above the sheet.
        /// </summary>
        protected override void OnResized()
        {
            var (width, height) = (Object.Width, Object.Height);
            if (width > height)
                Sheet.Fill(Math.Max(Margin, width - Math.Clamp(width * WideShare, LeastWidth, MostWidth)), Margin, Margin, Margin);
            else
                Sheet.Fill(Margin, Margin, Margin, Math.Max(Margin, height - Math.Max(height * TallShare, LeastHeight)));
        }
    }
}
