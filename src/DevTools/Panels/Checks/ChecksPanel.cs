/*
 * Builds the sheet's four aids into one column and connects each control to a line or field that
 * shows its result. Ciphering and notifications work through components added to the column, while
 * screenshots go to the writer, which needs a set begun and a language given before it captures.
 * The panel itself keeps only whether that set has begun.
 */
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
        var (plain, cipher) = (AddField("Encipher"), AddField("Decipher"));
        var message = SelfHidingMessage.AddTo(column);
        // Each answer stands in the other field, from where it can be copied.
        plain.Edited += text =>
        {
            test.TextForEncrypt = text;
            // Refresh works out both directions, so the last text to decipher is tried again too;
            // only the enciphered result is read here.
            test.Refresh();
            cipher.Text = test.TextEncryptable;
            message.Hide();
        };
        cipher.Edited += text =>
        {
            test.TextForDecrypt = text;
            test.Refresh();
            message.Hide();
            if (test.TextDecryptable is { } answer) plain.Text = answer;
            else message.ShowError("This is no text of the cipher.");
        };

        TextField AddField(string label) => column.AddFormRow(label).AddToolField(width: 240);
    }

    void AddNotifications(SceneObject column)
    {
        var test = column.Add(new TestNotify(notifications));
        var button = column.AddToolButton("Schedule test notifications", test.Refresh);
        var message = SelfHidingMessage.AddTo(column);
        // The number is read at the click, from the host's own reminders, so it shows what is
        // really scheduled.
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
        // One set serves all captures of this panel. A new set for each would scatter them over
        // folders named after different minutes.
        if (!hasSet) screenshots.PrepareFullScreenSet();
        hasSet = true;
        // Given again before every capture, because the language may have changed since the last
        // one and is part of the file's path.
        screenshots.OnStartLocale(texts.GetActual());

        // Of the managers that show a window, the one whose canvas sorts highest is in front. With
        // none, MaxBy gives null and the active scene's name is used below.
        var front = tools.Stage.Scenes.FindAll<WindowsManager>().Where(windows => windows.ShowsWindow).MaxBy(windows => windows.Canvas.Sorting.Order);
        tools.Visible = false;
        try
        {
            screenshots.OnScreenChanged(front?.GetTop()?.ScreenId ?? tools.Stage.Scenes.Active.Name);
        }
        finally
        {
            // Brings the tools back even when capturing or writing throws; otherwise they would
            // stay hidden.
            tools.Visible = true;
        }
    }
}
