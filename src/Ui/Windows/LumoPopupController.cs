/*
 * Fills a popup's captions and buttons from one stored message. Open must come first, because
 * showing, subscribing and language changes all read that message. Texts are looked up by key at
 * each show and language change, and the click handlers added here are dropped by the view's
 * OnUnsubscribe.
 */
namespace Corvane.Ui;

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
        // Without a second button the handler is null, and adding null changes nothing.
        View.Button2.Clicked += data.Button2Data?.ButtonClick;
    }

    void Write()
    {
        View.Title.Text = TextOf(data!.TitleKey);
        View.Text.Text = TextOf(data.TextKey);
        View.Button1Text.Text = TextOf(data.Button1Data.ButtonTextKey);
        // Set on each write, so a message with two buttons brings back the button that an earlier
        // message hid.
        View.Button2.Object.Active = data.Button2Data != null;
        if (data.Button2Data != null) View.Button2Text.Text = TextOf(data.Button2Data.ButtonTextKey);
    }

    string TextOf(string key) => Localization?.GetText(key) ?? "";
}
