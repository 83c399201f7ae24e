using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Tells the player, once in a run of the program, that nothing can be saved.</summary>
public static class SaveFailureNotice
{
    /// <summary>In front of the windows of every module.</summary>
    const int SortingOrder = 2000;

    public static void Watch(Stage stage, IDeviceTypeProvider device, ILocalizationListener localization)
    {
        stage.Preferences.SaveFailed += OnSaveFailed;

        void OnSaveFailed()
        {
            stage.Preferences.SaveFailed -= OnSaveFailed;
            stage.Routines.Run(Show());
        }

        IEnumerator<Wait> Show()
        {
            // The first write can fail before the texts are read.
            yield return Wait.Until(() => localization.GetLanguageCode() != "");
            var windows = stage.Scenes.Lasting.Root.AddModuleWindows(nameof(SaveFailureNotice), SortingOrder);
            windows.Initialize(new UiSceneSettings().Add(LumoPopupView.Build), device, localization);
            var close = windows.Object.Click(() => windows.Back());
            windows.Open<LumoPopupController, LumoPopupData>(new("save_failed_title", "save_failed_text", "save_failed", new("common_ok", close)), isPopup: true);
            windows.OnEscape = close;
        }
    }
}
