using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>All styles of one kind, in as many columns as there is room for.</summary>
public sealed class CustomizationScreenView : Component
{
    const float Edge = 22, Gap = 18, Fade = 10;

    readonly List<CustomizationButton> buttons = [];
    readonly Grid grid = new() { Padding = Margins.All(Edge), Spacing = new(Gap) };
    int chosen = -1;

    /// <summary>How wide a button would best be.</summary>
    public required float BestWidth { get; init; }

    /// <summary>The height of a button for its width.</summary>
    public required float Ratio { get; init; }

    /// <summary>A phone has two columns, and three when it lies on its side.</summary>
    public bool IsPhone { get; init; }

    /// <summary>Whether there is room for a name below each preview.</summary>
    public bool HasCaptions { get; init; }

    public IReadOnlyList<CustomizationButton> Buttons => buttons;

    ScrollView Scroll => Get<ScrollView>()!;

    /// <summary>Adds a style; the buttons stand in the order in which they were added.</summary>
    public CustomizationButton Add(string name, string? captionKey, Action<SceneObject> preview)
    {
        var index = buttons.Count;
        var made = CustomizationButton.Build(Scroll.Content, name, captionKey, isTable: Ratio < 1, preview);
        made.Stepping = key => Step(index, key);
        buttons.Add(made);
        return made;
    }

    /// <summary>Marks the chosen style.</summary>
    public void Mark(int index)
    {
        chosen = index;
        for (var i = 0; i < buttons.Count; i++)
            buttons[i].Indicator.SetState(i == index ? IndicatorState.TurnOn : IndicatorState.TurnOff);
    }

    /// <summary>Brings the chosen style into view.</summary>
    public void ShowChosen()
    {
        if (!IsActive || chosen < 0) return;
        Object.Arrange();
        if (GetPosition(buttons[chosen]) is { } position) Scroll.Position = position;
    }

    protected override void OnCreated()
    {
        Scroll.Content.Add(grid);
        // Buttons fade out at the upper edge as they scroll away.
        var fade = Object.AddChild("Fade").Fill();
        fade.Inset(Stages.Edge.Top, 0, Fade);
        var gradient = Gradient.Vertical(Color.White, Color.White.Alpha(0.5f), Color.White.Alpha(0));
        fade.Add(new Panel { TakesClicks = false, Gradient = gradient }).Themed(UiElementsThemeColorKey.popup_background);
    }

    protected override void OnResized()
    {
        var room = Object.Width - 2 * Edge + Gap;
        var columns = Math.Max(2, (int)MathF.Round(room / (BestWidth + Gap)));
        // Fewer columns make larger buttons, as long as all still fit without scrolling.
        while (columns > 2 && GetHeight(columns - 1) <= Object.Height)
            columns--;
        if (IsPhone) columns = Stage.Screen.IsWide ? 3 : 2;
        grid.Columns = columns;
        grid.CellSize = GetSize(columns);
        ShowChosen();

        Vector2 GetSize(int columns)
        {
            var width = MathF.Floor(room / columns - Gap);
            return new(width, MathF.Round(width * Ratio) + (HasCaptions ? CustomizationButton.CaptionHeight : 0));
        }

        float GetHeight(int columns) => Edge + (buttons.Count + columns - 1) / columns * (GetSize(columns).Y + Gap) - Gap;
    }

    /// <summary>Goes on to the next button in a direction, even if it isn't in view yet.</summary>
    bool Step(int index, Key key)
    {
        // In a mirrored window the next style stands on the left.
        var onwards = Object.WorldScale.X < 0 ? Key.Left : Key.Right;
        var next = key switch
        {
            Key.Up => index - grid.Columns,
            Key.Down => index + grid.Columns,
            Key.Left or Key.Right => key == onwards ? index + 1 : index - 1,
            _ => -1,
        };
        if (next < 0 || next >= buttons.Count) return false;
        if (GetPosition(buttons[next]) is { } position) Scroll.ScrollTo(position, 0.15).Ease(Ease.OutQuad).RealTime();
        Stage.Input.Focus = buttons[next];
        return true;
    }

    /// <summary>Where the list must be scrolled for a button to stand in the middle, or null when the whole button is in view.</summary>
    Vector2? GetPosition(CustomizationButton button)
    {
        var view = Object.Bounds;
        var content = Scroll.Content.BoundsIn(Object);
        var place = button.Object.BoundsIn(Object);
        var hidden = content.Height - view.Height;
        if (hidden <= 0 || (place.Min.Y >= view.Min.Y && place.Max.Y <= view.Max.Y)) return null;
        return new(0, Math.Clamp((place.Center.Y - view.Height / 2 - content.Min.Y) / hidden, 0, 1));
    }
}
