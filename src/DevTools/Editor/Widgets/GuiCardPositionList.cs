/*
 * Edits the caller's list of card-position rules in place, with a chip for each rule and the
 * fields of the chip that is on. Build makes the first chips; from then on a chip's Changed event
 * leads to Select, which empties the field part and fills it for the chosen rule. Add and Remove
 * change the same list and then call OnEdited, so that the form's owner hears of it.
 */
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The card-position rules of one type of column, and the fields of the selected rule.</summary>
public sealed class GuiCardPositionList
{
    readonly List<CardPositionRules> rules;
    readonly SceneObject items;
    readonly ToggleGroup group;
    readonly Button removeButton;
    readonly EditorForm fields;
    (CardPositionRules Rule, Toggle Item)? selected;

    GuiCardPositionList(EditorForm form, List<CardPositionRules> rules)
    {
        this.rules = rules;
        items = form.Column.AddChild("Items");
        items.Add(new Grid { Columns = 3, CellSize = new(112, ToolLayout.ControlHeight), Spacing = new(6) });
        group = items.Add(new ToggleGroup { MustHaveOne = false });

        var buttons = form.Column.AddToolRow("Buttons", spacing: 6);
        buttons.AddToolButton("Add rule", Add);
        removeButton = buttons.AddToolButton("Remove rule", Remove);
        removeButton.Usable = false;
        fields = form.AddPart("Rule");
    }

    public static void Build(EditorForm form, List<CardPositionRules> rules)
    {
        form.Column.AddDivider();
        var list = new GuiCardPositionList(form, rules);
        foreach (var rule in rules) list.AddItem(rule);
    }

    static string GetTitle(CardPositionRules rule) => $"Cards {rule.StartPlace}..{rule.EndPlace}";

    static void AddFields(EditorForm form, CardPositionRules rule)
    {
        form.Column.AddDivider();
        form.AddInt("Start place", rule.StartPlace, value => rule.StartPlace = value);
        form.AddInt("End place", rule.EndPlace, value => rule.EndPlace = value);
        form.AddPosition("Offset", rule.ParentPositionOffset, offset => rule.ParentPositionOffset = offset);
        form.AddRuleValue("Face up", (RuleValue)rule.CardOpened, value => rule.CardOpened = (int)value);
        // A PreviousOffset rule shows unticked and keeps its type while this is left alone.
        // Ticking stores RegularOffset and unticking then stores Equals, so PreviousOffset can't
        // be chosen again here.
        form.AddCheck("Regular offset", rule.PositionType == CardPositionType.RegularOffset,
            isOn => rule.PositionType = isOn ? CardPositionType.RegularOffset : CardPositionType.Equals);
        form.AddCheck("Count places from the top", rule.IsReverse, isOn => rule.IsReverse = isOn);
        if (rule.PositionType == CardPositionType.PreviousOffset)
            form.Column.AddRemark("This rule steps from the card before, until Regular offset is switched.");
    }

    Toggle AddItem(CardPositionRules rule)
    {
        var item = items.AddChip(GetTitle(rule), group);
        item.Changed += isOn => Select(isOn ? (rule, item) : null);
        return item;
    }

    void Select((CardPositionRules Rule, Toggle Item)? chosen)
    {
        selected = chosen;
        removeButton.Usable = chosen != null;
        fields.Clear();
        if (chosen is not var (rule, item)) return;

        var title = item.Object.GetBelow<Caption>()!;
        // The form's own handler runs first, then the chip is renamed: when the end place goes
        // from 3 to 5, "Cards 0..3" becomes "Cards 0..5".
        AddFields(fields with { OnEdited = fields.OnEdited + (() => title.Text = GetTitle(rule)) }, rule);
    }

    void Add()
    {
        rules.Add(new());
        // AddItem has already subscribed to Changed, so switching the chip on runs Select and
        // opens the new rule's fields.
        AddItem(rules[^1]).IsOn = true;
        fields.OnEdited();
    }

    void Remove()
    {
        if (selected is not var (rule, item)) return;

        rules.Remove(rule);
        item.Object.Destroy();
        // Takes away the fields, whose handlers would otherwise go on writing to a rule that has
        // left the list.
        Select(null);
        fields.OnEdited();
    }
}
