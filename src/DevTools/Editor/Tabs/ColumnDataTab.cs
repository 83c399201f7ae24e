/*
 * Builds the form for the column behind one view on the table, starting with the fields that all
 * columns have and adding others by testing the column's class. An edit is stored in the column
 * data first; the form's callback then marks the document as changed and reviews the column again
 * for the note. The position alone goes through the view, and is read back from it on each update.
 */
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The fields of one column: those that all have, and those of its type.</summary>
public sealed class ColumnDataTab(GameEditorController controller, GameEditorColumnView view) : Component
{
    /// <summary>
    /// Null until OnStarted has built the form, hence the null check in OnUpdate.
    /// </summary>
    GuiPosition2DField? position;

    protected override void OnStarted()
    {
        var fields = Object.AddToolColumn("Data");
        var note = new ValidityNote(Object);
        var form = new EditorForm(fields, () =>
        {
            controller.SetChanged();
            note.Show(view.ColumnData.Review());
        });

        var column = view.ColumnData;
        // The place is stored in the view, then the controller updates the column positions, and
        // only then does the form report the edit.
        position = form.AddPosition("Position", view.Place, place =>
        {
            view.Place = place;
            controller.UpdateColumnPositions();
        });
        form.AddInt("Max cards", column.MaxCards, value => column.MaxCards = value, commitsEachKey: true);
        // These tests aren't exclusive: a column that has start ranks can also get the fields of
        // its own class below.
        if (column is RankDependedColumnData ranked) form.AddRanks("Start ranks", ranked.StartRanks, ranks => ranked.StartRanks = ranks);
        if (column is FoundationData foundation) AddFoundationFields(form, foundation);
        if (column is TableauData tableau) AddTableauFields(form, tableau);
        if (column is WasteData waste) AddWasteFields(form, waste);
        if (column is RankDependedColumnData) fields.AddRemark("In play, the first column of each type decides what may be put on all of them.");
        // The form's callback runs only after an edit, so the first review has to be shown here.
        note.Show(column.Review());
    }

    /// <summary>Follows a drag.</summary>
    protected override void OnUpdate() => position?.Position = view.Place;

    static void AddFoundationFields(EditorForm form, FoundationData foundation)
    {
        form.AddCheck("Same suit", foundation.IsSameSuit, isOn => foundation.IsSameSuit = isOn);
        form.AddCheck("Ascending", foundation.IsAscend, isOn => foundation.IsAscend = isOn);
    }

    static void AddTableauFields(EditorForm form, TableauData tableau)
    {
        var states = new FormField(form.Column, "Card states", string.Concat(tableau.CardStates), width: 184);
        // Judges one typed character at a time; a refused one leaves the reason on display until
        // the next accepted character or edit clears it.
        states.Field.Accepts = typed =>
        {
            var isState = typed is '0' or '1';
            states.Refuse(isState ? null : "Only 0 and 1.");
            return isState;
        };
        states.Field.Edited += text =>
        {
            states.Refuse(null);
            // An edit that leaves the digits as they were must not mark the document as changed.
            if (text == string.Concat(tableau.CardStates)) return;
            // The text "001" becomes the bytes 0, 0, 1, and an empty text an empty array.
            tableau.CardStates = [.. text.Select(state => state == '0' ? (byte)0 : (byte)1)];
            form.OnEdited();
        };
        form.Column.AddRemark("One digit for each card dealt: 0 face down, 1 face up.");
        form.AddCheck("A complete run goes home by itself", tableau.IsAutoMoveFullStack, isOn => tableau.IsAutoMoveFullStack = isOn);
    }

    static void AddWasteFields(EditorForm form, WasteData waste)
    {
        form.AddInt("Draw count", waste.DrawCount, value => waste.DrawCount = value);
        form.AddInt("Pass limit", waste.PassLimit, value => waste.PassLimit = value);
        form.AddCheck("Deals to the tableaux", waste.IsAutoDistribute, isOn => waste.IsAutoDistribute = isOn);
        form.Column.AddRemark("Draw count and pass limit are stored, but the game doesn't read them.");
    }
}
