/*
 * Holds the table of what a random player may do, from clicks and drags to restarts and kills, and
 * the methods that do it. Conditions in the table read sight, the player's view of the game, while
 * the actions work on Host, the ledger or the game itself. Input is followed by Advance where a
 * frame must see it before the next step. Minimise leaves the window down, and ComeBack is its
 * counterpart. Restart changes the running program, so it also renews the ledger's listeners and
 * sight.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Roaming;

// What the player does.
public sealed partial class RandomPlayer
{
    /// <summary>How often each kind of control was clicked; the rarer ones are preferred.</summary>
    readonly Dictionary<string, int> clicks = [];

    /// <summary>
    /// The lambdas choose their places, keys and numbers when they run, not when the table is
    /// built.
    /// </summary>
    Habit[] Habits =>
    [
        new("click a control", 300, ClickControl, () => sight.Controls.Count > 0),
        new("click anywhere", 30, () => Host.Tap(AnyPlace(), AnyFinger())),
        new("drag", 30, () => Host.Drag(AnyPlace(), AnyPlace(), Any([0.02, 0.15]), AnyFinger())),
        new("press two controls", 10, PressTwoControls, () => sight.Controls.Count > 0),
        new("hold on", 10, HoldOn),
        new("wheel", 20, () => Host.Wheel(AnyPlace(), dice.Next(13) - 6)),
        new("escape", 25, () => Host.Type(Key.Escape)),
        new("other key", 20, () => Host.Type(Any([Key.Tab, Key.Tab, Key.Enter, Key.Space, Key.Left, Key.Down]))),
        new("wait for input", 100, WaitForInput, () => !sight.Listens || sight.AwaitsResults),
        new("play a card", 60, PlayAnyCard, () => sight.Deal != null),
        new("follow advice", 150, FollowAdvice, () => sight.Windows is [GameScreen]),
        new("win at once", 80, () => Host.Do(game.Get<DealFlow>().ForceWin), IsInRealDeal),
        new("lose at once", 15, () => Host.Do(game.Get<DealFlow>().ForceLost), () => IsInRealDeal() && sight.Deal!.GameMode == GameMode.HighScore),
        new("skip to the endgame", 60, SkipToEndgame, () => IsInRealDeal() && sight.Deal!.Progress < 0.5f),
        new("skip event levels", 6, () => ledger.SolveLevels(1 + dice.Next(4)), () => sight.Windows is [MainScreenViewController]),
        new("skip earlier days", 3, ledger.SolveEarlierDays, () => sight.Windows is [MainScreenViewController]),
        new("resize", 15, Resize),
        new("lose focus", 5, LoseFocus),
        new("minimise", 5, Minimise),
        new("lose or find the network", 1, () => Host.Stage.Get<WebAccess>().IsReachable = !OneIn(3)),
        new("cross midnight", 1.5, () => Host.Sleep(UntilMidnight())),
        new("restart", 1, () => Restart(game.Start)),
        new("kill", 1.5, () => Restart(game.Kill)),
        new("draw", 0.15, () => Host.Picture().Dispose()),
        new("find home", 2, FindHome),
    ];

    /// <summary>
    /// Without digits, numbered copies of a control fall together: "Row1/Day12" and "Row2/Day3" are
    /// both "Row/Day".
    /// </summary>
    static string KindOf(Control control) => string.Concat(control.Object.Path.Where(letter => !char.IsDigit(letter)));

    /// <summary>
    /// A missing deal fails the pattern too, so what follows this test may use sight.Deal without a
    /// check for null.
    /// </summary>
    bool IsInRealDeal() => !Host.IsMinimised && sight.IsAtTable && sight.Deal is { GameMode: not GameMode.Tutorial, Result: GameResult.NoResult };

    Vector2 AnyPlace() => new Vector2((float)dice.NextDouble(), (float)dice.NextDouble()) * Host.PixelSize;

    int AnyFinger() => OneIn(4) ? 0 : HeadlessHost.Mouse;

    /// <summary>
    /// Needs a deal. A column with fewer cards than the number rolled gives its lowest card, as
    /// PlaceOfCard stops at index 0.
    /// </summary>
    Vector2 AnyCard() => Host.PlaceOfCard(Any(sight.Deal!.ColumnProvider.GetColumns().ToList()), 1 + dice.Next(3));

    Vector2 AnyControl()
    {
        var kinds = sight.Controls.GroupBy(seen => KindOf(seen.Control)).ToList();
        // The kind is drawn before the control, so a kind with many copies gains nothing by their
        // number. A kind never clicked weighs 1, after 3 clicks 0.5 and after 99 clicks 0.1.
        var kind = Weighted(kinds, kind => 1 / Math.Sqrt(1 + clicks.GetValueOrDefault(kind.Key)));
        clicks[kind.Key] = clicks.GetValueOrDefault(kind.Key) + 1;
        var (control, place) = Any(kind.ToList());
        Note("on " + control.Object.Path);
        return place;
    }

    void ClickControl()
    {
        var place = AnyControl();
        Host.Tap(place, AnyFinger());
        // A second tap on the same place, without a look at what the first one changed.
        if (OneIn(10)) Host.Tap(place);
    }

    /// <summary>Lets go of two controls at the same time.</summary>
    void PressTwoControls()
    {
        var (first, second) = (AnyControl(), AnyControl());
        Host.Press(first, finger: 0);
        Host.Press(second, finger: 1);
        // Both fingers must be down in a frame before they are lifted.
        Host.Advance();
        Host.Release(first, finger: 0);
        Host.Release(second, finger: 1);
        // Each release has a frame of its own.
        Host.Advance();
        Host.Advance();
    }

    /// <summary>Keeps the mouse button down while something else happens.</summary>
    void HoldOn()
    {
        var from = sight.Deal != null ? AnyCard() : AnyPlace();
        var to = AnyPlace();
        Host.Press(from);
        Host.Advance();
        Host.Move(to);
        Host.Advance();
        // Exactly one interruption happens between press and release.
        Any<Action>([() => Host.Type(Key.Escape), () => Host.Type(Key.Enter), Resize, LoseFocus, () => Host.Wheel(to, -3)])();
        Wait(Any([0, 0.3, 1]));
        Host.Release(to);
        Host.Advance();
    }

    void PlayAnyCard()
    {
        if (OneIn(2)) Host.Tap(AnyCard());
        else Host.Drag(AnyCard(), AnyCard(), 0.05);
    }

    /// <summary>A table at rest must take the move that the game itself advises.</summary>
    void FollowAdvice()
    {
        // Only an undecided deal outside the tutorial has to take the move.
        var (deal, mustMove) = (sight.Deal!, IsInRealDeal());
        // Else the click on the stock could count as the second half of a double click.
        if (mustMove) Wait(0.4);
        // Counted after the wait, so that a move finished meanwhile is not credited to the advice.
        var moves = deal.Stats.MovesCount;
        // The deal may have ended or left the table during the wait, and then nothing is demanded.
        mustMove &= IsInRealDeal();
        // FollowAdvice stands first, so the advice is followed even when its effect is not
        // checked.
        if (Host.FollowAdvice() && mustMove) FindingException.Unless(deal.Stats.MovesCount > moves, "The table has refused the advised move.");
    }

    void SkipToEndgame() => Host.Do(() => Endgame.SkipTo(game.Get<GamesManager>(), Any([Endgame.NearlyWon, Endgame.NearlyStuck])));

    void Resize()
    {
        var (width, height) = OneIn(4) ? (320 + dice.Next(1200), 320 + dice.Next(900)) : Any(Sizes);
        Note($"to {width}x{height}");
        Host.Resize(width, height);
        Host.Advance();
    }

    void LoseFocus()
    {
        Host.Focus(false);
        Host.Advance();
        Wait(Any([0, 1]));
        Host.Focus(true);
        Host.Advance();
    }

    void Minimise()
    {
        Host.Focus(false);
        Host.Minimise();
        Host.Advance();
    }

    void ComeBack()
    {
        Host.Sleep(AnyAbsence());
        Host.Restore();
        Host.Focus(true);
        Host.Advance();
    }

    TimeSpan AnyAbsence()
    {
        // The short absences are in minutes: 3 seconds, 5 minutes or 40 minutes.
        var absence = OneIn(12) ? Any([UntilMidnight(), TimeSpan.FromDays(2), TimeSpan.FromDays(9), TimeSpan.FromDays(70)]) : TimeSpan.FromMinutes(Any([0.05, 5, 40]));
        Note($"after {absence}");
        return absence;
    }

    /// <summary>Returns the time until a few seconds before the day or the week ends, or the last day of the month begins.</summary>
    TimeSpan UntilMidnight()
    {
        var now = Host.Now;
        // The second choice leads to the next Monday: a Wednesday gives 7 - 2 = 5 days, a Sunday 7
        // - 6 = 1. The third gives 20 days on the 10th of a month of 30, and 0 on its last day.
        var days = Any([1, 7 - ((int)now.DayOfWeek + 6) % 7, DateTime.DaysInMonth(now.Year, now.Month) - now.Day]);
        var time = now.Date.AddDays(days).AddSeconds(-dice.Next(20)) - now.DateTime;
        // With 0 days the target lies behind the present, and in the last seconds of a day it may
        // too; 20 seconds stand in for it.
        return time > TimeSpan.Zero ? time : TimeSpan.FromSeconds(20);
    }

    void Restart(Action<TimeSpan> start)
    {
        if (OneIn(5)) game.Options = ChooseOptions();
        if (OneIn(10)) game.Options = game.Options with { Link = "vantrelcorvanespider://" + Any(["liveops", "universal", "tournaments"]) };
        // The start reads the options, so they are set before it. The link is cleared afterwards,
        // or the next start would open it again.
        start(AnyAbsence());
        game.Options = game.Options with { Link = "" };
        ledger.Follow();
        secondsKeptWaiting = 0;
        sight = new(game);
    }

    /// <summary>From wherever the player is, Escape and the visible controls must lead to where a game can be started.</summary>
    void FindHome()
    {
        const int mostTries = 300;
        // A minimised window does not count as home, even if home is what it shows.
        for (var tries = 0; !sight.IsHome || Host.IsMinimised; tries++)
        {
            // Throws at the pass after the 300th try.
            FindingException.Unless(tries < mostTries, "No way leads home.");
            if (Host.IsMinimised) ComeBack();
            else if (OneIn(3) || sight.Controls is []) Host.Type(Key.Escape);
            else ClickControl();
            Wait(0.6);
            WaitForInput();
        }
    }
}
