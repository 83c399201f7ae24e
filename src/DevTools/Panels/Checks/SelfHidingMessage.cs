using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A line of text that hides itself when it starts, until it has something to say.</summary>
public sealed class SelfHidingMessage(Caption caption) : Component
{
    public static SelfHidingMessage AddTo(SceneObject column)
    {
        var caption = column.AddRemark();
        caption.Object.Name = "Message";
        return caption.Object.Add(new SelfHidingMessage(caption));
    }

    public void Show(string text) => Show(text, ToolColors.Accent);

    public void ShowError(string text) => Show(text, ToolColors.Error);

    public void Hide() => Object.Active = false;

    protected override void OnStarted() => Hide();

    void Show(string text, Color color)
    {
        caption.Text = text;
        caption.Color = color;
        Object.Active = true;
    }
}
