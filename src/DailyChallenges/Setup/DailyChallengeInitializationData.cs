using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>What the game hands the module when it starts it.</summary>
/// <param name="InitializedCallback">Called when the module is ready.</param>
/// <param name="NavigationBarTemplate">Adds the game's tab bar below a page.</param>
/// <param name="DataProvider">Where the progress is stored.</param>
/// <param name="AppStateSender">Plays the deals.</param>
/// <param name="LocalizationController">The texts of screens and reminders.</param>
/// <param name="LocalizationListener">The language of the module's windows.</param>
/// <param name="NotificationAdapter">Schedules the reminders.</param>
/// <param name="JsonProvider">Bound in <see cref="DailyChallengeContext"/>.</param>
/// <param name="DeviceTypeProvider">Phone or tablet.</param>
/// <param name="Autorotation">Locks the orientation while the calendar moves.</param>
public sealed record DailyChallengeInitializationData(
    Action? InitializedCallback,
    Func<SceneObject, TabBarController> NavigationBarTemplate,
    IDataProvider DataProvider,
    IDailyChallengeAppStateSender AppStateSender,
    ILocalizationController LocalizationController,
    ILocalizationListener LocalizationListener,
    IDailyChallengeNotificationAdapter NotificationAdapter,
    IJsonProvider JsonProvider,
    IDeviceTypeProvider DeviceTypeProvider,
    Autorotation Autorotation);
