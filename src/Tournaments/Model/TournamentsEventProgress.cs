namespace Corvane.Tournaments;

/// <summary>What the player has seen of one tournament, and what must not happen twice in it. Stored as it stands here.</summary>
public sealed class TournamentsEventProgress
{
    public const string NeedShowCalibration = "NeedShowCalibration";
    public const string BannerShowed = "BannerShowed";
    public const string RewardsApplied = "RewardsApplied";

    /// <summary>For each leaderboard, the player's rank at the last look; -1 before the first.</summary>
    public List<int> SeenPlayerRanks { get; init; } = [];

    public bool VisitedTournamentScreen { get; set; }

    public bool VisitedLeaderboards { get; set; }

    /// <summary>How many calibration games were left when the player first met them.</summary>
    public int InitialGamesToCalibrate { get; set; }

    /// <summary>The points of finished games that the leaderboards do not show yet.</summary>
    public int PendingScore { get; set; }

    public bool CalibrationEventSend { get; set; }

    public bool NewTournamentEventSend { get; set; }

    public bool FinishEventSend { get; set; }

    public List<SimpleKeyValue> CustomValues { get; init; } = [];

    /// <summary>Returns whether that changed anything.</summary>
    public bool SetCustomValue(string key, string value)
    {
        if (GetCustomValue(key, out var old) && old == value) return false;
        var index = CustomValues.FindIndex(entry => entry.Key == key);
        if (index < 0) CustomValues.Add(new(key, value));
        else CustomValues[index] = new(key, value);
        return true;
    }

    /// <summary>Whether the key has been set, even to "".</summary>
    public bool IsCustomValue(string key) => CustomValues.Exists(entry => entry.Key == key);

    public bool GetCustomValue(string key, out string? value)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        var found = CustomValues.Find(entry => entry.Key == key);
        value = found?.Value;
        return found != null;
    }
}

/// <summary>A named text.</summary>
public sealed record SimpleKeyValue(string Key, string Value);
