using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The table of one deal: it shows the cards and turns pointer input into moves.</summary>
public sealed class GameController : Component, IGameTable
{
    const float JokerHintDelay = 0.1f;

    readonly HitBox[] hits = new HitBox[100];

    readonly TableServices services;
    readonly CoreGameController controller;
    readonly CardSkins skins;
    readonly CardViewProvider cards;
    readonly ColumnViewProvider columns;
    readonly AutoPlayRunner autoPlay;
    readonly HandShadow handShadow;

    /// <summary>Hides the table until the camera has found its place; before that the piles would fill the window.</summary>
    readonly Group visibility;

    TutorialEffectView? jokerLight;
    GameMove? gameMove;
    ColumnView? pressedStock;
    bool isLaidOut, isStockBlocked;

    /// <param name="deal">The deal to show.</param>
    /// <param name="services">The services that outlive the deal.</param>
    /// <param name="field">The parent of all cards and piles.</param>
    public GameController(TableDeal deal, TableServices services, SceneObject field)
    {
        this.services = services;
        controller = deal.Controller;
        Field = field;
        visibility = field.Add(new Group { Alpha = 0 });
        skins = new(field.Stage.Host.AssetsFolder, services.Styles);
        cards = new(field, skins, services.Settings);
        columns = new(field, controller.Game, services.Layouts.GetViewData(), cards);
        handShadow = new(field);
        autoPlay = new(this, deal.Hints, controller.Game, services.InputLocker, services.Settings);
        CardsMover = new(this, controller, deal.Hints, deal.HintProvider, columns, cards, services.Settings, services.InputLocker, services.Feedback, deal.Placements);
        CardsMover.MoveApplied += new MoveEffects(cards, services.Settings, ShowsPoints ? new(field) : null).Play;
        WinAnimation = new(controller.Game, this, columns, cards, services.Settings);
    }

    /// <summary>Raised when a press hits no card.</summary>
    public event Action? MissTap;

    /// <summary>Raised when a press picks up cards.</summary>
    public event Action? CardsTaken;

    /// <summary>Raised when that press has ended, whether the cards were played, refused or laid back.</summary>
    public event Action? CardsLetGo;

    /// <summary>Raised with true when auto-solve begins, and with false when it has won.</summary>
    public event Action<bool>? AutoSolveStarted;

    public required GameplayInput Input { get; init; }
    public required TableCamera Camera { get; init; }
    public required ScreenshotMaker Screenshots { get; init; }

    /// <summary>The screen over the table; null for a table that is only displayed.</summary>
    public IGameScreenProvider? Screens { get; init; }

    /// <summary>The parent of all cards and piles.</summary>
    public SceneObject Field { get; }

    public CardsMover CardsMover { get; }
    public CardWinAnimationController WinAnimation { get; }

    /// <summary>The first stock, where the rules have one.</summary>
    public ColumnView? Stock => columns.Stock;

    public bool AreCardsMoving => !isLaidOut || CardsMover.IsMoving || gameMove is { IsLifted: true };

    /// <summary>Whether the results show the board as it was before the celebration.</summary>
    bool ShowsBoardAsWon => controller.Game.GameMode is GameMode.Random or GameMode.LiveOps;

    /// <summary>Points rise from the cards where they depend on the time or the moves.</summary>
    bool ShowsPoints => controller.Game.GameMode != GameMode.Tutorial && (services.Groups.TimeLowersScore || services.Groups.MovesLowerScore);

    public void StartGame()
    {
        if (controller.Game.IsNewGame)
            controller.ApplyBasePoints();
        Run(Begin());
    }

    IEnumerator<Wait> Begin()
    {
        var inputLock = services.InputLocker.LockInput(true);
        try
        {
            yield return Wait.Until(() => Camera.IsFitted);
        }
        finally
        {
            // Releases the lock also when the player leaves early.
            inputLock.Unlock();
        }
        isLaidOut = true;
        Screens?.CurrentGameScreen?.OnGameFieldReady();
        foreach (var card in columns.ColumnViews.SelectMany(column => column.Column.Cards))
            _ = cards[card];
        if (controller.Game.IsNewGame)
        {
            CardsMover.DealCardsAnimation();
            yield break;
        }
        CardsMover.Rest();
        foreach (var column in columns.ColumnViews)
            if (column.Column is Tableau tableau && tableau.GetAutoMove() != null)
                CardsMover.SendHome(tableau);
    }

    /// <summary>Waits for a search for hints, and then until no card is in the air and no window covers the table: what was found may end the deal.</summary>
    public IEnumerator<Wait> WaitFor(Task search)
    {
        yield return Wait.For(search);
        yield return Wait.Until(() => !AreCardsMoving && Screens?.IsCovered != true);
    }

