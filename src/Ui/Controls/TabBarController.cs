using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The bar below the start screens, which leads from one to the other.</summary>
public sealed class TabBarController : Component
{
    readonly List<TabBarButton> buttons = [];
    readonly List<SceneObject> spacers = [];
    TabBarButton? actual;
    Action<TabBarButtonType>? onClick;
    Action? onPlaySound;

    /// <summary>The looks of all tabs that there can be.</summary>
    public required TabBarButtonLook[] Looks { get; init; }

    /// <summary>Makes as many buttons as there are types; when there are as many already, they stay and only the current one changes.</summary>
    public void SetButtons(IReadOnlyList<TabBarButtonType> types, TabBarButtonType activeButton)
    {
        if (types.Count != buttons.Count) Create(types);
        Activate(activeButton);
    }

    public void Subscribe(Action<TabBarButtonType>? clicked, Action? playSound)
    {
        (onClick, onPlaySound) = (clicked, playSound);
        foreach (var button in buttons)
        {
            button.Button.ClearClicked();
            button.Button.Clicked += () => OnButtonClick(button.Type);
        }
    }

    public void Unsubscribe()
    {
        (onClick, onPlaySound) = (null, null);
        foreach (var button in buttons) button.Button.ClearClicked();
    }

    public void Show() => Object.Active = true;

    public void Hide() => Object.Active = false;

    void OnButtonClick(TabBarButtonType type)
    {
        if (actual?.Type != type) onPlaySound?.Invoke();
        Activate(type);
        onClick?.Invoke(type);
    }

    void Activate(TabBarButtonType type)
    {
        actual = null;
        foreach (var button in buttons)
        {
            button.State = button.Type == type;
            if (button.State) actual = button;
        }
    }

    /// <summary>On a tablet the tabs stand apart, with a little more room at both ends.</summary>
    void Create(IReadOnlyList<TabBarButtonType> types)
    {
        foreach (var old in buttons) old.Object.DestroyNow();
        foreach (var old in spacers) old.DestroyNow();
        buttons.Clear();
        spacers.Clear();
        AddSpacer("FirstEmpty", 1.18f);
        foreach (var type in types)
        {
            if (buttons.Count > 0) AddSpacer("Empty", 1);
            buttons.Add(TabBarButton.Build(Object, Array.Find(Looks, l => l.Type == type) ?? throw new ArgumentException($"There is no tab {type}.")));
        }
        AddSpacer("LastEmpty", 1.18f);
    }

    void AddSpacer(string name, float share)
    {
        if (!ScreenUtils.IsTablet) return;
        var spacer = Object.AddChild(name);
        spacer.Add(new SizeHint { FlexibleWidth = share });
        spacers.Add(spacer);
    }
}
