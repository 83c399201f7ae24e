using System.Collections.Immutable;
using Corvane.Core;

namespace Corvane.Game.Table;

/// <summary>The games whose rules and layouts ship as files.</summary>
public static class RulePresets
{
    public const string Spider = "spider", Klondike = "klondike", FreeCell = "freeCell";

    public static readonly ImmutableArray<string> Names = [Spider, Klondike, FreeCell];

    /// <summary>Reads a game again, so that it may be edited.</summary>
    /// <exception cref="InvalidDataException">No such game ships, or its file has a mistake.</exception>
    public static CorvaneGameSetupData Load(string name, IJsonProvider json)
    {
        var path = $"{ResourcesLoader.ConfigsFolderName}GameSettings{char.ToUpperInvariant(name[0])}{name[1..]}";
        return ResourcesLoader.Require(path, text => CorvaneGameSetupData.Read(text, json));
    }
}
