/*
 * Builds the main screen's objects and offers the few switches that change several of them
 * together. Build fills the places that MainScreenLayout arranges and keeps the controls in
 * required properties. What the buttons do and when each part is shown is decided by
 * MainScreenViewController, which calls the Show methods with plain values.
 */
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The controls of the main screen.</summary>
public sealed class MainScreenView : Component
{
    public required Button Awards { get; init; }

    public required Button Settings { get; init; }

    public required BannersScroll Banners { get; init; }

    public required Caption BestScore { get; init; }

    public required Caption Suits { get; init; }

    public required Button Continue { get; init; }

    public required MainScreenBigButton NewGame { get; init; }

    public required TabBarController Tabs { get; init; }

    public required SceneObject TouchBlocker { get; init; }

    /// <summary>Whether room is kept for the row of banners.</summary>
    public bool HasBanners
    {
        get => Banners.Object.Active;
        set => Banners.Object.Active = value;
    }

    public static MainScreenView Build(SceneObject window)
    {
        window.Fill().Add(new Panel()).Themed(CommonThemeColor.Background);
        var frame = window.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        frame.Add(new Column { StretchesWidth = true });
        var page = frame.AddChild("Page");
        page.Add(new SizeHint { FlexibleHeight = 1 });
        var layout = MainScreenLayout.Build(page);

        var title = layout.Title.AddText("spider_title", ProjectFontStyle.ExtraTitleBold);
        title.Get<LocalizedRichTextFont>()!.Destroy();
        title.Size = 52;
        title.LeastSize = 28;
        title.Weight = 700;
        title.Wraps = false;
        var record = layout.Title.AddChild("Record");
        record.Add(new Row { Spacing = 6, Padding = new(2, 0, 2, 0) });
        var best = AddMuted(record);
        AddMuted(record).Text = "·";

        // Initialisers run in the order written, and that order places the children: the suits
        // come after the score and the dot, and Continue comes before the new-game button. The
        // touch blocker is added to the window after the frame that holds all other controls.
        return window.Add(new MainScreenView
        {
            Banners = layout.Banners,
            BestScore = best,
            Suits = AddMuted(record),
            Continue = layout.Buttons.AddFilledButton("common_continue"),
            NewGame = MainScreenBigButton.Build(layout.Buttons),
            Awards = page.AddCornerButton("cup", Edge.Left),
            Settings = page.AddCornerButton("settings", Edge.Right),
            Tabs = MainScreenFeatures.AddTabBar(page),
            TouchBlocker = AddTouchBlocker(window),
        });
    }

    public void ShowContinue(bool isShown)
    {
        // One filled button is left in either case: Continue with a soft new-game button beside
        // it, or the new-game button alone.
        Continue.Object.Active = isShown;
        NewGame.ApplyColorSettings(isSingle: !isShown);
    }

    /// <summary>Shows the record with its number of suits; a score of 0 hides the line.</summary>
    public void ShowBestScore(int score, SuitsMode suits, bool isLabelled)
    {
        // The parent is the record row, so the dot and the suits vanish together with the score.
        // The texts are still set while the row is hidden.
        BestScore.Object.Parent!.Active = score > 0;
        BestScore.Says(isLabelled ? "common_best" : "common_number", score);
        // The enum's number is part of the text key, so a mode with the value 2 reads
        // settings_suitsmode_suits2. A new mode needs a text under its own number.
        Suits.Says($"settings_suitsmode_suits{(int)suits}");
    }

    /// <summary>Shows or hides the tab bar with the line above it.</summary>
    public void ShowTabs(bool isShown)
    {
        Tabs.Object.Active = isShown;
        // The line is looked up by name beside the tab bar, so renaming it where the bar is built
        // would make this throw.
        Tabs.Object.Parent!.Find("Line")!.Active = isShown;
    }

    static Caption AddMuted(SceneObject record)
    {
        var caption = record.AddText(null, ProjectFontStyle.CalloutDefault, CommonThemeColor.Label2);
        caption.Wraps = false;
        caption.LeastSize = 11;
        return caption;
    }

    static SceneObject AddTouchBlocker(SceneObject window)
    {
        var blocker = window.AddChild("Touch blocker").Fill();
        blocker.Add(new EmptyGraphic());
        // Starts switched off, as it would otherwise block the screen from the beginning.
        blocker.Active = false;
        return blocker;
    }
}
