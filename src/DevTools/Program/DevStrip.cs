using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The bar at the top of the window, in front of every scene: the ways to the scenes on the left, the panels on the right.</summary>
public sealed class DevStrip : Component
{
    /// <summary>In points, which are the units of its canvas.</summary>
    public const float Height = 36;

    const uint Layer = 1u << 30;

    readonly List<(Toggle Tab, string[] Scenes)> ways = [];
    readonly Canvas canvas;
    readonly SceneObject left, right, sheets;
    readonly ToggleGroup panels = new() { MustHaveOne = false };

    DevStrip(SceneObject sheet, Camera camera)
    {
        canvas = sheet.Add(new Canvas { Camera = camera });
        sheets = sheet.AddChild("Panels").Fill(top: Height);
        Overlay = sheet.AddChild("Overlay").Fill(top: Height);

        var bar = sheet.AddChild("Strip").Fill();
        bar.Inset(Edge.Top, 0, Height);
        bar.Add(new Panel(ToolColors.Ink));
        var row = bar.Add(new ScrollView { Horizontal = true, Vertical = false }).Content;
        row.Add(new Row { Align = new(0, 0.5f), Spacing = 24, Padding = new(8, 0, 8, 0) });
        left = row.AddToolRow("Scenes", spacing: 2);
        left.Add(new SizeHint { FlexibleWidth = 1 });
        right = row.AddToolRow("Tabs", spacing: 2);
        right.Add(panels);
    }

    /// <summary>The window below the strip, in front of the panels: the place for popups.</summary>
    public SceneObject Overlay { get; }

    /// <summary>Makes the strip with a camera of its own, so that it outlives the scenes.</summary>
    public static DevStrip Create(Stage stage)
    {
        var strip = stage.Scenes.Lasting.Root.AddChild("Developer tools", o =>
        {
            o.Layer = Layer;
            var camera = o.AddChild("Camera").Add(new Camera { Depth = int.MaxValue, Sees = Layer });
            o.AddChild("Canvas", sheet => sheet.Add(new DevStrip(sheet, camera)));
        });
        return strip.GetBelow<DevStrip>()!;
    }

    /// <summary>Adds a tab that is lit while one of <paramref name="scenes"/> is active. In other scenes a click calls <paramref name="open"/>.</summary>
    public void AddScene(string name, Action open, params string[] scenes)
    {
        var tab = left.AddStripTab(name);
        ways.Add((tab, scenes));
        tab.Changed += isOn =>
        {
            if (isOn == scenes.Contains(Stage.Scenes.Active.Name)) return;
            ShowScene();
            if (isOn) open();
        };
    }

    /// <summary>Adds a tab that does something at once.</summary>
    public void AddAction(string name, Action clicked)
    {
        var tab = left.AddStripTab(name);
        tab.Changed += isOn =>
        {
            tab.IsOn = false;
            if (isOn) clicked();
        };
    }

    /// <summary>Adds a tab that opens and closes a panel, and returns it. One panel is open at a time.</summary>
    public Toggle AddPanel(DevPanel panel)
    {
        var tab = right.AddStripTab(panel.Name);
        tab.Group = panels;
        tab.Changed += isOn =>
        {
            if (isOn) sheets.AddChild(panel.Name + " panel", sheet => PanelSheet.Build(sheet, panel, ClosePanel));
            else sheets.Find(panel.Name + " panel")?.Destroy();
        };
        return tab;
    }

    public void ClosePanel() => panels.SwitchOff();

    /// <summary>Shows a short message below the strip for a few seconds.</summary>
    public void Say(string text)
    {
        Overlay.Find("Message")?.Destroy();
        var message = Overlay.AddChild("Message");
        message.Anchor = message.Pivot = new(0.5f, 1);
        message.Y = -12;
        message.Add(new Panel(ToolColors.Ink, 10) { TakesClicks = false });
        message.Add(new Row { Padding = new(16, 10, 16, 10) });
        message.Add(new Fit { Width = FitTo.Preferred, Height = FitTo.Preferred });
        message.AddLabel(text, Color.White);
        message.Add(new Group()).FadeTo(0, 0.3).Delay(3).RealTime().OnCompleted(message.Destroy);
    }

    protected override void OnCreated()
    {
        Stage.Screen.Resized += FollowWindow;
        Stage.Scenes.SceneLoaded += (_, _) => ShowScene();
        FollowWindow();
    }

    void FollowWindow()
    {
        canvas.ReferenceSize = Stage.Screen.Size / Stage.Screen.Density;
        var row = left.Parent!;
        (row.Get<SizeHint>() ?? row.Add(new SizeHint())).MinWidth = canvas.ReferenceSize.X;
    }

    void ShowScene()
    {
        foreach (var (tab, scenes) in ways) tab.IsOn = scenes.Contains(Stage.Scenes.Active.Name);
    }
}
