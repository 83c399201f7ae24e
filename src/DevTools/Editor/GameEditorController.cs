using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The editor's one open document: it opens, saves and plays it, and keeps the canvas in step with its columns.</summary>
public sealed class GameEditorController(RulesLibrary library, EditorCanvas canvas) : Component
{
    /// <summary>Raised when another document is shown.</summary>
    public event Action? UpdateValues;

    /// <summary>Raised with the new <see cref="IsChanged"/>.</summary>
    public event Action<bool>? ValueChanged;

    /// <summary>Raised after every edit.</summary>
    public event Action? Edited;

    /// <summary>Raised with the reason when a document can't be opened or saved.</summary>
    public event Action<string>? Failed;

    public EditorCanvas Canvas => canvas;

    /// <summary>The open document, or null.</summary>
    public CorvaneGameSetupData? Document { get; private set; }

    /// <summary>The open document's name, without extension.</summary>
    public string Filename { get; private set; } = "";

    /// <summary>The layout that is edited: the document's first.</summary>
    public GameViewData? SelectedView => Document?.Variants[0];

    /// <summary>Whether the document has unsaved changes.</summary>
    public bool IsChanged
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            ValueChanged?.Invoke(value);
        }
    }

    /// <summary>Whether a built-in game is open. Saved under its name, the document takes its place.</summary>
    public bool IsBuiltIn => RulePresets.Names.Contains(Filename) && (!library.SavedNames.Contains(Filename) || library.IsUnreadable(Filename));

    /// <summary>Returns the name of the document with unsaved changes, in the open editor or left by it, or null.</summary>
    public static string? FindUnsaved(Stage stage)
    {
        if (stage.Scenes.Find<GameEditorController>() is { } editor) return editor.IsChanged ? editor.Filename : null;
        var left = stage.Get<Unsaved>();
        return left.Document == null ? null : left.Name;
    }

    /// <summary>Opens a saved document or a built-in game. When there is neither, the present one stays open under its own name.</summary>
    public void OpenRules(string name)
    {
        if (library.Find(name) is { } document)
        {
            Show(name, document, isChanged: false);
            if (library.IsUnreadable(name)) Failed?.Invoke("The saved document can't be read. This is the built-in game.");
            return;
        }

        Stage.Log.Error($"no game with name {name}");
        Failed?.Invoke($"There is no readable game \"{name}\".");
    }

    public void NewRules(string name) => Show(name, new(), isChanged: true);

    public bool Save() => SaveAs(Filename);

    /// <summary>Saves the document under a name, which it then has. Returns whether the file was written.</summary>
    public bool SaveAs(string name)
    {
        if (Document == null) return false;
        if (!library.Save(name, Document))
        {
            Failed?.Invoke($"\"{name}\" could not be saved.");
            return false;
        }

        Filename = name;
        IsChanged = false;
        return true;
    }

    /// <summary>Saves what has changed, and plays the document in the test scene. The editor stays open when saving fails.</summary>
    public void SavePlay()
    {
        if (IsChanged && !Save()) return;
        Test.Play(Document == null ? Test.GameType : Filename);
    }

    /// <summary>Adds a column and selects it. Returns null while no document is open.</summary>
    public ColumnData? CreateColumn(ColumnType columnType)
    {
        if (Document?.AddColumn(columnType) is not { } column) return null;

        ShowColumns(Document, selected: column);
        UpdateColumnPositions();
        return column;
    }

    public void RemoveSelected()
    {
        if (Document == null || canvas.Selected is not { } view) return;

        Document.RemoveColumn(view.ColumnData);
        ShowColumns(Document, selected: null);
        UpdateColumnPositions();
    }

    /// <summary>Writes the places of the columns on the canvas into the layout.</summary>
    public void UpdateColumnPositions()
    {
        SelectedView?.ColumnPositions = [.. canvas.Columns.Select(view => view.Place)];
        SetChanged();
    }

    public void SetChanged()
    {
        if (Document == null) return;
        IsChanged = true;
        Edited?.Invoke();
    }

    protected override void OnCreated() => canvas.Dragged += UpdateColumnPositions;

    protected override void OnStarted()
    {
        if (Stage.Get<Unsaved>() is { Document: { } document } left) Show(left.Name, document, isChanged: true);
        else OpenRules(Test.GameType);
    }

    /// <summary>The strip leaves the scene without a question, so unsaved work waits for the editor's next start.</summary>
    protected override void OnDestroyed()
    {
        var left = Stage.Get<Unsaved>();
        left.Name = Filename;
        left.Document = IsChanged ? Document : null;
    }

    void Show(string name, CorvaneGameSetupData document, bool isChanged)
    {
        var camera = canvas.Camera;
        if (document.Variants.Count == 0)
            document.Variants.Add(new() { CameraPosition = camera.Position, CameraOrthographicSize = camera.OrthographicSize });

        var layout = document.Variants[0];
        // The editor's windows follow the camera, and fall apart where a float is too coarse for them.
        camera.Position = Vector2.Clamp(layout.CameraPosition, new(-FloatField.Largest), new(FloatField.Largest));
        var size = Math.Abs(layout.CameraOrthographicSize);
        if (size > 1) camera.OrthographicSize = Math.Min(size, FloatField.Largest);

        Filename = name;
        Document = document;
        ShowColumns(document, selected: null);
        IsChanged = isChanged;
        UpdateValues?.Invoke();
    }

    void ShowColumns(CorvaneGameSetupData document, ColumnData? selected)
    {
        canvas.Show(document.GameRules.GetColumns(), document.Variants[0].ColumnPositions);
        canvas.Selected = canvas.Columns.FirstOrDefault(view => view.ColumnData == selected);
    }

    sealed class Unsaved
    {
        public string Name { get; set; } = "";

        public CorvaneGameSetupData? Document { get; set; }
    }
}
