using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>One numbered level on the map. Only the current one takes clicks.</summary>
public sealed class MapLevel : Component
{
    const float Size = 64, PulseScale = 1.1666666f;
    const double PulseSeconds = 0.3;

    Motion? pulse;

    public required SceneObject Locked { get; init; }

    /// <summary>The look of the current level, with its number and its progress ring. It pulses.</summary>
    public required SceneObject Current { get; init; }

    public required SceneObject Done { get; init; }

    public required BadgeController Badge { get; init; }

    public required RadialProgressBar ProgressBar { get; init; }

    public required Button Button { get; init; }

    public MapLevelStateType State { get; private set; }

    /// <summary>Builds the level of an index, from 0. The very first one starts as the current level.</summary>
    public static MapLevel Build(SceneObject level, int index, Color mainColor, Picture? badge, Action<int, SceneObject> onClick)
    {
        level.Size = new(Size);
        level.Add(new EmptyGraphic());
        var locked = AddDisc(level, "Locked", Color.White, "#C9D2CF");
        locked.AddIcon("lock", 26, CommonThemeColor.LumoGray2);
        var done = AddDisc(level, "Done", Felt.Gold, "#C9A03F");
        done.AddIcon("check", 30, CommonThemeColor.Label4).Object.Add(new LocalizedRectTransform());

        var current = level.AddChild("Current").Fill();
        current.AddChild("Halo").Fill(-13, -13, -13, -13).Add(new Panel(Color.White, Size) { Shadow = new(12, 3, "#062A2340") });
        var disc = current.AddChild("Disc").Fill().Add(new Panel(mainColor, Size));
        disc.Object.AddChild("Number").Fill().AddNumber($"{index + 1}", 26);
        var ring = RadialProgressBar.Build(current.AddChild("Progress"), Size + 18, 5);
        ring.SetColor(mainColor, isFront: true);
        ring.SetColor(mainColor.Alpha(0.16f), isFront: false);

        var made = level.Add(new MapLevel
        {
            Locked = locked,
            Current = current,
            Done = done,
            ProgressBar = ring,
            Badge = BadgeController.Build(level.AddChild("Badge")),
            Button = level.Add(new Button { Target = disc }),
        });
        made.Button.Clicked += () => onClick(index, level);
        made.Badge.Setup(badge, isShow: true);
        made.SetState(index == 0 ? MapLevelStateType.Current : MapLevelStateType.Locked, isAnimated: false);
        made.SetProgress(0);
        return made;
    }

    /// <summary>Changes the look. For a level that is done, <paramref name="onAnimationDone"/> waits until its medal has flown off.</summary>
    public void SetState(MapLevelStateType state, bool isAnimated, Action? onAnimationDone = null)
    {
        pulse?.Kill();
        State = state;
        Object.Active = state != MapLevelStateType.Hidden;
        Locked.Active = state == MapLevelStateType.Locked;
        Current.Active = state == MapLevelStateType.Current;
        Done.Active = state == MapLevelStateType.Done;
        Button.Usable = Current.Active;
        Current.Scale = Vector2.One;
        if (Current.Active) pulse = Current.ScaleTo(PulseScale, PulseSeconds).Ease(Ease.InOutQuad).Repeat(-1, Repeat.ThereAndBack).RealTime();

        if (Done.Active && Badge.Image.Picture != null) Badge.SetState(isShow: false, isAnimated, onAnimationDone);
        else onAnimationDone?.Invoke();
    }

    /// <summary>Shows how far a level that was left half-way has come; without progress there is no ring.</summary>
    public void SetProgress(float progress)
    {
        ProgressBar.SetActive(progress > 0);
        ProgressBar.SetProgress(progress);
    }

    static SceneObject AddDisc(SceneObject level, string name, Color face, Color edge)
    {
        var disc = level.AddChild(name).Fill(2, 2, 2, 2);
        disc.AddChild("Edge").Fill(0, -4, 0, 4).Add(new Panel(edge, Size) { Shadow = new(8, 2, "#062A2330") });
        disc.AddChild("Face").Fill().Add(new Panel(face, Size));
        return disc;
    }
}
