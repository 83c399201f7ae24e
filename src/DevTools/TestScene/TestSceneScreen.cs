/*
 * Lays a bar with the game's name and a note over the table, and stands in for the game screen
 * that the table expects. Test reports through ShowName, ShowProblem and ShowWin; the last two
 * share ShowMessage, whose buttons lead to another game or to the editor. One object is both the
 * screen and its provider.
 */
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>What lies over the test scene's table: the game's name, the way to the menu, and the messages of a win or a problem.</summary>
public sealed class TestSceneScreen : IGameScreen, IGameScreenProvider
{
    const float BarHeight = 56;

    readonly WindowsManager windows;
    readonly Caption name, note;

    public TestSceneScreen(WindowsManager windows)
    {
        this.windows = windows;
        var frame = windows.Object.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        var room = frame.AddChild("Room").Fill(bottom: 16, top: BarHeight);
        // The two points mark opposite corners of the room below the bar: (0, 1) is its upper
        // left, (1, 0) its lower right.
        TopPoint = room.AddChild("Top");
        TopPoint.Anchor = new(0, 1);
        BottomPoint = room.AddChild("Bottom");
        BottomPoint.Anchor = new(1, 0);

        var bar = frame.AddToolRow("Bar", spacing: 12).Fill(left: 16, right: 16);
        bar.Inset(Edge.Top, 0, BarHeight);
        bar.AddToolButton("Games", SelectGame);
        name = bar.AddLabel("", Color.White, size: 15, weight: 700).OneLine();
        note = bar.AddLabel("", Color.White).OneLine();
        note.Object.Stretched().Name = "Note";
    }

    public SceneObject TopPoint { get; }

    public SceneObject BottomPoint { get; }

    IGameScreen IGameScreenProvider.CurrentGameScreen => this;

    /// <summary>
    /// The constructor builds the whole bar, so there is nothing to wait for.
    /// </summary>
    bool IGameScreen.ScreenReady => true;

    bool IGameScreen.ToResultsButtonShown => false;

    SceneObject? IGameScreen.MedievalImageAnchor => null;

    SceneObject? IGameScreen.TutorialVc => null;

    public void SelectGame() => windows.Open<SelectGameMenu>(isPopup: true);

    /// <summary>Shows which game is dealt, and beside it what the developer should know of it.</summary>
    public void ShowName(string game, string remark) => (name.Text, note.Text) = (game, remark);

    public void ShowWin() => ShowMessage("Won", "All cards are home.");

    public void ShowProblem(string game, string problem) => ShowMessage($"\"{game}\" can't be dealt", problem);

    /// <summary>
    /// Nothing is hidden, but the callback must still run, or a caller that goes on from it would
    /// stop here. ShowUI keeps the same rule.
    /// </summary>
    void IGameScreen.HideUI(bool instant, Action? onHidden) => onHidden?.Invoke();

    void IGameScreen.ShowUI(bool instant, Action? onShown) => onShown?.Invoke();

    // The rest of a game screen has no counterpart here.
    void IGameScreen.HideFadeImage() { }

    void IGameScreen.SetPlacement(string placement) { }

    void IGameScreen.ShowHint(string hintKey) { }

    void IGameScreen.ShowUndoTooltip(string locKey) { }

    void IGameScreen.SetBannerWaferColor(Color color) { }

    void IGameScreen.ResizeWellDonePanel(float preferredWidth, float positionY) { }

    void IGameScreen.OnGameFieldReady() { }

    void IGameScreen.ShowLandscapeTutorial(bool instant) { }

    void ShowMessage(string title, string text)
    {
        // An open menu is closed first, so that it doesn't lie together with the message. The
        // message is a plain child object, not a window opened by the manager, so closing the menu
        // that its first button opens leaves it in place. It goes when a choice or the editor
        // loads another scene.
        windows.CloseAll();
        var message = windows.Object.AddChild("Message").AddToolDialog();
        message.AddHeading(title);
        message.AddLabel(text);
        var buttons = message.AddDialogButtons();
        buttons.AddToolButton("Choose a game", SelectGame);
        buttons.AddToolButton("Open the editor", Test.OpenEditor, isFilled: true);
    }
}
