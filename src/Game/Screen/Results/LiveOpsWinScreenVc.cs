using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The results of a won level of an event, in the event's colours; in those of the felt if it has ended meanwhile.</summary>
public sealed class LiveOpsWinScreenVc(ResultsServices services, ResultsLayout layout) : WinScreenVc(services, layout)
{
    public override string ScreenId => "live_ops_win_screen";

    public static new LiveOpsWinScreenVc Build(SceneObject window, ResultsServices services)
    {
        var layout = ResultsLayout.Build(window, services.Features.GetEventColors?.Invoke() ?? services.TableColors, services.Device.IsTablet());
        layout.AddBoard(services.Table.Screenshots.BeforeWinAnimationTexture);
        var screen = window.Add(new LiveOpsWinScreenVc(services, layout));
        layout.AddMainButton("common_continue", window.Click(screen.OnContinueButtonClick));
        return screen;
    }

    protected override void Describe(ResultsHead head)
    {
        head.Title.Says("liveops_win_screen_description");
        head.ShowDealNumber(Services.Game.LevelNumber);
    }

    void OnContinueButtonClick()
    {
        Leave(WinScreenActions.Continue);
        Services.Flow.GoToMenu(ScreenType.LiveOpsWin);
    }
}
