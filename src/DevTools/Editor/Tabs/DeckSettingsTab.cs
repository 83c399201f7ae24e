/*
 * Edits the suits as flags and the decks as a number, and shows the resulting card count, which is
 * refreshed after each edit.
 */
using Corvane.Game.Engine;

namespace Corvane.DevTools;

/// <summary>Edits the suits and the number of decks.</summary>
public sealed class DeckSettingsTab(GameEditorController controller) : GameEditorTab(controller)
{
    /// <summary>More than any table holds; it keeps the card count from overflowing.</summary>
    const int MostDecks = 9999;

    public override string Title => "Deck";

    public override string? ValidateRules() => Rules.ReviewDeck();

    protected override void OnUpdateValues(EditorForm form)
    {
        form.Column.AddHeading("The suits of one deck");
        var deck = form.AddPart("Fields");
        form.Column.AddDivider();
        var count = form.Column.AddHeading("");
        // Handlers call the OnEdited of the form that made them, so this copy must exist before
        // the controls are added. It reports the edit first and then refreshes the count.
        deck = deck with { OnEdited = form.OnEdited + ShowCount };

        // Ticking a suit sets its flag and unticking clears that flag alone, leaving the other
        // suits as they are.
        foreach (var suit in CorvaneConst.Suits)
            deck.AddCheck(suit.ToString(), Rules.Suits.HasFlag(suit), isOn => Rules.Suits = isOn ? Rules.Suits | suit : Rules.Suits & ~suit);
        var decks = new IntField(deck.Column, "Decks", Rules.DecksCount) { Check = value => value > MostDecks ? $"At most {MostDecks} decks." : null };
        decks.ValueChanged += deck.Storing<int>(value => Rules.DecksCount = value);
        ShowCount();

        void ShowCount() => count.Text = $"Cards: {Rules.GetCardsCount()}";
    }
}
