using System.Numerics;

namespace Corvane.Stages;

/// <summary>Opens a list below itself, in front of all else on its canvas. A click beside the list or Escape closes it.</summary>
public sealed class DropDown : Control
{
    const float Gap = 4;

    SceneObject? cover, list;
    (Box Control, Box Cover, float ListHeight) placedFor;

    /// <summary>Fills the list each time it opens. The list is as wide as the control, and has its content's preferred height.</summary>
    public required Action<SceneObject> BuildList { get; init; }

    public bool IsOpen
    {
        get => cover.Alive() != null;
        set
        {
            if (value == IsOpen) return;
            if (value) Open();
            else cover!.Destroy();
        }
    }

    protected override void Choose() => IsOpen = !IsOpen;

    protected override void OnLateUpdate()
    {
        if (Stage.Input.WentDown(Key.Escape)) IsOpen = false;
        if (IsOpen && placedFor != (Object.BoundsIn(cover), cover!.Bounds, list!.Height)) PlaceList();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        IsOpen = false;
    }

    /// <summary>The list stands directly on the canvas, where no mask above the control cuts it.</summary>
    void Open()
    {
        var canvas = Object.GetAbove<Canvas>() ?? throw new InvalidOperationException($"{this} stands on no canvas.");
        cover = canvas.Object.AddChild("Drop-down", o =>
        {
            var beside = o.Fill().AddChild("Beside").Fill();
            beside.Add(new Panel(Color.Clear));
            beside.Add(new Button()).Clicked += () => IsOpen = false;
            list = o.AddChild("List", BuildList);
            list.Add(new Fit { Height = FitTo.Preferred });
        });
        PlaceList();
    }

    void PlaceList()
    {
        var own = Object.BoundsIn(cover);
        list!.Pivot = new(0, 1);
        list.Width = own.Width;
        list.Arrange();
        var lowestTop = cover!.Bounds.Min.Y + list.Height + Gap;
        list.LocalPosition = new Vector2(own.Min.X, Math.Max(own.Min.Y - Gap, lowestTop));
        placedFor = (own, cover.Bounds, list.Height);
    }
}
