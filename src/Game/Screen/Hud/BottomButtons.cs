using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The bar with hint and undo: a row below the cards, or a column beside them. It is as long as the buttons that it shows.</summary>
public sealed class BottomButtons : Component
{
    const float RowHeight = 58, RowStep = 108, ColumnWidth = 68, ColumnStep = 58;

    /// <summary>The room that the outer buttons leave to the bar's round ends.</summary>
    const float End = 8;

    bool isUpright;
    float mostWidth = 300;

    /// <summary>Raised when it has taken another size.</summary>
    public event Action? Resized;

    /// <summary>Shown in daily and event deals only.</summary>
    public required HudButton Restart { get; init; }

    public required HudButton Hint { get; init; }

    /// <summary>Shown in a test group only, when a run has no moves left.</summary>
    public required HudButton ToResults { get; init; }

    public required HudButton Undo { get; init; }

    /// <summary>How far the bar has opened for <see cref="ToResults"/>, from 0 to 1.</summary>
    public float ToResultsRoom
    {
        get;
        set
        {
            field = value;
            ToResults.Object.Active = value > 0;
            Arrange(isUpright, mostWidth);
        }
    }

    /// <summary>Whether a row takes all the width that it is given.</summary>
    public bool FillsRow { get; set; }

    public static BottomButtons Build(SceneObject o)
    {
        o.Add(new Panel(Felt.PanelColor, 30)).Shaded();
        var bar = o.Add(new BottomButtons
        {
            Restart = HudButton.Build(o.AddChild("Restart"), "restart", "game_screen_restart"),
            Hint = HudButton.Build(o.AddChild("Hint"), "hint", "game_screen_hint"),
            ToResults = HudButton.Build(o.AddChild("Results"), "statistics", "game_screen_to_results"),
            Undo = HudButton.Build(o.AddChild("Undo"), "undo", "game_screen_undo"),
        });
        bar.ToResults.Object.Active = false;
        return bar;
    }

    /// <summary>Sizes the bar and places its buttons.</summary>
    /// <param name="isUpright">Whether it is a column.</param>
    /// <param name="mostWidth">The width that a row must keep to.</param>
    public void Arrange(bool isUpright, float mostWidth)
    {
        this.isUpright = isUpright;
        this.mostWidth = mostWidth;
        var shown = ((HudButton[])[Restart, Hint, ToResults, Undo]).Where(button => button.Object.Active).ToList();
        var count = shown.Sum(GetRoom);
        var widestStep = (mostWidth - 2 * End) / count;
        var step = isUpright ? ColumnStep : FillsRow ? widestStep : MathF.Min(RowStep, widestStep);
        var length = count * step + 2 * End;
        Object.Size = isUpright ? new(ColumnWidth, length) : new(length, RowHeight);

        // Words in a column are as wide as it is, and would touch round ends.
        Get<Panel>()!.Corner = isUpright ? 18 : RowHeight / 2;
        var start = End - length / 2;
        foreach (var button in shown)
        {
            var middle = start + GetRoom(button) * step / 2;
            button.Object.Position = isUpright ? new(0, -middle) : new(middle, 0);
            button.Object.Size = isUpright ? new(ColumnWidth - 6, step - 2) : new(step - 2, RowHeight - 8);
            start += GetRoom(button) * step;
        }
    }

    protected override void OnResized() => Resized?.Invoke();

    float GetRoom(HudButton button) => button == ToResults ? ToResultsRoom : 1;
}
