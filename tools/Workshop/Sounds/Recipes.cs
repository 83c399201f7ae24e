/*
 * Describes each sound as a function that lays the notes and noises of an Instruments on a Tape.
 * SoundsCommand walks through the table in order, gives each recipe an Instruments with the next
 * seed, and then trims, levels and writes the result. Short sounds are laid by hand, while Tune,
 * Riffle, Sparks and Run place many pieces by time. Because SoundsCommand levels the finished
 * tape, the gains here set the balance within a sound, not its final loudness.
 */
namespace Corvane.Workshop.Sounds;

/// <summary>How each sound of the game is put together. Everything with a pitch is in F major, so that what overlaps agrees.</summary>
static class Recipes
{
    /// <summary>
    /// Half tones above a root, in rising order. Sparks and Run add them to notes such as 5 or 17,
    /// which are both F, and so get F, G, A, C and D.
    /// </summary>
    static readonly int[] Pentatonic = [0, 2, 4, 7, 9];

    /// <summary>The recipes by file name. Their order seeds the random numbers, so add new ones at the end.</summary>
    public static IReadOnlyDictionary<string, Func<Instruments, Tape>> All { get; } = new Dictionary<string, Func<Instruments, Tape>>
    {
        // Buttons act when this has ended, so it is as short as a tap can be.
        ["ButtonClick"] = i => new Tape(0.07).Add(0, i.Wood(640, 0.010)).Add(0, i.Felt(190, 0.012), 0.5),
        ["Cards1"] = Card,
        ["Cards2"] = Card,
        ["Cards3"] = Card,
        ["Cards4"] = Card,
        ["Cards5"] = Card,
        ["Flip"] = i => new Tape(0.17).Add(0, i.Slide(0.07, 2300, 0.6), 0.8).Add(0.05, i.Card(0.5), 0.8),
        ["Undo"] = i => new Tape(0.2).Add(0, i.Slide(0.13, 1500, 0.75)).Add(0.1, i.Wood(392, 0.012), 0.12).Add(0.1, i.Felt(), 0.15),
        ["Fail"] = i => new Tape(0.26).Add(0, i.Wood(233, 0.020)).Add(0.1, i.Wood(196, 0.024), 0.9).Add(0.1, i.Felt(110), 0.5),
        ["Hint"] = i => Tune(i, 0.75, 0.06, (0, 12, 0.8), (0.11, 17, 1)),
        ["SpiderStart"] = i => Riffle(i, 0.85, 20, 0.034),
        ["SpiderDealFromWaste"] = i => Riffle(i, 0.52, 10, 0.036),
        ["SpiderMoveToFoundation"] = i => Tune(i, 1.35, 0.08,
                (0, 5, 0.5), (0.13, 7, 0.55), (0.26, 9, 0.6), (0.39, 12, 0.7), (0.52, 14, 0.8), (0.65, 17, 1), (0.65, 9, 0.4))
            .Add(0, Riffle(i, 0.8, 13, 0.05), 0.5),
        ["AutoSolveReached"] = i => Tune(i, 0.9, 0.07, (0, 5, 0.7), (0.08, 9, 0.8), (0.16, 12, 1)),
        ["HighscoreBeatenGameScreen"] = i => Tune(i, 1.4, 0.08,
            (0, 9, 0.7), (0.09, 12, 0.8), (0.18, 17, 0.9), (0.32, 21, 1), (0.32, 12, 0.5)),
        ["HighscoreNoMoreMoves"] = i => Tune(i, 1.6, 0.09,
            (0, -2, 0.7), (0.02, 10, 0.7), (0.04, 14, 0.8), (0.42, -7, 0.8), (0.44, 9, 0.7), (0.46, 12, 0.9)),
        ["OutOfMoves"] = i => Tune(i, 1.3, 0.08, (0, 9, 0.9), (0.17, 5, 0.85), (0.36, 2, 0.9), (0.36, -10, 0.6)),
        ["WinScreenNoHighscore"] = i => Tune(i, 1.6, 0.09,
            (0, -7, 0.7), (0.05, 5, 0.7), (0.17, 9, 0.8), (0.29, 12, 0.9), (0.5, 17, 0.7)),
        ["WinScreenHighscore"] = i => Tune(i, 2.2, 0.1,
            (0, -7, 0.8), (0, 9, 0.7), (0.12, 12, 0.8), (0.24, 17, 0.9), (0.42, -2, 0.7), (0.42, 14, 0.7), (0.54, 17, 0.8),
            (0.78, -7, 0.9), (0.79, 12, 0.7), (0.81, 17, 0.8), (0.83, 21, 1)),
        ["SpiderWin"] = i => Tune(i, 2.8, 0.1,
            (0, -7, 0.8), (0, 5, 0.7), (0.1, 9, 0.75), (0.2, 12, 0.8), (0.3, 17, 0.9),
            (0.46, -2, 0.8), (0.46, 10, 0.7), (0.56, 14, 0.75), (0.66, 17, 0.8), (0.76, 22, 0.8),
            (0.96, -7, 0.9), (0.97, 5, 0.6), (0.99, 12, 0.7), (1.01, 17, 0.8), (1.03, 21, 0.9), (1.2, 24, 0.6)),
        ["WinSound"] = i => Tune(i, 1.6, 0.09, (0, 5, 0.7), (0.1, 12, 0.8), (0.2, 14, 0.8), (0.34, 17, 1), (0.34, 9, 0.6), (0.34, -7, 0.6)),
        ["TrophySound"] = i => Tune(i, 2, 0.1,
                (0, -7, 0.8), (0.04, 5, 0.6), (0.08, 9, 0.7), (0.12, 12, 0.8), (0.16, 17, 0.9), (0.4, 21, 0.9), (0.4, 12, 0.5))
            .Add(0.45, Sparks(i, 0.9, 9), 0.35),
        ["Firework"] = i => new Tape(1.4).Add(0, i.Felt(85, 0.07), 0.9).Add(0, i.Slide(0.5, 1300, 0.08), 0.5)
            .Add(0.1, Sparks(i, 1, 16), 0.7).InRoom(0.09),
        ["StarFly"] = i => new Tape(0.95).Add(0, i.Slide(0.6, 1700, 0.7), 0.25).Add(0, Run(i, 0.95, 12, 10, 0.05)).InRoom(0.08),
        ["CalendarMonth"] = i => Tune(i, 1.4, 0.09, (0, 5, 0.7), (0.12, 9, 0.75), (0.24, 7, 0.75), (0.36, 12, 0.9), (0.36, 0, 0.5)),
        ["CupScreen"] = i => Tune(i, 2.4, 0.1,
                (0, -7, 0.8), (0, 12, 0.8), (0.15, 12, 0.6), (0.25, 14, 0.7), (0.37, 17, 0.9), (0.37, -2, 0.7),
                (0.72, -7, 0.9), (0.73, 9, 0.6), (0.75, 12, 0.7), (0.77, 17, 0.8), (0.79, 21, 0.9))
            .Add(0.9, Sparks(i, 1, 8), 0.3),
        ["FoundationLow"] = i => Tune(i, 0.9, 0.07, (0, -7, 1)),
        ["FoundationHigh"] = i => Tune(i, 0.7, 0.07, (0, 5, 1)),
    };

