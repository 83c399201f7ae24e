/*
 * Builds the popup's dialog and hands its captions and buttons to the controller. Sort applies
 * each message's drawing order, and OnUnsubscribe removes the click handlers that the controller
 * added.
 */
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A title, a text and one or two buttons.</summary>
public sealed class LumoPopupView : AbstractWindowView
{
    public required Caption Title { get; init; }
    public required Caption Text { get; init; }
    public required Button Button1 { get; init; }
    public required Button Button2 { get; init; }

    internal Caption Button1Text => Button1.Object.GetBelow<Caption>(withInactive: true)!;
    /// <summary>
    /// Searches inactive objects too, since the second button is switched off for messages without
    /// data for it.
    /// </summary>
    internal Caption Button2Text => Button2.Object.GetBelow<Caption>(withInactive: true)!;

    public static LumoPopupView Build(SceneObject window)
    {
        var sheet = window.AddDialog();
        return window.Add(new LumoPopupView
        {
            Title = sheet.AddTitle(),
            Text = sheet.AddNote(),
            Button1 = sheet.AddFilledButton(),
            Button2 = sheet.AddSoftButton(),
        });
    }

    internal void Sort(LumoPopupData message)
    {
        // With OverrideSorting and SortingOrder 5, this is the canvas's sorting with only Order
        // changed to 5. Otherwise it is null, which clears what an earlier message set.
        Sorting? own = message.OverrideSorting && Object.GetAbove<Canvas>() is { } canvas ? canvas.Sorting with { Order = message.SortingOrder } : null;
        foreach (var graphic in Object.GetAllBelow<Graphic>(withInactive: true)) graphic.Sorting = own;
    }

    protected internal override void OnUnsubscribe()
    {
        Button1.ClearClicked();
        Button2.ClearClicked();
    }
}
