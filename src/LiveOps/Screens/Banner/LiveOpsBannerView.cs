using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The colour and the icon of an event's banner, as its banner pack holds them.</summary>
public sealed record BannerLook(Color Color, Picture? Icon);

/// <summary>What is seen of an event's banner: its name and icon, with a countdown while it runs.</summary>
public sealed class LiveOpsBannerView : Component
{
    const float IconRoom = 128;

    Action? onClick, onTimerFinished;

    public required Image EventIconImage { get; init; }

    public required LumoTimer Timer { get; init; }

    /// <summary>The part shown while the event runs.</summary>
    public required SceneObject ActiveState { get; init; }

    /// <summary>The part shown after it has ended.</summary>
    public required SceneObject ActiveStubState { get; init; }

    /// <summary>The event that it was made for.</summary>
    public LiveOpsEvent? Event { get; private set; }

    public static LiveOpsBannerView Build(SceneObject banner, LiveOpsLocalization texts, BannerLook look)
    {
        banner.Fill().Add(new ModuleTexts(texts));
        banner.Add(new Panel(look.Color, 20));
        var icon = banner.AddPicture("Icon", look.Icon);
        icon.Object.Fill(0, 8, 0, 8).Inset(Edge.Right, 12, IconRoom - 12);

        var words = banner.AddBannerWords(IconRoom + 4);
        words.AddEventTitle(ProjectFontStyle.Title3Bold, Color.White).Align = new(0, 0.5f);
        var active = words.AddChild("Active");
        active.Add(new Column());
        active.Add(new SizeHint { FlexibleHeight = 1 });
        var timer = LumoTimer.Build(active.AddChild("Timer"), texts.FormatTimer, Color.White.Alpha(0.82f), align: 0, withClock: false);
        active.AddChild("Space").Add(new SizeHint { MinHeight = 4, FlexibleHeight = 1 });
        var play = active.AddBannerPill("Play", sides: 28).Object;
        play.AddLine("liveops_banner_active_play", ProjectFontStyle.SubheadlineBold, look.Color);
        var stub = words.AddLine("liveops_banner_finished", ProjectFontStyle.SubheadlineDefault, Color.White.Alpha(0.82f));

        var view = banner.Add(new LiveOpsBannerView { EventIconImage = icon, Timer = timer, ActiveState = active, ActiveStubState = stub.Object });
        foreach (var button in (Button[])[play.Add(new Button()), banner.Add(new Button())]) button.Clicked += () => view.onClick?.Invoke();
        return view;
    }

    /// <summary>Ties it to its event, whose own icon replaces the banner pack's if the resources are there.</summary>
    public void Initialize(LiveOpsEvent shown)
    {
        Event = shown;
        EventIconImage.Picture = shown.BundleData?.EventIcon ?? EventIconImage.Picture;
    }

    public void Subscribe(Action clicked, Action timerFinished)
    {
        onClick = clicked;
        onTimerFinished = timerFinished;
    }

    public void Unsubscribe() => onClick = onTimerFinished = null;

    public void ShowActiveState()
    {
        ShowState(isActive: true);
        if (Event != null) Timer.StartTimer(Event.FinishDate, () => onTimerFinished?.Invoke());
    }

    public void ShowActiveStateStub()
    {
        ShowState(isActive: false);
        Timer.StopTimer();
    }

    void ShowState(bool isActive)
    {
        Object.Active = true;
        ActiveState.Active = isActive;
        ActiveStubState.Active = !isActive;
    }
}
