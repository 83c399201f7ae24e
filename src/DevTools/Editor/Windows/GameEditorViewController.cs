/*
 * Lays out the editor window and turns its buttons into calls on the controller. Build creates the
 * table's frame, the sidebar and the command bar, then the view controller that holds the two
 * captions, and last the buttons, whose handlers need that instance. Results come back through the
 * controller's events: UpdateValues and ValueChanged refresh the name, and Failed fills the
 * failure text. Opening or creating a document passes through Leave, which may ask first.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>The editor's main window: the commands and the document's name above, the tabs on the left, and the table beside them.</summary>
public sealed class GameEditorViewController(GameEditorController controller) : AbstractWindowViewController
{
    const float BarHeight = 52, SidebarWidth = 380;

    public override string ScreenId => "game_editor";

    public required Caption Status { get; init; }

    /// <summary>Says why the last command failed.</summary>
    public required Caption Failure { get; init; }

    public static GameEditorViewController Build(SceneObject window, GameEditorController controller)
    {
        var frame = window.Fill().AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        controller.Canvas.Camera.Frame = frame.AddChild("Table").Fill(left: SidebarWidth, top: BarHeight);

        AddSidebar(frame, controller);

        var bar = frame.AddToolRow("Commands", spacing: 6).Fill();
        bar.Inset(Edge.Top, 0, BarHeight);
        bar.Add(new Panel(Color.White) { Shadow = new(2, 1, ToolColors.Ink.Alpha(0.2f)) });
        bar.Get<Row>()!.Padding = new(16, 0, 16, 0);
        var status = bar.AddHeading("").OneLine();
        // With the bar's left padding of 16 and its spacing of 6, the width of 358 adds up to 380,
        // so the failure text starts at the table's left edge.
        status.Object.Sized(SidebarWidth - 22).Name = "Status";
        var failure = bar.AddLabel("", ToolColors.Error).OneLine();
        failure.Object.Stretched().Name = "Failure";

        var editor = window.Add(new GameEditorViewController(controller) { Status = status, Failure = failure });
        editor.AddCommands(bar);
        return editor;
    }

    protected override void OnInit()
    {
        controller.UpdateValues += ShowStatus;
        controller.ValueChanged += _ => ShowStatus();
        controller.Failed += reason => Failure.Text = reason;
    }

    /// <summary>Adds the sidebar, which stays empty until a document is open.</summary>
    static void AddSidebar(SceneObject frame, GameEditorController controller)
    {
        var sidebar = frame.AddChild("Sidebar").Fill(top: BarHeight);
        sidebar.Inset(Edge.Left, 0, SidebarWidth);
        sidebar.Add(new Panel(Color.White));
        var tabs = sidebar.AddChild("Rules tabs").Fill();
        tabs.Add(new Column { StretchesWidth = true });
        _ = new GameEditorTabs(tabs, controller);
        // Hidden once the tabs are built; the first UpdateValues shows them, and later ones change
        // nothing here.
        tabs.Active = false;
        controller.UpdateValues += () => tabs.Active = true;
    }

    void AddCommands(SceneObject bar)
    {
        bar.AddToolButton("Open", Command(AskToOpen));
        bar.AddToolButton("New", Command(AskForNew));
        var save = bar.AddToolButton("Save", Command(() => controller.Save()));
        var saveAs = bar.AddToolButton("Save as", Command(AskToSaveAs));
        bar.AddToolButton("Save and play", Command(SavePlay), isFilled: true);
        save.Usable = saveAs.Usable = false;
        controller.UpdateValues += () => save.Usable = saveAs.Usable = true;
    }

    /// <summary>Returns a handler that first clears the last command's failure.</summary>
    Action Command(Action work) => () =>
    {
        // Cleared before the work, because the controller may raise Failed during it, and clearing
        // afterwards would wipe out the new reason.
        Failure.Text = "";
        work();
    };

    /// <summary>
    /// The question about unsaved changes comes after a name is chosen, so cancelling the list asks
    /// nothing.
    /// </summary>
    void AskToOpen() => Manager.Open<OpenFileViewController, OpenFileSettings>(new(name => Leave(() => controller.OpenRules(name))), isPopup: true);

    void AskForNew() => AskForName(new("New game", name => Leave(() => controller.NewRules(name))));

    void AskToSaveAs() => AskForName(new("Save as", SaveAs, CopyOf: controller.Filename));

    void AskForName(FilenameSettings settings) => Manager.Open<FilenameViewController, FilenameSettings>(settings, isPopup: true);

    /// <summary>Replaces the open document, once its unsaved changes may be lost.</summary>
    void Leave(Action replace)
    {
        // Ask returns at once; the replacement runs later, if "Discard them" is clicked, and
        // otherwise the document stays open.
        if (controller.IsChanged) DiscardQuestion.Ask(Object, controller.Filename, replace);
        else replace();
    }

    void SaveAs(string name)
    {
        controller.SaveAs(name);
        ShowStatus();
    }

    /// <summary>A try must not replace a built-in game for good, so its changes get a name of their own.</summary>
    void SavePlay()
    {
        // Only a changed built-in game needs a new name; an unchanged one, or a saved document
        // with or without changes, is played directly.
        if (!controller.IsChanged || !controller.IsBuiltIn)
        {
            controller.SavePlay();
            return;
        }
        AskForName(new("Save and play as", CopyOf: controller.Filename, Callback: name =>
        {
            SaveAs(name);
            // If IsChanged is still true, the save didn't go through, so the game isn't started
            // and a reason from Failed stays in view.
            if (!controller.IsChanged) controller.SavePlay();
        }));
    }

    void ShowStatus() => Status.Text = controller.Filename + (controller.IsChanged ? "*" : "");
}
