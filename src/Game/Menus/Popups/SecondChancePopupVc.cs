/*
 * Offers another try after a lost stage, and lets the run get at most one answer. A button stores
 * its outcome in answer and goes back; AfterHide then runs it through Settle. Closing without a
 * choice, or quitting, settles as a rejection, and isSettled keeps a later call from answering
 * again.
 */
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Offers to deal the lost stage of a run again. The answer takes effect when the popup has closed.</summary>
public sealed class SecondChancePopupVc(MenuServices menu, HighscoreSecondChanceProvider secondChance, DealFlow flow)
    : AbstractWindowViewController, IOpen<string>
{
    Action? answer;
    bool isSettled;

    public override string ScreenId => "second_chance";

    public static SecondChancePopupVc Build(
        SceneObject window, MenuServices menu, HighscoreSecondChanceProvider secondChance, DealFlow flow, AdsManagerCorvane ads)
    {
        var popup = window.Add(new SecondChancePopupVc(menu, secondChance, flow));
        var sheet = window.AddDialog();
        sheet.AddTitle("second_chance_popup_title");
        sheet.AddNote("second_chance_popup_text");
        var buttons = sheet.AddButtons();
        // The placement is set as the completed action, which runs before the click that closes
        // the popup.
        PlayWithJokerButton.Build(
            buttons, "common_try_again", ads, () => menu.SetCurrentPlacement(popup),
            window.Click(() => popup.Close(secondChance.UseSecondChance), "use_second_chance"));
        buttons.AddSoftButton("second_chance_popup_results", popup.Decline);
        return popup;
    }

    public void Open(string placement) { }

    protected override void OnInit()
    {
        secondChance.OnSecondChanceShowed();
        menu.Events.SendAlertDisplay(ScreenId, "game_screen");
    }

    protected override void ShowLogic(Action? onComplete)
    {
        answer = null;
        menu.Audio.PlaySound(SoundType.OutOfMoves);
        base.ShowLogic(onComplete);
    }

    protected override void AfterHide()
    {
        // If the popup is in view again by now, the question is still open and nothing is settled.
        if (IsShown) return;
        // A null answer means that neither button was chosen; the run is then rejected without the
        // win screen that ShowResults goes on to.
        Settle(answer ?? secondChance.SecondChanceRejected);
    }

    /// <summary>The run's records wait for the answer. Leaving without one declines, so that they are stored.</summary>
    protected override void OnQuit() => Settle(secondChance.SecondChanceRejected);

    void Decline()
    {
        menu.Events.SendAlertAction(ScreenId, "to_results");
        menu.SetCurrentPlacement(this);
        menu.AfterClick(this, () => Close(ShowResults));
    }

    void ShowResults()
    {
        secondChance.SecondChanceRejected();
        flow.CheckRateDialogAndInterstitialAndShowWinScreen();
    }

    void Close(Action chosen)
    {
        answer = chosen;
        Manager.Back();
    }

    void Settle(Action outcome)
    {
        if (isSettled) return;
        // Set before the outcome runs, so that a call back into Settle from there does nothing.
        isSettled = true;
        outcome();
    }
}