    /// <summary>Takes back the last move; false when there is none, and while the player holds cards or the table plays by itself.</summary>
    public bool Undo()
    {
        if (gameMove is { IsLifted: true } || controller.Game.State == GameState.Finished || !CardsMover.Undo()) return false;
        gameMove = null;
        services.Feedback.OnUndo();
        controller.Game.Stats.UsedUndoCount++;
        return true;
    }

    /// <summary>Starts auto-solve.</summary>
    public void AutoSolve()
    {
        controller.Game.IsAutoSolveStarted = true;
        autoPlay.Run(started => AutoSolveStarted?.Invoke(started));
    }

    /// <summary>Blocks or allows taps on the stock.</summary>
    public void SetBlockWaste(bool isBlocked) => isStockBlocked = isBlocked;

    /// <summary>Whether the player holds the card.</summary>
    public bool IsHeld(CardView view) => gameMove is { IsLifted: true } && gameMove.CardViews.Contains(view);

    public ColumnView GetColumnView(ICardsColumn column) => columns[column.Id];

    public CardView GetCardView(Card card) => cards[card];

    public void ApplyAutoMoveWithMaxMoveDelay(Move autoMove) => CardsMover.SendHome((Tableau)autoMove.Source);

    public void BringJoker(Card joker)
    {
        cards[joker].PutAt(columns.Stock?.Layout.Position ?? Vector2.Zero);
        services.Feedback.OnJoker();
        CardsMover.Lay(null);
        LightJoker(columns[joker.ParentId], services.Settings.Move.MinAnimationDuration);
    }

    /// <summary>Highlights the first pile that has a joker on top.</summary>
    public void ShowJokerEffectHint()
    {
        if (columns.ColumnViews.FirstOrDefault(column => column.Column is Tableau { TopCard.IsJoker: true }) is { } pile) LightJoker(pile, JokerHintDelay);
    }

    public void Celebrate(Action onEnded)
    {
        services.Feedback.OnWin();
        WinAnimation.Start(ShowsBoardAsWon, onEnded);
    }

    /// <summary>Takes a screenshot of the board, also while it is hidden. The caller frees it.</summary>
    public Picture CaptureGameViewAsTexture()
    {
        var wasActive = Field.Active;
        Field.Active = true;
        var corners = cards.Views.Where(view => view.Object.Active).Select(view => Box.At(view.Place, CardView.Size));
        // A won table is empty but for its foundations, so they fill the picture.
        var isWon = controller.Game.Result == GameResult.Won && corners.Any();
        var marked = columns.ColumnViews.Where(column => column.Ground.Enabled);
        if (!isWon) corners = corners.Concat(marked.Select(column => Box.At(column.Layout.Position, CardView.Size)));
        var board = Box.Around([.. corners.SelectMany(box => new[] { box.Min, box.Max })]);
        var picture = Screenshots.CaptureGameViewAsTexture(board, withVignette: !ShowsBoardAsWon, isCentred: isWon || Camera.IsOneRow);
        Field.Active = wasActive;
        return picture;
    }

    /// <summary>Empties the table behind the results.</summary>
    public void HideCardsAndColumns() => Field.Active = false;

    protected override void OnCreated()
    {
        services.Styles.Changed += cards.DressAll;
        services.Hand.Changed += LayOut;
        Input.PointerDown += OnPointerDown;
        Input.PointerMoved += OnPointerMoved;
        Input.PointerUp += OnPointerUp;
        Input.PointerClick += OnPointerClick;
        Camera.Fitted += OnFitted;
        controller.Game.OnGameStateChanged += OnGameStateChanged;
        // Locks left over from the last scene would otherwise never be released.
        services.InputLocker.UnlockInput();
    }

    protected override void OnDestroyed()
    {
        Camera.Fitted -= OnFitted;
        controller.Game.OnGameStateChanged -= OnGameStateChanged;
        services.Styles.Changed -= cards.DressAll;
        services.Hand.Changed -= LayOut;
    }

    void LightJoker(ColumnView pile, float delay)
    {
        jokerLight ??= TutorialEffectView.Build(Field.AddChild("Joker light"));
        Moves.Later(delay, () => jokerLight.StartAnimation(pile, isFirst: false)).On(this);
    }

    void FitPiles()
    {
        columns.ViewData = Camera.Layout;
        foreach (var column in columns.ColumnViews)
            column.SetBottom(Camera.Bottom);
    }

    /// <summary>Moves the cards to the layout for the chosen hand.</summary>
    void LayOut()
    {
        FitPiles();
        CardsMover.Lay(null);
    }

    void OnFitted()
    {
        visibility.Alpha = 1;
        skins.IsCompact = Camera.IsOneRow;
        cards.DressAll();
        FitPiles();
        if (WinAnimation.IsPlaying) WinAnimation.ResizeWellDoneText();
        if (isLaidOut && controller.Game.Result != GameResult.Won)
            CardsMover.PutAll();
    }

    /// <summary>Cards that the player still holds at the deal's end go back: the release comes too late, or isn't heard.</summary>
    void OnGameStateChanged(GameState state)
    {
        if (state == GameState.Finished) Input.Abandon();
    }

