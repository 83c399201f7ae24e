using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Lists the deals that ship to test the hint search; the selected one can be made the run's deal.</summary>
public sealed class LoadHintsVc(SaveUnloader saves, IDeviceTypeProvider device) : AbstractWindowViewController
{
    const string Folder = "HintSaves";
    const float SwipeSeconds = 0.4f;

    /// <summary>Plain English, like all texts of the tools: these are no keys of the game's texts.</summary>
    const string Title = "Hint saves", LoadLabel = "Load";

    readonly List<(string Text, SettingsToggle Toggle)> cells = [];
    int selectedIndex = -1;

    public override string ScreenId => "test_load_hints";

    public required SceneObject CellsRoot { get; init; }

    public required Button LoadButton { get; init; }

    /// <summary>Builds the window; its manager must show keys as they are.</summary>
    public static LoadHintsVc Build(SceneObject window, SaveUnloader saves, IDeviceTypeProvider device)
    {
        var page = window.AddPage();
        var content = page.AddScroll();
        var screen = window.Add(new LoadHintsVc(saves, device) { CellsRoot = content.AddRows(), LoadButton = content.AddFilledButton(LoadLabel) });
        page.AddTitleBar(Title, back: window.Click(screen.OnBackButtonClick)).Object.Parent!.MoveToBack();
        screen.LoadButton.Does(window.Click(screen.OnLoadButtonClick));
        return screen;
    }

    /// <summary>Selects a row and disables the others; -1 selects none and enables all.</summary>
    public void SetSelectedIndex(int index)
    {
        selectedIndex = index;
        foreach (var (at, cell) in cells.Index())
        {
            cell.Toggle.Usable = index == -1 || at == index;
            cell.Toggle.Get<Group>()!.Alpha = cell.Toggle.Usable ? 1 : 0.4f;
        }
        LoadButton.Usable = index != -1;
    }

    protected override void OnInit()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(Stage.Host.AssetsFolder, Folder)).Order(StringComparer.Ordinal))
            AddCell(Path.GetFileNameWithoutExtension(file), File.ReadAllText(file));
        SetSelectedIndex(-1);
    }

    protected override void OnSubscribe() => Manager.OnEscape = OnBackButtonClick;

    void AddCell(string name, string text)
    {
        var index = cells.Count;
        var toggle = CellsRoot.AddSwitch(name);
        toggle.Object.Add(new Group());
        // Every switch also tells its value when the window comes into view.
        toggle.OnSet += isOn =>
        {
            if (isOn || index == selectedIndex) SetSelectedIndex(isOn ? index : -1);
        };
        cells.Add((text, toggle));
    }

    void OnLoadButtonClick()
    {
        if (selectedIndex != -1) saves.Play(saves.Store(cells[selectedIndex].Text, GameSaveKeyProvider.GetRandomSaveKey()));
    }

    void OnBackButtonClick()
    {
        if (device.IsTablet())
        {
            Close();
            return;
        }
        // What it uncovers belongs to another manager, so its own has no window to make a transition to.
        Unsubscribe();
        new WindowSwipeTransitionBack(SwipeAnimationType.FromLeftToRight, SwipeSeconds).Transition(Object, Object, Close);
    }

    void Close() => Manager.Close<LoadHintsVc>(withOpenPrevious: true);
}
