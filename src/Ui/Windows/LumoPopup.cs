using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A button of a message. What it does also closes the message.</summary>
public sealed record LumoPopupButtonData(string ButtonTextKey, Action? ButtonClick);

/// <summary>A message: the keys of its texts, and one or two buttons.</summary>
/// <param name="TitleKey">The title.</param>
/// <param name="TextKey">What it says.</param>
/// <param name="ScreenId">The window's name in analytics events.</param>
/// <param name="Button1Data">The filled button.</param>
/// <param name="Button2Data">The soft button below it, if there is one.</param>
/// <param name="OverrideSorting">Whether the message has its own place in the drawing order.</param>
/// <param name="SortingOrder">That place.</param>
public sealed record LumoPopupData(
    string TitleKey,
    string TextKey,
    string ScreenId,
    LumoPopupButtonData Button1Data,
    LumoPopupButtonData? Button2Data = null,
    bool OverrideSorting = false,
    int SortingOrder = 0);

/// <summary>Shows a message over whatever is on screen: <c>windows.Open&lt;LumoPopupController, LumoPopupData&gt;(message, isPopup: true)</c>.</summary>
public class LumoPopupController : AbstractWindowController<LumoPopupView>, IOpen<LumoPopupData>
{
    LumoPopupData? data;

    public override string ScreenId => data?.ScreenId!;

    /// <summary>Where the texts come from; a module may have texts of its own.</summary>
    protected ITexts? Localization { get; set; }

    public void Open(LumoPopupData message)
    {
        data = message;
        View.Sort(message);
    }

    protected override void OnInit() => Localization = ModuleTexts.Of(View.Object);

    protected override void OnShow(bool playAnimation, Action? onComplete)
    {
        Write();
        base.OnShow(playAnimation, onComplete);
    }

    protected override void OnLanguageChanged(string languageCode) => Write();

    protected override void OnSubscribe()
    {
        View.Button1.Clicked += data!.Button1Data.ButtonClick;
        View.Button2.Clicked += data.Button2Data?.ButtonClick;
    }

    void Write()
    {
        View.Title.Text = TextOf(data!.TitleKey);
        View.Text.Text = TextOf(data.TextKey);
        View.Button1Text.Text = TextOf(data.Button1Data.ButtonTextKey);
        View.Button2.Object.Active = data.Button2Data != null;
        if (data.Button2Data != null) View.Button2Text.Text = TextOf(data.Button2Data.ButtonTextKey);
    }

    string TextOf(string key) => Localization?.GetText(key) ?? "";
}

/// <summary>A title, a text and one or two buttons.</summary>
public sealed class LumoPopupView : AbstractWindowView
{
    public required Caption Title { get; init; }
    public required Caption Text { get; init; }
    public required Button Button1 { get; init; }
    public required Button Button2 { get; init; }

    internal Caption Button1Text => Button1.Object.GetBelow<Caption>(withInactive: true)!;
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
        Sorting? own = message.OverrideSorting && Object.GetAbove<Canvas>() is { } canvas ? canvas.Sorting with { Order = message.SortingOrder } : null;
        foreach (var graphic in Object.GetAllBelow<Graphic>(withInactive: true)) graphic.Sorting = own;
    }

    protected internal override void OnUnsubscribe()
    {
        Button1.ClearClicked();
        Button2.ClearClicked();
    }
}
