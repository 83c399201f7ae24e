using static Corvane.Game.Screen.AnimationKind;

namespace Corvane.Game.Screen;

/// <summary>The animations that may follow a move.</summary>
public enum AnimationKind
{
    HighscoreBeaten,
    NHSBeaten,
    NMMStage,
    FadeOut,
    FadeIn,
    ToResults,
}

/// <summary>Which animations may be played after one move, and in which order.</summary>
public static class AnimationOrder
{
    static readonly AnimationKind[][] PossibleSequences =
    [
        [HighscoreBeaten],
        [NHSBeaten],
        [NMMStage],
        [FadeOut, FadeIn],
        [ToResults],
        [NHSBeaten, NMMStage],
        [HighscoreBeaten, NMMStage],
        [FadeOut, FadeIn, NHSBeaten],
        [FadeOut, FadeIn, NMMStage],
        [FadeOut, FadeIn, HighscoreBeaten],
        [FadeOut, FadeIn, NHSBeaten, NMMStage],
        [FadeOut, FadeIn, HighscoreBeaten, NMMStage],
        [ToResults, NHSBeaten],
        [ToResults, HighscoreBeaten],
    ];

    /// <summary>Sets that are played without the fades, and so without an interstitial.</summary>
    static readonly AnimationKind[][] WrongSequences =
    [
        [ToResults, FadeOut, FadeIn],
        [NHSBeaten, ToResults, FadeOut, FadeIn],
        [HighscoreBeaten, ToResults, FadeOut, FadeIn],
    ];

    /// <summary>Returns the order in which the requested animations play, or null when they don't go together.</summary>
    public static IReadOnlyList<AnimationKind>? Find(IEnumerable<AnimationKind> requested)
    {
        var kinds = requested.ToHashSet();
        if (WrongSequences.Any(kinds.SetEquals)) kinds.ExceptWith([FadeOut, FadeIn]);
        return PossibleSequences.FirstOrDefault(kinds.SetEquals);
    }
}