    /// <summary>
    /// Five entries share this recipe and differ only by the seed that their place in the table
    /// gives them.
    /// </summary>
    static Tape Card(Instruments i) => new Tape(0.13).Add(0, i.Card());

    /// <summary>
    /// Notes are half tones above middle C, so 5 is the F at about 349 Hz and -7 the F an octave
    /// below. Equal times make a chord. A bar that rings past the given seconds is cut, so the
    /// length must leave room for the last note.
    /// </summary>
    static Tape Tune(Instruments i, double seconds, double room, params ReadOnlySpan<(double At, int Note, double Gain)> notes)
    {
        var tape = new Tape(seconds);
        foreach (var (at, note, gain) in notes)
            tape.Add(at, i.Bar(note), gain);
        // The room is added once, after all notes are laid, so that they share the same echoes.
        return tape.InRoom(room);
    }

    /// <summary>Cards falling one after another, never quite in time.</summary>
    static Tape Riffle(Instruments i, double seconds, int cards, double beat)
    {
        var tape = new Tape(seconds);
        // The shift is at most 0.35 of a beat, so cards never change places. With 20 cards and a
        // beat of 0.034 the last starts by 0.66 seconds and, being 0.13 long, ends within the 0.85
        // of SpiderStart. Time, card and gain draw from the same dice in this order; reordering
        // them changes the sound.
        for (var card = 0; card < cards; card++)
            tape.Add(beat * (card + 0.35 * i.Chance()), i.Card(0.6), 0.55 + 0.35 * i.Chance());
        return tape;
    }

    /// <summary>Tiny high bars that glitter and fade.</summary>
    static Tape Sparks(Instruments i, double seconds, int count)
    {
        var tape = new Tape(seconds);
        // Even sparks start from 17 and odd ones an octave higher, so notes range from 17 to 38. A
        // chance of 0.5 picks index 2, which makes 21 or 33. The index stays within the five steps
        // only while Chance is below 1. Starts reach at most 0.84 of the length, which leaves time
        // to ring.
        for (var spark = 0; spark < count; spark++)
            tape.Add(seconds * 0.7 * spark / count * (0.8 + 0.4 * i.Chance()), i.Bar(17 + 12 * (spark % 2) + Pentatonic[(int)(5 * i.Chance())], 0.8),
                0.6 * (1 - 0.8 * spark / count));
        return tape;
    }

    /// <summary>A quick run upwards that swells.</summary>
    static Tape Run(Instruments i, double seconds, int first, int count, double beat)
    {
        var tape = new Tape(seconds);
        // After five steps the scale repeats an octave higher. With first 12 and count 10 the
        // notes go from 5, through 14 and 17, to 26, while the gain grows from 0.3 to 0.75.
        for (var step = 0; step < count; step++)
            tape.Add(beat * step, i.Bar(first - 7 + 12 * (step / 5) + Pentatonic[step % 5], 0.7), 0.3 + 0.5 * step / count);
        return tape;
    }
}
