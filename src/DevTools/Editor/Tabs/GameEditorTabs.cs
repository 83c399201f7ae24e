/*
 * Builds the sidebar and keeps its tabs, pages and marks in step with the controller. When the
 * controller announces new values, every page rebuilds its controls and is then validated; an edit
 * or a change of tab only validates. Selecting a column on the canvas fills the columns page and
 * brings it to the front. One note in the footer shows the problem of the chosen page.
 */
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The editor's sidebar: a tab for each page above the chosen page. A mark on each rules tab says whether its page is complete.</summary>
public sealed class GameEditorTabs
{
    const int TabsPerRow = 3;

    readonly ToggleGroup group;
    readonly SceneObject bar, content;
    readonly ValidityNote note;
    /// <summary>
    /// Mark is null for the layout pages, which have no rules to validate.
    /// </summary>
    readonly List<(EditorPage Page, Toggle Tab, Image? Mark)> pages = [];

    public GameEditorTabs(SceneObject sidebar, GameEditorController controller)
    {
        group = sidebar.Add(new ToggleGroup());
        bar = sidebar.AddChild("Pages");
        bar.Add(new Column { StretchesWidth = true, Spacing = 6, Padding = new(16, 16, 16, 12) });
        sidebar.AddDivider();
        content = sidebar.AddToolScroll(Margins.All(16));
        var footer = sidebar.AddChild("Footer");
        footer.Add(new Column { StretchesWidth = true, Padding = new(16, 16, 16, 0) });
        note = new(footer);

        var columns = new ColumnsTab(controller);
        AddSection("Rules", [
            new DeckSettingsTab(controller), columns, new StackFormationTab(controller),
            new StackMovementTab(controller), new SingleCardMatrixTab(controller), new StackMatrixTab(controller)]);
        AddSection("Layout", [new CardPlacesGameEditorViewTab(controller), new GameEditorCameraSettings(controller)]);
        // Done before the handlers below are attached, so choosing the first tab validates nothing
        // yet. Validation reads the open document, and here there may be none.
        pages[0].Tab.IsOn = true;

        controller.UpdateValues += UpdateValues;
        controller.Edited += ValidateChanges;
        controller.Canvas.SelectedChanged += view =>
        {
            columns.ShowColumn(view);
            // Clearing the selection leaves the chosen tab alone; only selecting a column switches
            // to its page.
            if (view != null) pages.Find(entry => entry.Page == columns).Tab.IsOn = true;
        };
        foreach (var (_, tab, _) in pages) tab.Changed += _ => ValidateChanges();
    }

    void AddSection(string title, EditorPage[] section)
    {
        bar.AddRemark(title).Margins = new(Top: pages.Count > 0 ? 4 : 0);
        // The six rules pages fill two rows of three, and the two layout pages share one.
        foreach (var inOneRow in section.Chunk(TabsPerRow))
        {
            var row = bar.AddToolRow(title, spacing: 6);
            foreach (var page in inOneRow) AddPage(row, page);
        }
    }

    void AddPage(SceneObject row, EditorPage page)
    {
        var column = content.AddToolColumn(page.GetType().Name);
        // Each page starts hidden; as its tab's Mark, the column is shown while that tab is on.
        column.Active = false;
        column.Add(page);

        var tab = row.AddChip(page.Title, group);
        tab.Object.Stretched();
        tab.Mark = column;
        pages.Add((page, tab, page is GameEditorTab ? tab.Object.AddSign("check", 14, ToolColors.Accent) : null));
    }

    void UpdateValues()
    {
        // All pages are rebuilt, hidden ones too, so that none keeps controls for an earlier
        // document.
        foreach (var (page, _, _) in pages) page.UpdateValues();
        ValidateChanges();
    }

    /// <summary>Checks every page, since an edit on one can complete or spoil another.</summary>
    void ValidateChanges()
    {
        foreach (var (page, tab, mark) in pages)
        {
            // A layout page yields null here, so choosing one passes no problem to the note.
            var problem = (page as GameEditorTab)?.ValidateRules();
            if (tab.IsOn) note.Show(problem);
            mark?.Picture = problem == null ? "pictures/icons/check" : "pictures/icons/warning";
            // The chosen tab's mark is white whatever its state, so there only the picture tells a
            // complete page from an incomplete one.
            mark?.Color = tab.IsOn ? Color.White : problem == null ? ToolColors.Accent : ToolColors.Error;
        }
    }
}
