using Corvane.Core;

namespace Corvane.Game.Shell;

/// <summary>The ways in which a device can vibrate.</summary>
public enum HapticPattern
{
    Success,
    Failure,
    MediumImpact,
}

/// <summary>A device's vibration motor. A desktop has none.</summary>
public interface IVibrator
{
    bool HasVibrator();

    void Vibrate(HapticPattern pattern);
}

/// <summary>Vibrates when cards move, if the device can and the setting is on.</summary>
public sealed class HapticsController(IDataProvider store, IVibrator vibrator)
{
    const string EnabledKey = "vibration";

    bool isAutoSolving;

    /// <summary>The player's choice, which is stored.</summary>
    public bool VibrationEnabled
    {
        get;
        set
        {
            field = value;
            store.SetValue(EnabledKey, value);
        }
    } = vibrator.HasVibrator() && store.GetValue(EnabledKey, false);

    public bool IsSupported() => vibrator.HasVibrator();

    /// <summary>Enables vibration again, even if the last deal was left during auto-solve.</summary>
    public void OnGameStart() => isAutoSolving = false;

    /// <summary>Suppresses vibration during auto-solve.</summary>
    public void OnAutoSolveStarted(bool started) => isAutoSolving = started;

    public void OnDistributeFromWaste() => SendHaptic(HapticPattern.Success);

    public void OnMoveToFoundation() => SendHaptic(HapticPattern.Success);

    public void OnMoveToTableau() => SendHaptic(HapticPattern.MediumImpact);

    public void OnMoveFailed() => SendHaptic(HapticPattern.Failure);

    public void SendHaptic(HapticPattern pattern)
    {
        if (VibrationEnabled && !isAutoSolving) vibrator.Vibrate(pattern);
    }
}
