using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Chooses a set of ranks: none, any, or some.</summary>
public sealed class GuiCardRankDropDown(SceneObject row, CardRank value) : GuiEnumDropDown<CardRank>(row, value)
{
    /// <summary>All thirteen ranks. <see cref="CardRank.Everything"/> would match no card.</summary>
    public const CardRank Any = CardRank.Joker;

    protected override IEnumerable<CardRank> Items => [CardRank.None, Any, .. CorvaneConst.Ranks];

    protected override string ValueToString(CardRank value) => value == Any ? "Any" : value.ToString();

    protected override bool IsOn(CardRank item) => item == CardRank.None ? Value == item : Value.HasFlag(item);

    protected override CardRank OnItemClick(CardRank item, bool isOn) =>
        item == CardRank.None ? CardRank.None : (isOn ? Value | item : Value & ~item) & Any;
}
