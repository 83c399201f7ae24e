/*
 * Builds a default panel and a joker panel, and picks one of them each time the popup is shown.
 * Build fixes the deal's name and the button texts by game mode. ShowLogic pauses the clock,
 * counts the showing and asks CanSpawnJoker which panel to activate; HideLogic lets the clock run
 * again. A restart or a new game goes through Finish and then to DealFlow, while the joker leads
 * back to the same deal.
 */
using Corvane.DailyChallenges;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Tells that a deal outside a run has no moves left. It offers a restart or, while the deal may still get one, a joker.</summary>
public sealed class NoMovesVc(MenuServices menu, CorvaneGame game, DealFlow flow, JokerProvider jokers, GameSaveScheduler saves)
    : AbstractWindowViewController, IOpen<string>, IReportedAlert, ITimedWindow
{
    const string NewGameButtonDefaultKey = "game_newgame", NewGameButtonLiveOpsKey = "no_moves_popup_event_level";
    const string NewGameButtonDailyKey = "main_screen_tab_challenges";
    const double TooltipSeconds = 4;

    public override string ScreenId => "no_more_moves";

    public required Caption Progress { get; init; }

    public required SceneObject DefaultPanel { get; init; }

    public required SceneObject JokerPanel { get; init; }

    public static NoMovesVc Build(
        SceneObject window, MenuServices menu, CorvaneGame game, DealFlow flow, JokerProvider jokers, GameSaveScheduler saves,
        DailyGameProvider daily, AdsManagerCorvane ads)
    {
        var sheet = window.AddDialog();
        WriteDealName(sheet.AddText(null, ProjectFontStyle.SubheadlineBold, CommonThemeColor.MainColor).Centred(), menu.Texts, game, daily.LastSelectedDate);
        sheet.AddTitle("no_moves_popup_title");
        // The caption and panels are required members, so they are made before the popup. The
        // buttons follow because their clicks call into it.
        var popup = window.Add(new NoMovesVc(menu, game, flow, jokers, saves)
        {
            Progress = sheet.AddNote(),
            DefaultPanel = sheet.AddButtons(),
            JokerPanel = sheet.AddChild("Joker"),
        });

        // The next daily or event deal is chosen in the menu, so there the button names the place.
        var newGameKey = game.GameMode switch
        {
            GameMode.DailyChallenge => NewGameButtonDailyKey,
            GameMode.LiveOps => NewGameButtonLiveOpsKey,
            _ => NewGameButtonDefaultKey,
        };
        popup.DefaultPanel.AddFilledButton("no_moves_popup_restart", window.Click(popup.Restart, "restart_this_game"));
        popup.DefaultPanel.AddSoftButton(newGameKey, window.Click(() => popup.StartNewGame("nomoremoves_new"), "start_new_game"));

        popup.JokerPanel.Add(new Column { StretchesWidth = true, Spacing = 10 });
        // Added before the buttons to keep its place above them in the column, though it is filled
        // last.
        var picture = popup.JokerPanel.AddChild("Picture");
        var buttons = popup.JokerPanel.AddButtons();
        // PlayWithJoker only creates the joker and reports it; closing the popup is left to the
        // second action.
        PlayWithJokerButton.Build(buttons, "no_moves_popup_joker", ads, popup.PlayWithJoker, window.Click(() => popup.Manager.Back(), "play_with_joker"));
        buttons.AddSoftButton(newGameKey, window.Click(popup.DeclineJoker, "start_new_game"));
        AddJokerPicture(picture);
        return popup;
    }

    public void Open(string placement) { }

    /// <summary>
    /// Asks for the save at once, so the stuck deal is stored when the popup takes over.
    /// </summary>
    protected override void OnSubscribe() => saves.RequestGameSave(instant: true);

    /// <summary>
    /// Settles the text and the panel before the base method shows the window, so the player sees
    /// only the final state.
    /// </summary>
    protected override void ShowLogic(Action? onComplete)
    {
        menu.Clock.SetPauseState(true);
        game.Stats.NoMoreMovesShowCount++;
        var homes = game.ColumnProvider.GetColumns(ColumnType.Foundation);
        // Counts the foundations that hold a card against all of them: with 3 of 8 begun, the text
        // gets 3 and 8.
        Progress.Says("no_moves_popup_text", homes.Count(home => home.CardsCount > 0), homes.Count);
        JokerPanel.Active = JokerProvider.CanSpawnJoker(game);
        DefaultPanel.Active = !JokerPanel.Active;
        // While a joker is on offer the deal may still go on, so the loss is not reported here but
        // in DeclineJoker.
        if (DefaultPanel.Active) flow.ReportLoss();
        JokerPanel.GetBelow<Tooltip>(withInactive: true)?.Hide(instant: true);
        base.ShowLogic(onComplete);
    }

    /// <summary>
    /// Undoes the pause set in ShowLogic; the two must stay paired, or the clock would remain
    /// stopped after the popup.
    /// </summary>
    protected override void HideLogic(Action? onComplete)
    {
        menu.Clock.SetPauseState(false);
        base.HideLogic(onComplete);
    }

    /// <summary>
    /// An event deal has the same text here as on its new-game button. A mode that is not listed
    /// gets an empty name, and the caption is then hidden so that it leaves no blank line.
    /// </summary>
    static void WriteDealName(Caption name, ITexts texts, CorvaneGame game, DateTime day)
    {
        name.Text = game.GameMode switch
        {
            GameMode.LiveOps => texts.GetText(NewGameButtonLiveOpsKey),
            GameMode.DailyChallenge => texts.GetText("no_moves_popup_daily_deal") + " · " + texts.GetDayText(day),
            GameMode.Random => texts.GetText("deal_number", game.LevelNumber),
            _ => "",
        };
        name.Object.Active = name.Text != "";
    }

    /// <summary>Adds the joker card with a button that explains it.</summary>
    static void AddJokerPicture(SceneObject picture)
    {
        picture.Add(new SizeHint { MinHeight = 136 });
        var card = picture.AddChild("Card");
        card.Size = new(80, 112);
        card.Y = 8;
        card.Angle = -6;
        card.Add(new Panel(Color.White, 7) { TakesClicks = false, Shadow = new(12, 3, Color.Black.Alpha(0.25f)) });
        var face = card.AddChild("Face").Fill();
        face.Add(new Image("pictures/table/joker") { TakesClicks = false });
        face.Add(new LocalizedRectTransform());

        var info = picture.AddRoundButton("info");
        var tooltip = Tooltip.Build(picture, "no_moves_popup_joker_text");
        tooltip.ShowTime = TooltipSeconds;
        // Button and tooltip share one position, so the explanation belongs visibly to the button;
        // moving one means moving both.
        info.Object.Position = tooltip.Object.Position = new(96, 52);
        info.Does(picture.Click(() => tooltip.Show(instant: false)));
    }

    void Restart()
    {
        Finish();
        flow.Restart("nomoremoves_restart");
    }

    /// <summary>
    /// Does not report the loss itself. The default panel had it reported when shown, and
    /// DeclineJoker reports it just before calling this.
    /// </summary>
    void StartNewGame(string placement)
    {
        Finish();
        flow.StartNewGame(placement);
    }

    /// <summary>
    /// Sends the loss that ShowLogic held back, before the flow leaves the deal.
    /// </summary>
    void DeclineJoker()
    {
        flow.ReportLoss();
        StartNewGame("joker_new");
    }

    /// <summary>
    /// Does without Finish and a loss report, since the same deal is played on.
    /// </summary>
    void PlayWithJoker()
    {
        menu.Events.SendHintUse("joker", 1);
        jokers.CreateJokerWithDefaultDelay();
        menu.SetCurrentPlacement(this);
    }

    /// <summary>The popup stays in view, without input, until the scene is replaced.</summary>
    void Finish()
    {
        // Set before the flow is called, so that the screen which follows reports this popup as
        // its placement.
        menu.SetCurrentPlacement(this);
        Unsubscribe();
    }
}
