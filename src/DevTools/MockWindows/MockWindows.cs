using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>A placeholder for a module's screen, to try the window stack and its analytics without the module. It shows its screen id.</summary>
public abstract class MockWindow : AbstractWindowViewController, IOpen<string>
{
    public static UiSceneSettings Templates => new UiSceneSettings().Add(Build<InfoDcVc>).Add(Build<WinDcVc>).Add(Build<TrophyVC>).Add(Build<DCModuleVC>);

    /// <summary>Where the player came from.</summary>
    public string Placement { get; private set; } = "";

    public void Open(string placement) => Placement = placement;

    protected override void OnSubscribe() => Manager.OnEscape = Leave;

    static T Build<T>(SceneObject window) where T : MockWindow, new()
    {
        var mock = window.Add(new T());
        window.AddPage().AddTitleBar(back: window.Click(mock.Leave)).Text = mock.ScreenId;
        return mock;
    }

    void Leave() => Manager.CloseTopmost(withOpenPrevious: true);
}

/// <summary>Stands in for the daily challenge's explanation.</summary>
public sealed class InfoDcVc : MockWindow
{
    string screenId = "daily_info";

    public override string ScreenId => screenId;

    /// <summary>Turns to the next page, which has a screen id of its own, a moment later.</summary>
    public void NextInfoDebug() => Deferred.InvokeWithDelay(0.1f, () => screenId = "daily_info_Next", this);
}

/// <summary>Stands in for the daily challenge's congratulations.</summary>
public sealed class WinDcVc : MockWindow
{
    public override string ScreenId => "congratuations_screen";
}

/// <summary>Stands in for the trophy room.</summary>
public sealed class TrophyVC : MockWindow
{
    public override string ScreenId => "trophy_room";
}

/// <summary>Stands in for the daily calendar.</summary>
public sealed class DCModuleVC : MockWindow
{
    public override string ScreenId => "daily_challange";
}
