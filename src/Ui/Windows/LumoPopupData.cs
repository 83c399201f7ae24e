namespace Corvane.Ui;

/// <summary>A message: the keys of its texts, and one or two buttons.</summary>
/// <param name="TitleKey">The title.</param>
/// <param name="TextKey">What it says.</param>
/// <param name="ScreenId">The window's name in analytics events.</param>
/// <param name="Button1Data">The filled button.</param>
/// <param name="Button2Data">The soft button below it, if there is one.</param>
/// <param name="OverrideSorting">Whether the message has its own place in the drawing order.</param>
/// <param name="SortingOrder">That place.</param>
public sealed record LumoPopupData(
    string TitleKey,
    string TextKey,
    string ScreenId,
    LumoPopupButtonData Button1Data,
    LumoPopupButtonData? Button2Data = null,
    bool OverrideSorting = false,
    int SortingOrder = 0);
