using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>The addresses of the maker's pages, from <c>assets/Configs/Links.json</c>. An empty one means that there is no such page.</summary>
public sealed record MakerLinks
{
    /// <summary>The addresses that this stage uses.</summary>
    public static MakerLinks Current
    {
        get => Stage.Current.Get<Kept>().Links ??= ResourcesLoader.LoadAsset<MakerLinks>("Configs/Links") ?? new();
        set => Stage.Current.Get<Kept>().Links = value;
    }

    /// <summary>The support desk's help centre.</summary>
    public string Help { get; init; } = "";

    /// <summary>The player's tickets at the support desk.</summary>
    public string Messages { get; init; } = "";

    public string PrivacySettings { get; init; } = "";

    public string PrivacyPolicy { get; init; } = "";

    public string Terms { get; init; } = "";

    public string Website { get; init; } = "";

    public string Facebook { get; init; } = "";

    public string MoreGames { get; init; } = "";

    sealed class Kept
    {
        public MakerLinks? Links { get; set; }
    }
}