    void OnPointerDown(Vector2 position)
    {
        gameMove = null;
        pressedStock = null;
        // What follows a deal may wait for a window to close, and the cards stay as they are.
        if (controller.Game.State == GameState.Finished) return;
        pressedStock = GetStock(position);
        if (GetCardView(position) is not { } view)
        {
            MissTap?.Invoke();
            return;
        }
        if (!controller.CanTakeCard(view.Card) || controller.Game.ColumnProvider.GetColumn(view.Card.ParentId).GetMove(view.Card) is not { } move) return;
        CardsTaken?.Invoke();
        gameMove = new(position, move, move.Cards.Select(card => cards[card]), handShadow);
    }

    void OnPointerMoved(Vector2 position)
    {
        if (gameMove is not { } held) return;
        var lifts = !held.IsLifted;
        held.MoveToPosition(position);
        if (lifts)
            columns[held.Move.Source.Id].HideInvisibleCards();
    }

    void OnPointerUp(Vector2 position)
    {
        var dropped = gameMove;
        gameMove = null;
        if (Input.IsAbandoned)
            CardsMover.Lay(null, MoveType.TurnBack);
        else if (dropped == null)
            TryDeal(position);
        else
            Drop(dropped);
        handShadow.Fall();
        if (dropped != null) CardsLetGo?.Invoke();
    }

    void OnPointerClick(Vector2 position)
    {
        var tapped = gameMove;
        gameMove = null;
        // The second click was meant for the card that has left already, not for what lies there now.
        if (Input.IsDoubleClick || Input.IsAbandoned)
            CardsMover.Lay(null);
        else if (tapped == null)
            TryDeal(position);
        else
            CardsMover.TryAutoMove(tapped);
        handShadow.Fall();
        if (tapped != null) CardsLetGo?.Invoke();
    }

    void Drop(GameMove dropped)
    {
        var column = GetDropColumn(dropped);
        var fits = controller.CanMove(dropped.Move, column?.Column);
        // Cards that were let go near their own pile are meant to stay, unless a pile above or below it takes them.
        if (IsInLine(dropped, columns[dropped.Move.Source.Id]) && !(fits && IsInLine(dropped, column!)))
        {
            CardsMover.Lay(null, MoveType.TurnBack);
            return;
        }
        if (column == null || !fits)
        {
            CardsMover.Refuse(dropped, column);
            return;
        }
        dropped.Move.Target = column.Column;
        CardsMover.ApplyMove(dropped.Move);
    }

    /// <summary>Deals from the stock if the press began and ended there.</summary>
    void TryDeal(Vector2 position)
    {
        if (isStockBlocked || pressedStock is not { } stock || GetStock(position) != stock) return;
        var move = stock.Column.GetMove(null);
        if (move is { Count: > 0 })
            CardsMover.ApplyMove(move);
        else
            CardsMover.InvokeMoveFailed(move, stock);
    }

    ColumnView? GetStock(Vector2 position)
    {
        var count = Stage.HitBoxes.At(position, TableLayers.ColumnHits, hits);
        for (var i = 0; i < count; i++)
            if (hits[i].Get<ColumnView>() is { Column.ColumnType: ColumnType.Waste } stock) return stock;
        return null;
    }

    /// <summary>The card on top of those at a place.</summary>
    CardView? GetCardView(Vector2 position)
    {
        CardView? found = null;
        var count = Stage.HitBoxes.At(position, TableLayers.CardHits, hits);
        for (var i = 0; i < count; i++)
        {
            // A run on its way home is out of reach, and must not hide the piles under it.
            if (hits[i].Get<CardView>() is not { } view || columns[view.Card.ParentId].Column.ColumnType == ColumnType.Foundation) continue;
            if (found == null || view.IsOver(found)) found = view;
        }
        return found;
    }

    /// <summary>Whether the cards are over, above or below a pile, and hardly beside it.</summary>
    static bool IsInLine(GameMove dropped, ColumnView pile) =>
        MathF.Abs(dropped.CardViews[0].Object.Position.X - pile.Object.Position.X) < CardView.Size.X / 3;

    /// <summary>The nearest of the piles under the cards that takes them; if none does, any that lies there.</summary>
    ColumnView? GetDropColumn(GameMove dropped)
    {
        var view = dropped.CardViews[0];
        var count = Stage.HitBoxes.In(Box.At(view.Object.Position, CardView.Size), TableLayers.ColumnHits, hits);
        ColumnView? nearest = null, any = null;
        var least = float.MaxValue;
        for (var i = 0; i < count; i++)
        {
            var column = hits[i].Get<ColumnView>()!;
            any ??= column;
            var distance = Vector2.DistanceSquared(column.Object.Position, view.Object.Position);
            if (distance < least && controller.CanMove(dropped.Move, column.Column))
                (nearest, least) = (column, distance);
        }
        return nearest ?? any;
    }
}
