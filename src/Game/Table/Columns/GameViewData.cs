using System.Numerics;
using System.Text.Json.Serialization;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>How the cards of a column lie: by a fixed offset, or one step from card to card.</summary>
public enum CardPositionType
{
    Equals = 0,

    /// <summary>The offset times the card's place.</summary>
    RegularOffset = 1,

    /// <summary>One step from the card before.</summary>
    PreviousOffset = 2,
}

/// <summary>Where some cards of a column lie, by their places and faces.</summary>
public sealed class CardPositionRules
{
    public int StartPlace;
    public int EndPlace;

    /// <summary>The cards meant: face-up 1, face-down 2, all 0 or 3.</summary>
    public int CardOpened;

    public Vector2 ParentPositionOffset;
    public CardPositionType PositionType;

    /// <summary>Whether places are counted from the top of the pile.</summary>
    public bool IsReverse;

    public bool Covers(Card card, int place, int count) =>
        (CardOpened == 0 || (CardOpened & (card.IsOpened ? 1 : 2)) != 0) &&
        Counted(place, count) is var counted && counted >= StartPlace && counted <= EndPlace;

    public int Counted(int place, int count) => IsReverse ? count - 1 - place : place;
}

/// <summary>One layout of the table: where each column stands, and how its cards lie.</summary>
public sealed class GameViewData
{
    [JsonInclude, JsonPropertyName("_cameraPosition")]
    Vector2 cameraPosition;

    [JsonInclude, JsonPropertyName("_cameraOrthographicSize")]
    float cameraOrthographicSize;

    [JsonInclude, JsonPropertyName("_deviceType")]
    TypeOfMobileDevice deviceType = TypeOfMobileDevice.All;

    [JsonInclude, JsonPropertyName("_isLandscape")]
    RuleValue isLandscape = RuleValue.Yes | RuleValue.No;

    [JsonInclude, JsonPropertyName("_columnPositions")]
    Vector2[] columnPositions = [];

    [JsonInclude, JsonPropertyName("_sortingOrders")]
    int[] sortingOrders = [];

    [JsonInclude, JsonPropertyName("_cardsWinAnimTarget")]
    Vector2 cardsWinAnimTarget = Vector2.Zero;

    [JsonInclude, JsonPropertyName("_columnTypeRules")]
    List<ColumnTypeCardPositions> columnTypeRules = [];

    /// <summary>The middle of the view in which the layout is edited. In play the camera fits itself to the window.</summary>
    public Vector2 CameraPosition { get => cameraPosition; set => cameraPosition = value; }

    /// <summary>Half the height of that view.</summary>
    public float CameraOrthographicSize { get => cameraOrthographicSize; set => cameraOrthographicSize = value; }

    /// <summary>The devices that the layout was made for.</summary>
    public TypeOfMobileDevice DeviceType { get => deviceType; set => deviceType = value; }

    /// <summary>Whether it was made for wide windows, tall ones or both.</summary>
    public RuleValue IsLandscape { get => isLandscape; set => isLandscape = value; }

    /// <summary>The place of each column, by its id.</summary>
    public Vector2[] ColumnPositions { get => columnPositions; set => columnPositions = value; }

    /// <summary>The place of each column's first card in the drawing order, by its id.</summary>
    public int[] SortingOrders { get => sortingOrders; set => sortingOrders = value; }

    public List<ColumnTypeCardPositions> ColumnTypeRules { get => columnTypeRules; set => columnTypeRules = value; }

    /// <summary>Where the cards come from when a deal begins, and go to when it is won.</summary>
    public Vector2 CardsWinAnimTarget { get => cardsWinAnimTarget; set => cardsWinAnimTarget = value; }

    /// <summary>The rectangle around the places of all columns.</summary>
    public Box Places
    {
        get
        {
            var places = Box.Around(columnPositions);
            return new(places.Min - CardView.Size / 2, places.Max + CardView.Size / 2);
        }
    }

    public ColumnViewData GetColumnViewData(ICardsColumn column) => new(
        column.Id < columnPositions.Length ? columnPositions[column.Id] : throw new InvalidDataException($"The layout has no place for column {column.Id}."),
        column.Id < sortingOrders.Length ? sortingOrders[column.Id] : 0,
        columnTypeRules.Find(rules => rules.ColumnType == column.ColumnType)?.CardRules ?? []);

    public sealed class ColumnTypeCardPositions
    {
        public ColumnType ColumnType;
        public List<CardPositionRules> CardRules = [];
    }
}

/// <summary>The layout of one column.</summary>
/// <param name="Position">Where its first card lies.</param>
/// <param name="SortingOrder">The place of its first card in the drawing order.</param>
/// <param name="CardRules">How its cards lie; the first rule that covers a card decides.</param>
public sealed record ColumnViewData(Vector2 Position, int SortingOrder, List<CardPositionRules> CardRules)
{
    /// <summary>The step from a face-up card to the next one.</summary>
    public Vector2? OpenedStep { get; } = StepOf(CardRules, 1);

    /// <summary>The step from a face-down card to the next one.</summary>
    public Vector2? ClosedStep { get; } = StepOf(CardRules, 2);

    /// <summary>Where a card lies that takes no step from the one before.</summary>
    public Vector2 GetCardPosition(ICardsColumn column, Card card, int place)
    {
        foreach (var rule in CardRules)
        {
            if (!rule.Covers(card, place, column.CardsCount)) continue;
            var times = rule.PositionType == CardPositionType.RegularOffset ? rule.Counted(place, column.CardsCount) : 1;
            return Position + rule.ParentPositionOffset * times;
        }
        return Position;
    }

    static Vector2? StepOf(List<CardPositionRules> rules, int face) => rules
        .FindLast(rule => rule.PositionType == CardPositionType.PreviousOffset && (rule.CardOpened & face) != 0)?.ParentPositionOffset;
}
