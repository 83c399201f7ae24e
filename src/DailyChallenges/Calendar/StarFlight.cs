/*
 * Animates a light and a star on a layer that is switched on only while a flight runs. Play resets
 * four shares, builds one sequence that moves each from 0 to 1, and has Place turn them into
 * positions and sizes at every step. Place measures window and target afresh, so a resize in
 * mid-flight needs no new sequence.
 */
using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.DailyChallenges.DailyChallengeConstants;

namespace Corvane.DailyChallenges;

/// <summary>Lets a light spread from the star of the win screen over the whole window, and then flies that star to its day.</summary>
public sealed class StarFlight(Group mask, SceneObject star) : Component
{
    Box start;
    Func<SceneObject?> findTarget = () => null;
    Motion? flight;
    float spread, risen, flown, shrunk;

    internal static StarFlight Build(SceneObject window)
    {
        var layer = window.AddChild("StarFlight").Fill();
        layer.Active = false;
        var mask = layer.AddChild("Mask");
        mask.Add(new Panel(Color.White, float.MaxValue) { TakesClicks = false }).Themed(DailyThemeColorKey.foreground_win_screen_fade);
        var star = layer.AddChild("FlyingStar");
        star.AddStar().Themed(DailyThemeColorKey.day_progress_unlocked);
        return layer.Add(new StarFlight(mask.Add(new Group()), star));
    }

    /// <summary>Starts from a rectangle in fractions of the window. The target is looked up in every frame, because a resize may move it.</summary>
    public Motion Play(Box corners, Func<SceneObject?> target)
    {
        // An earlier flight ends by switching the layer off, so it must be ended before the layer
        // is switched on below.
        Finish();
        start = corners;
        findTarget = target;
        spread = risen = flown = shrunk = 0;
        mask.Alpha = 1;
        Object.Active = true;
        Place();

        const double lift = StarFlyBackHideDuration, rise = StarFlyMiddleAnimationDuration;
        // If lift, rise and flight took 1, 2 and 3 seconds, the light would spread until 1 and
        // fade until 2, while the star rose from 1 to 3, flew from 3 to 6 and changed its size
        // from 1 to 6.
        return flight = new Sequence()
            .Append(Moves.Count(0, 1, StarFlyBackHideDuration, share => spread = share))
            .Append(mask.FadeTo(0, StarFlyBackHideDuration))
            .Insert(lift, Moves.Count(0, 1, rise, share => risen = share).Ease(StarFlyMiddleAnimationEase))
            .Insert(lift + rise, Moves.Count(0, 1, StarFlyAnimationDuration, share => flown = share).Ease(StarFlyAnimationEase))
            .Insert(lift, Moves.Count(0, 1, rise + StarFlyAnimationDuration, share => shrunk = share).Ease(StarFlyAnimationEase))
            .OnStepped(Place)
            .OnEnded(() => Object.Active = false);
    }

    /// <summary>Ends a flight at once.</summary>
    public void Finish() => flight?.Complete();

    protected override void OnResized() => Place();

    void Place()
    {
        var from = Object.FromViewport(start);
        // Without a target the star returns to where it started.
        var to = findTarget()?.BoundsIn(Object) ?? from;
        // In a window of 400 by 800 with the star at (50, -100), this is the length of (250, 500),
        // about 559; a light 1118 wide then reaches every corner.
        var toFarthestCorner = (Object.Size / 2 + Vector2.Abs(from.Center)).Length();
        mask.Object.Position = from.Center;
        mask.Object.Size = new(float.Lerp(0.9f * from.Height, 2 * toFarthestCorner, spread));

        var top = from.Center + new Vector2(0, risen * from.Height / 2);
        star.Position = Vector2.Lerp(top, to.Center, flown);
        star.Size = new(float.Lerp(from.Height, to.Height, shrunk));
    }
}
