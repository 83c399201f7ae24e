using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Adds labelled controls to a column. Each shows a value, stores what the developer enters, and then reports the edit.</summary>
/// <param name="Column">Where the controls stand.</param>
/// <param name="OnEdited">Called after each value was stored.</param>
public sealed record EditorForm(SceneObject Column, Action OnEdited)
{
    public void AddInt(string label, int value, Action<int> store, bool commitsEachKey = false) =>
        new IntField(Column, label, value) { CommitsEachKey = commitsEachKey }.ValueChanged += Storing(store);

    public void AddCheck(string label, bool isOn, Action<bool> store) => Column.AddCheck(label, isOn, Storing(store));

    public void AddRuleValue(string label, RuleValue value, Action<RuleValue> store) =>
        new GuiRuleValue(Column, label, value).ValueChanged += Storing(store);

    public void AddRanks(string label, CardRank value, Action<CardRank> store) =>
        new GuiCardRankDropDown(Column.AddFormRow(label), value).ValueChanged += Storing(store);

    public GuiPosition2DField AddPosition(string label, Vector2 value, Action<Vector2> store)
    {
        var field = new GuiPosition2DField(Column, label, value);
        field.PositionChanged += Storing(store);
        return field;
    }

    /// <summary>Returns a handler that stores a value and reports the edit.</summary>
    public Action<T> Storing<T>(Action<T> store) => value =>
    {
        store(value);
        OnEdited();
    };

    /// <summary>Returns a form for a new column inside this one.</summary>
    public EditorForm AddPart(string name) => this with { Column = Column.AddToolColumn(name) };

    public void Clear() => Column.DestroyChildren();
}
