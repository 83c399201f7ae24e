using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Shows each logged exception with its stack trace, in front of everything else.</summary>
public sealed class ErrorPopup(SceneObject root, Caption errorMessage, Caption stackTrace) : Component, IEscapeBlocker
{
    const float Width = 720, Height = 400, Margin = 16;

    string currentError = "";

    public bool BlocksEscape => root.Active;

    /// <summary>Builds the popup, hidden, over the whole of <paramref name="o"/>.</summary>
    public static ErrorPopup Build(SceneObject o)
    {
        var root = o.Fill().AddChild("Dim").Fill();
        root.Active = false;
        root.Add(new Panel(Color.Black.Alpha(0.45f)));
        root.Add(new Column { Align = new(0.5f), Padding = Margins.All(Margin) });

        var sheet = root.AddChild("Sheet");
        sheet.Add(ToolColors.FloatingSheet(corner: 20));
        sheet.Add(new Column { StretchesWidth = true, Spacing = 12, Padding = Margins.All(24) });
        sheet.Add(new SizeHint { MinWidth = 0, PreferredWidth = Width, PreferredHeight = Height, FlexibleWidth = 0, FlexibleHeight = 0 });
        var texts = sheet.AddToolScroll(spacing: 12);
        var popup = o.Add(new ErrorPopup(root, texts.AddLabel(color: ToolColors.Error, size: 17, weight: 700), texts.AddRemark()));

        var buttons = sheet.AddToolRow("Buttons");
        buttons.AddChild("Gap").Stretched();
        buttons.AddToolButton("Copy", popup.OnCopyPressed).Object.Sized(96, ToolLayout.ControlHeight);
        buttons.AddToolButton("OK", popup.OnOkPressed, isFilled: true).Object.Sized(96, ToolLayout.ControlHeight);
        return popup;
    }

    /// <summary>Begins to listen to the log.</summary>
    public void Init() => Object.Add(new LogFeed(OnLogReceived));

    public void OnLogReceived(string condition, string stacktrace, LogType type)
    {
        if (type != LogType.Exception) return;

        // The error may have left the white overlay up. While it is still fading in, a scene change waits for it, so it stays.
        if (WhiteUI.Instance is { IsFading: false, BlocksEscape: true } white) white.FadeOut();
        errorMessage.Text = condition;
        stackTrace.Text = stacktrace;
        currentError = $"{condition} \n {stacktrace}";
        root.Active = true;
    }

    public void OnOkPressed() => root.Active = false;

    public void OnCopyPressed() => Stage.Host.Clipboard = currentError;

    /// <summary>Late, so that the windows behind the popup have let this Escape pass.</summary>
    protected override void OnLateUpdate()
    {
        if (Stage.Input.WentDown(Key.Escape)) OnOkPressed();
    }
}
