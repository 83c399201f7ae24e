using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>The small aids on one sheet: frame rate, test notifications, screenshots and the level cipher.</summary>
sealed class ChecksPanel(GuiFpsView frameRate, INotificationsScheduleFacade notifications, ILocalizationController texts, MenuIteratorMock screenshots)
{
    bool hasSet;

    public void Build(SceneObject column)
    {
        column.AddCheck("Show the frame rate", frameRate.Enabled, frameRate.Show);
        AddNotifications(column);
        AddScreenshots(column);
        column.AddDivider();
        AddCipher(column);
    }

    static void AddCipher(SceneObject column)
    {
        var test = column.Add(new EncryptTest());
        column.AddHeading("Level cipher");
        Add("Encipher", text => test.TextForEncrypt = text, () => test.TextEncryptable);
        Add("Decipher", text => test.TextForDecrypt = text, () => test.TextDecryptable);

        void Add(string label, Action<string> write, Func<string?> read)
        {
            var field = column.AddFormRow(label).AddToolField(width: 240);
            var result = SelfHidingMessage.AddTo(column);
            field.Edited += text =>
            {
                write(text);
                test.Refresh();
                if (read() is { } answer) result.Show(answer);
                else result.ShowError("This is no text of the cipher.");
            };
        }
    }

    void AddNotifications(SceneObject column)
    {
        var test = column.Add(new TestNotify(notifications));
        var button = column.AddToolButton("Schedule test notifications", test.Refresh);
        var message = SelfHidingMessage.AddTo(column);
        button.Clicked += () => message.Show($"{column.Stage.Host.Reminders.Scheduled.Count} are scheduled.");
    }

    void AddScreenshots(SceneObject column)
    {
        var button = column.AddToolButton("Take a screenshot");
        var message = SelfHidingMessage.AddTo(column);
        button.Clicked += () =>
        {
            Capture(column.GetAbove<Canvas>()!);
            message.Show($"Written to {screenshots.LastFile}");
        };
    }

    /// <summary>Adds the screen in front, without the tools, to this run's set.</summary>
    void Capture(Canvas tools)
    {
        if (!hasSet) screenshots.PrepareFullScreenSet();
        hasSet = true;
        screenshots.OnStartLocale(texts.GetActual());

        var front = tools.Stage.Scenes.FindAll<WindowsManager>().Where(windows => windows.ShowsWindow).MaxBy(windows => windows.Canvas.Sorting.Order);
        tools.Visible = false;
        try
        {
            screenshots.OnScreenChanged(front?.GetTop()?.ScreenId ?? tools.Stage.Scenes.Active.Name);
        }
        finally
        {
            tools.Visible = true;
        }
    }
}
