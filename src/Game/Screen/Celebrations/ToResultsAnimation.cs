/*
 * Tells the player that no moves are left, then brings in the button to the results. Begin runs
 * one sequence with input locked: the text fades in, waits, and rises out of sight while the
 * button fades in and the bar makes room for it. Its completion calls Reveal, which sets the end
 * state and reports it, and starts the outline as a second motion of its own. PlayInstant goes
 * straight to Reveal, without text, lock or outline.
 */
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>For a test group: says that there are no more moves, opens the bar for the button that leads to the results, and outlines it.</summary>
public sealed class ToResultsAnimation(BottomButtons bar, InputLocker inputLocker, EventManagerCorvane events) : GameScreenAnimation
{
    const double FadeSeconds = 0.5, TextSeconds = 2, OutlineSeconds = 1;
    const float TextRise = 100;

    Motion? highlight;

    /// <summary>The text above the bar.</summary>
    public required Caption Text { get; init; }

    public required Group Outline { get; init; }

    public override AnimationKind Kind => AnimationKind.ToResults;

    /// <summary>Whether the button has appeared.</summary>
    public bool Shown { get; private set; }

    public static ToResultsAnimation Build(GameHud hud, InputLocker inputLocker, EventManagerCorvane events)
    {
        var text = hud.Object.AddFeltText("settings_nomoremoves", ProjectFontStyle.Title2Bold, Color.White.Alpha(0));
        text.Object.Anchor = new(0.5f, 0);
        text.Object.Y = 112;
        text.Object.Size = new(300, 40);
        var outline = hud.Bar.ToResults.Object.AddChild("Outline").Fill();
        // Unseen until played, because the group added to the same object below begins with an
        // alpha of 0.
        outline.Add(new Panel(Color.Clear, 24) { Border = Color.White, BorderWidth = 2 });
        return hud.Object.Add(new ToResultsAnimation(hud.Bar, inputLocker, events)
        {
            Text = text,
            Outline = outline.Add(new Group { Alpha = 0, TakesClicks = false }),
        });
    }

    public override void PlayInstant()
    {
        Reveal();
        OnComplete.Raise();
    }

    public override void ForceComplete()
    {
        // The outline's motion is made only when the main sequence completes, so completing it
        // first could miss it.
        Complete();
        highlight?.Complete();
    }

    protected override Motion Begin()
    {
        // Covers only the sequence below, 0.5 + 2 + 0.5 = 3 seconds if left to run; the outline's
        // 2 seconds are outside it.
        var inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        var rest = Text.Object.Y;
        bar.ToResults.Face.Alpha = 0;
        return new Sequence()
            .Append(Text.FadeTo(1, FadeSeconds).Ease(Ease.Linear))
            .Pause(TextSeconds)
            .Append(Text.FadeTo(0, FadeSeconds).Ease(Ease.Linear))
            .Join(Text.Object.MoveYTo(rest + TextRise, FadeSeconds).Ease(Ease.Linear))
            .Join(bar.ToResults.Face.FadeTo(1, FadeSeconds).Ease(Ease.Linear))
            .Join(Moves.Count(0, 1, FadeSeconds, room => bar.ToResultsRoom = room).Ease(Ease.Linear))
            .OnCompleted(() =>
            {
                // Takes back the rise, from 112 to 212 as built, so that a later run starts from
                // the same place.
                Text.Object.Y = rest;
                Reveal();
                highlight = new Sequence().Append(Outline.FadeTo(1, FadeSeconds)).Pause(OutlineSeconds).Append(Outline.FadeTo(0, FadeSeconds));
            })
            .OnEnded(inputLock.Unlock);
    }

    void Reveal()
    {
        bar.ToResults.Face.Alpha = 1;
        bar.ToResultsRoom = 1;
        Shown = true;
        events.SendAlertDisplay("to_result", GameScreen.Id);
    }
}
