using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The alerts that tell why an event can't be opened.</summary>
public static class LiveOpsUiHelper
{
    /// <summary>Returns an alert, whose buttons go back on <paramref name="windows"/>. Help is only offered if there is a support desk.</summary>
    public static LumoPopupData GetAlertPopupData(LiveOpsAlertPopupType alertPopupType, IWindowsManager windows, LumoZendesk support)
    {
        return alertPopupType switch
        {
            LiveOpsAlertPopupType.NoInternet => Alert("no_internet_popup"),
            LiveOpsAlertPopupType.NoDiskSpace => Alert("storage_full_popup"),
            LiveOpsAlertPopupType.SomethingWrong => Alert("smth_wrong_popup") with
            {
                Button2Data = MakerLinks.Current.Messages == "" ? null : new("um_smth_wrong_popup_button", AskForHelp),
            },
            _ => throw new ArgumentOutOfRangeException(nameof(alertPopupType), alertPopupType, null),
        };

        LumoPopupData Alert(string screenId) => new($"um_{screenId}_title", $"um_{screenId}_text", screenId, new("common_ok", () => windows.Back()));

        void AskForHelp()
        {
            support.ShowUserTickets();
            windows.Back();
        }
    }
}
