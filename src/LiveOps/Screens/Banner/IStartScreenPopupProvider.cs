namespace Corvane.LiveOps;

/// <summary>Offers a popup that the start screen shows when it is due.</summary>
public interface IStartScreenPopupProvider
{
    /// <summary>Set by the start screen; a provider calls it when its popup has become due.</summary>
    Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }

    bool IsNeedToShowPopup();

    /// <summary>Opens the popup if it is due, and returns whether it did.</summary>
    bool ShowPopup(Action? closeCallback);
}
