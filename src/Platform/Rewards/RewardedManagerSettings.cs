namespace Corvane.Platform;

/// <summary>The offers of rewards that the game makes.</summary>
public sealed record RewardedManagerSettings
{
    /// <summary>How long the player waits for an ad before the try counts as failed.</summary>
    public int WaitSeconds { get; init; } = 7;

    public List<RewardedItem> RewardedItems { get; init; } = [];
}

/// <summary>One offer.</summary>
public sealed record RewardedItem
{
    /// <summary>What callers ask for.</summary>
    public string Key { get; init; } = "";

    /// <summary>Where the ad is shown, as the ads plug-in calls it.</summary>
    public string Placement { get; init; } = "";

    /// <summary>After so many failed tries the reward is given without an ad; -1 is never.</summary>
    public int FreeAfter { get; init; } = -1;

    /// <summary>How much is given.</summary>
    public int CountRewards { get; init; } = 1;

    /// <summary>Whether a popup asks first.</summary>
    public bool ShowPopup { get; init; }

    /// <summary>The popup's picture by its path, instead of a description.</summary>
    public string Sprite { get; init; } = "";

    /// <summary>Whether the picture says how much is given.</summary>
    public bool WithCounter { get; init; }

    /// <summary>The keys of the popup's texts.</summary>
    public string TitleKey { get; init; } = "";
    public string DescriptionLocalizationKey { get; init; } = "";
    public string ButtonOkKey { get; init; } = "";
    public string ButtonCancelKey { get; init; } = "";

    /// <summary>The name of a template in <see cref="RewardedManager.SpecialButtons"/>: an extra button that gives the reward without a video.</summary>
    public string SpecialButton { get; init; } = "";

    /// <summary>How much the extra button gives.</summary>
    public int SpecialCountReward { get; init; }

    /// <summary>The price that the extra button shows.</summary>
    public int SpecialPrice { get; init; }
}
