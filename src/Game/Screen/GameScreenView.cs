using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>What both game screens show, from back to front: the table's cover, the cheer of a win, the HUD and the two banners of a run.</summary>
public sealed record GameScreenView(
    GameScreenFadeAnimation Fade, WellDoneView WellDone, GameHud Hud, NextStageView NextStage, NoMoreMovesView NoMoreMoves)
{
    /// <summary>The height of the wafer without a banner.</summary>
    const float BannerWaferHeight = 11;

    /// <summary>The strip behind an ad banner. It stays hidden, since this edition shows none.</summary>
    public required Panel BannerWafer { get; init; }

    public static GameScreenView Build(SceneObject window, ILocalizationController texts, AudioManager audio, bool isSecondChanceEnabled)
    {
        var cover = window.Fill().AddChild("Fade").Fill().Add(new Panel(Color.Clear) { TakesClicks = false });
        var wafer = window.AddChild("Banner wafer").Fill();
        wafer.Inset(Edge.Bottom, 0, BannerWaferHeight);
        wafer.Active = false;
        var wellDone = WellDoneView.Build(window.AddChild("Well done"));
        var hud = window.AddChild("Hud").Fill();
        hud.Add(new CorvaneSafeArea());
        return new(
            window.Add(new GameScreenFadeAnimation(hud.Add(new Group()), cover)),
            wellDone,
            GameHud.Build(hud, texts),
            NextStageView.Build(window.AddChild("Next stage")),
            NoMoreMovesView.Build(window.AddChild("No more moves"), audio, isSecondChanceEnabled))
        {
            BannerWafer = wafer.Add(new Panel()),
        };
    }

    /// <summary>Sizes the wafer for an ad banner of so many pixels, and lifts the HUD above it.</summary>
    public void MakeRoomForBanner(int pixels, float density)
    {
        var height = density > 0 ? MathF.Round(pixels / density) : 0;
        BannerWafer.Object.Inset(Edge.Bottom, 0, height + BannerWaferHeight);
        Hud.BannerHeight = height;
    }
}
