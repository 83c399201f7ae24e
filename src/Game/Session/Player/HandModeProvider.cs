using Corvane.Core;

namespace Corvane.Game.Session;

/// <summary>Whether the player wants the stock on the left.</summary>
public sealed class HandModeProvider(IDataProvider dataProvider)
{
    const string ModeKey = "left_hand_mode";

    /// <summary>Raised when the player switches between left and right hand.</summary>
    public event Action? Changed;

    public bool IsLeftHand { get; private set; } = dataProvider.GetValue(ModeKey, false);

    public void SetLeftHandMode(bool isLeftHand)
    {
        if (isLeftHand == IsLeftHand) return;
        IsLeftHand = isLeftHand;
        dataProvider.SetValue(ModeKey, isLeftHand);
        Changed?.Invoke();
    }
}
