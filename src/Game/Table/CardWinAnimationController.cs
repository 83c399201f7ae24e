using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>Celebrates a won deal: cards swing out from the foundations, circle the table and gather again.</summary>
public sealed class CardWinAnimationController(
    CorvaneGame game, GameController table, ColumnViewProvider columns, CardViewProvider cards, CardAnimationSettings settings)
{
    /// <summary>Where whole runs go to the foundations, only every n-th card flies and the others are hidden.</summary>
    const int RunCardsPerFlight = 4;

    const float StartAngle = -25, FreeShareOfRing = 2f / 3;

    readonly List<Motion> flights = [];
    Routine? routine;
    Action? ended;
    bool owesPicture;

    public bool IsPlaying { get; private set; }

    /// <summary>The radius of the ring that the cards fly in; the whole ring is in view.</summary>
    float Arm => MathF.Min(table.Camera.View.Height / 4, table.Camera.View.Width / 3);

    /// <summary>Where the cards gather: the layout's place, or lower in a tall window, where that lies inside the ring.</summary>
    Vector2 Target => Vector2.Min(columns.ViewData.CardsWinAnimTarget, new(float.MaxValue, table.Camera.View.Min.Y - CardView.Size.Y));

    /// <summary>Plays the animation once the last cards have landed.</summary>
    /// <param name="takesPicture">Whether the results will show the board.</param>
    /// <param name="onEnded">Called at the end, or when it is skipped.</param>
    public void Start(bool takesPicture, Action onEnded)
    {
        IsPlaying = true;
        owesPicture = takesPicture;
        ended = onEnded;
        routine = table.Run(Play());
    }

    /// <summary>Skips the animation, but not before the last run has reached its foundation: an earlier click wasn't meant as a skip.</summary>
    public void Skip()
    {
        if (!IsPlaying || table.CardsMover.IsMoving) return;
        routine?.Stop();
        ClearTable();
        foreach (var flight in flights)
            flight.Complete();
        End();
    }

    /// <summary>Fits the "well done" text into the part of the ring that stays free when the cards leave across its right side.</summary>
    public void ResizeWellDoneText() =>
        table.Screens?.CurrentGameScreen?.ResizeWellDonePanel((2 * Arm - CardView.Size.Y) * FreeShareOfRing, table.Camera.Center.Y);

    IEnumerator<Wait> Play()
    {
        // The deal is won before the cards of its last move take off.
        yield return Wait.NextFrame;
        yield return Wait.Until(() => !table.CardsMover.IsMoving);
        ClearTable();
        ResizeWellDoneText();
        var cardsPerFlight = game.GameRules.SendsRunsHome ? RunCardsPerFlight : 1;
        foreach (var (index, card) in GetCardsInOrder().Index())
        {
            var view = cards[card];
            view.Object.Active = index % cardsPerFlight == 0;
            if (!view.Object.Active) continue;
            view.SetOrder(cards.Views.Count - index - 1);
            view.SetHeld(true);
            flights.Add(Fly(view));
            yield return Wait.Seconds(settings.WinDelayBetweenCards);
        }
        yield return Wait.Until(() => flights.TrueForAll(flight => !flight.IsActive));
        End();
    }

    /// <summary>Returns the cards from the top down: run after run, or where they went home one by one, black and red in turn.</summary>
    IEnumerable<Card> GetCardsInOrder()
    {
        var home = game.ColumnProvider.GetColumns(ColumnType.Foundation).SelectMany(column => column.Cards.Reverse());
        if (game.GameRules.SendsRunsHome) return home;
        return home.GroupBy(card => CorvaneConst.ColorOf(card.Suit))
            .SelectMany(color => color.Index())
            .OrderBy(turn => turn.Index)
            .Select(turn => turn.Item);
    }

    Motion Fly(CardView view)
    {
        var card = view.Object;
        var start = card.Position;
        var endAngle = StartAngle + settings.WinRotateAroundCenterAngle;
        // The ring and the target are read in every step, since the window may be resized meanwhile.
        return new Sequence()
            .Append(Go(() => start, () => Around(StartAngle), settings.WinMoveToCenterDuration).Ease(Ease.InOutSine))
            .Join(card.AngleTo(StartAngle, settings.WinMoveToCenterDuration))
            .Pause(settings.WinDelayBeforeRotate)
            .Append(Corvane.Stages.Moves.Count(StartAngle, endAngle, settings.WinRotateAroundCenterDuration, angle =>
            {
                card.Position = Around(angle);
                card.Angle = angle;
            }).Ease(Ease.Linear))
            .Append(Go(() => Around(endAngle), () => Target, settings.WinMoveToWasteDuration).Ease(Ease.InQuad))
            .Join(card.AngleTo(0, settings.WinMoveToWasteDuration))
            .Call(view.ShowBack)
            .On(card);

        Motion Go(Func<Vector2> from, Func<Vector2> to, double seconds) =>
            Corvane.Stages.Moves.Count(0, 1, seconds, share => card.Position = Vector2.Lerp(from(), to(), share));

        Vector2 Around(float degrees)
        {
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            return table.Camera.Center + new Vector2(-sin, cos) * Arm;
        }
    }

    /// <summary>Hides the empty places, and takes the picture for the results if it is still due.</summary>
    void ClearTable()
    {
        foreach (var column in columns.ColumnViews)
            column.Object.Active = false;
        if (owesPicture) table.Screenshots.BeforeWinAnimationTexture = table.CaptureGameViewAsTexture();
        owesPicture = false;
    }

    void End()
    {
        IsPlaying = false;
        flights.Clear();
        // They have gathered just out of view, where a resized window would show them.
        foreach (var view in cards.Views)
            view.Object.Active = false;
        ended?.Invoke();
    }
}
