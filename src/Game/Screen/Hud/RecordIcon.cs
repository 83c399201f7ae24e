using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>The golden crown before the score, with the slot that opens for it. The celebrations move it relative to that slot.</summary>
public sealed class RecordIcon : Component
{
    const float Gap = 6;

    public required SizeHint Slot { get; init; }

    public required Image Crown { get; init; }

    /// <summary>Sparks around the crown, wherever that is.</summary>
    public required Particles Sparks { get; init; }

    /// <summary>The crown's width and height at rest.</summary>
    public float Size
    {
        get;
        set
        {
            field = value;
            Crown.Object.Size = new(value);
            Room = Room;
        }
    }

    /// <summary>How far the slot is open, from 0 to 1.</summary>
    public float Room
    {
        get;
        set
        {
            field = value;
            Slot.PreferredWidth = value * (Size + Gap);
        }
    }

    /// <summary>Whether the crown rests in its slot.</summary>
    public bool IsShown => Room == 1 && Crown.Color.A == 1;

    /// <summary>What the celebrations move and scale; at zero it lies in the slot.</summary>
    public SceneObject Flyer => Crown.Object;

    /// <summary>Builds it at the start of the row that holds the score.</summary>
    public static RecordIcon Build(SceneObject line)
    {
        var slot = line.AddChild("Record icon");
        slot.MoveToBack();
        var sparks = Sparkles.AddSparks(slot);
        var crown = slot.AddChild("Crown");
        crown.Anchor = new(0.4f, 0.5f);
        return slot.Add(new RecordIcon
        {
            Slot = slot.Add(new SizeHint { PreferredWidth = 0 }),
            Crown = crown.Add(new Image("pictures/table/crown") { Color = Color.White.Alpha(0), TakesClicks = false }),
            Sparks = sparks,
        });
    }

    /// <summary>Lays the crown in its slot, or hides it and closes the slot.</summary>
    public void Rest(bool isShown)
    {
        Flyer.Position = default;
        Flyer.Scale = new(1);
        Crown.Color = Color.White.Alpha(isShown ? 1 : 0);
        Room = isShown ? 1 : 0;
    }

    /// <summary>Throws sparks from where the crown is.</summary>
    public void Sparkle()
    {
        Sparks.Object.Position = Flyer.Position;
        Sparks.Play();
    }

    /// <summary>Returns the motion that opens the slot.</summary>
    public Motion OpenSlot(double seconds) => Moves.Number(this, seconds, icon => icon.Room, (icon, room) => icon.Room = room, 1).Ease(Ease.Linear);
}
