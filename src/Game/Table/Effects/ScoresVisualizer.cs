using System.Numerics;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Table;

/// <summary>Lets the points of a move rise from the card that earned them, and fade away.</summary>
public sealed class ScoresVisualizer(SceneObject field)
{
    const float MoveSeconds = 0.35f, DisappearSeconds = 0.4f, MoveSpeed = 2.4f;

    /// <summary>Letters are set in hundredths of a table unit.</summary>
    const float TextUnit = 0.01f;

    /// <summary>Shows points that were won; none and lost ones show nothing.</summary>
    public void VisualizePoints(Vector2 atPosition, int numOfPoints, float additionalDelay)
    {
        if (numOfPoints <= 0) return;
        var label = field.AddChild("Points");
        label.Layer = TableLayers.InterfaceObjects;
        label.Scale = new(TextUnit);
        label.Size = new(190, 90);
        label.Position = atPosition;
        var sorting = new Sorting(TableLayers.Selection, short.MaxValue);
        label.Add(new Panel(Felt.Dark, label.Height / 2) { TakesClicks = false, Sorting = sorting }).Shaded();
        label.AddChild("Text").Fill(14, 0, 14).Add(new Caption
        {
            Text = $"+{numOfPoints}",
            Size = 64,
            LeastSize = 36,
            Weight = 700,
            Align = new(0.5f),
            Color = Felt.Gold,
            TakesClicks = false,
            Sorting = sorting,
        });
        var group = label.Add(new Group { Alpha = 0 });
        var slowsAt = atPosition.Y + MoveSpeed * MoveSeconds;
        new Sequence()
            .Pause(additionalDelay)
            .Call(() => group.Alpha = 1)
            .Append(label.MoveYTo(slowsAt, MoveSeconds).Ease(Ease.Linear))
            .Append(label.MoveYTo(slowsAt + MoveSpeed * DisappearSeconds / 2, DisappearSeconds).Ease(Ease.OutQuad))
            .Join(group.FadeTo(0, DisappearSeconds).Ease(Ease.Linear))
            .On(label)
            .OnCompleted(label.Destroy);
    }
}
