using System.Numerics;
using System.Text.Json.Serialization;

namespace Corvane.Game.Engine;

/// <summary>A patience game as data: its deck, its columns, and how cards may lie and move. People edit it as JSON.</summary>
public sealed class GameRules
{
    /// <summary>The suits of one deck. They count for the size only: a deal brings its own cards.</summary>
    public CardSuit Suits;
    public int DecksCount;
    public FoundationData[] Foundations = [];
    public WasteData[] Wastes = [];
    public TableauData[] Tableaux = [];
    public FreeCellData[] FreeCells = [];
    [JsonRequired] public StackFormation StackFormation;
    [JsonRequired] public StackMovement StackMovement;

    /// <summary>Which columns take a single card.</summary>
    public PlaceRuleMatrix SingleCardMatrix = new();

    /// <summary>Which columns take two or more cards at once.</summary>
    public PlaceRuleMatrix StackMatrix = new();

    /// <summary>Whether complete runs go home by themselves, as in Spider, rather than card by card from the player's hand.</summary>
    [JsonIgnore]
    public bool SendsRunsHome => Tableaux is [{ IsAutoMoveFullStack: true }, ..];

    public int GetCardsCount() => BitOperations.PopCount((uint)Suits) * DecksCount * CorvaneConst.Ranks.Length;
}

/// <summary>How two cards must compare: alike, different, or either. 0 lets no card pass, so a rules file must state the value.</summary>
[Flags]
public enum RuleValue
{
    Yes = 1,
    No = 2,
}

/// <summary>What makes a card fit on a tableau card.</summary>
public struct StackFormation
{
    public int FormationMax;
    public bool IsAscend;
    [JsonRequired] public RuleValue SameColor;
    [JsonRequired] public RuleValue SameSuit;
}

/// <summary>What makes cards a run that moves as one.</summary>
public struct StackMovement
{
    public int MovableMax;
    public bool FreeCellDepended;
    public bool IsAscend;
    [JsonRequired] public RuleValue SameColor;
    [JsonRequired] public RuleValue SameSuit;
}

/// <summary>One column of the rules. Its id is for people to read: columns are numbered again when a deal is made.</summary>
public abstract class ColumnData
{
    public int Id;
    public ColumnType ColumnType;
    public int MaxCards = 511;
}

/// <summary>A column that takes only some ranks while it is empty.</summary>
public abstract class RankDependedColumnData : ColumnData
{
    public CardRank StartRanks;
}

public sealed class FoundationData : RankDependedColumnData
{
    public bool IsSameSuit;
    public bool IsAscend;
}

public sealed class TableauData : RankDependedColumnData
{
    /// <summary>One entry for each card dealt here, from the bottom up: 0 face down, 1 face up.</summary>
    public byte[] CardStates = [];

    /// <summary>Whether a complete run goes to a foundation by itself.</summary>
    public bool IsAutoMoveFullStack;
}

public sealed class FreeCellData : RankDependedColumnData;

public sealed class WasteData : ColumnData
{
    public int DrawCount;

    /// <summary>Whether a click deals to the tableaux, rather than opening cards in place.</summary>
    public bool IsAutoDistribute;
    public int PassLimit;
}
