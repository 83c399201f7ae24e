using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Tells the player whenever saving stops working.</summary>
public static class SaveFailureNotice
{
    /// <summary>In front of the windows of every module.</summary>
    const int SortingOrder = 2000;

    public static void Watch(Stage stage, IUpdateManager clock, IDeviceTypeProvider device, ILocalizationListener localization)
    {
        WindowsManager? windows = null;
        stage.Preferences.SaveFailed += () => stage.Routines.Run(Show());

        IEnumerator<Wait> Show()
        {
            // The first write can fail before the texts are read.
            yield return Wait.Until(() => localization.GetLanguageCode() != "");
            windows ??= AddWindows();
            var close = windows.Object.Click(() => windows.Back());
            windows.Open<LumoPopupController, LumoPopupData>(new("save_failed_title", "save_failed_text", "save_failed", new("common_ok", close)), isPopup: true);
            windows.OnEscape = close;
            // Switched off and not paused, since the windows under the notice pause and resume the clock for themselves.
            clock.Enabled = false;
        }

        WindowsManager AddWindows()
        {
            var added = stage.Scenes.Lasting.Root.AddModuleWindows(nameof(SaveFailureNotice), SortingOrder);
            added.WindowClosed += _ => clock.Enabled = true;
            added.Initialize(new UiSceneSettings().Add(LumoPopupView.Build), device, localization);
            return added;
        }
    }
}
