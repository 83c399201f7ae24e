using System.Numerics;
using Corvane.Core;
using Corvane.DevTools;
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.Tests.DevTools;

/// <summary>The developer tools in a window of 1280×800, used with the mouse and the keys.</summary>
sealed class SeenEditor : IDisposable
{
    /// <summary>Starts the program, which shows the menu of games.</summary>
    public SeenEditor(string? folder = null, TournamentsServerLink? tournaments = null)
    {
        Host = new(1280, 800, stage => DevToolsApp.Start(stage, tournaments), folder);
        Host.WaitFor<SelectGameMenu>();
    }

    public HeadlessHost Host { get; }

    public RulesLibrary Library => new(Host.Stage);

    public GameEditorController Controller => Host.Find<GameEditorController>()!;

    public GameRules Rules => Controller.Document!.GameRules;

    public GameViewData Layout => Controller.SelectedView!;

    public TestDeal? Deal => Host.Find<Test>()?.Deal;

    public string Status => Text("Status");

    /// <summary>Starts the program and opens the editor, which shows "spider".</summary>
    public static SeenEditor Open(string? folder = null)
    {
        var editor = new SeenEditor(folder);
        editor.Click("Open the editor");
        return editor;
    }

    public static string ToJson(object record) => new EngineJsonProvider().ToJson(record);

    public void Dispose() => Host.Dispose();

    /// <summary>Clicks controls and columns by their paths, slowly enough to be no double click.</summary>
    public void Click(params string[] paths)
    {
        foreach (var path in paths)
        {
            var target = Host.Find(path);
            if (target.Get<GameEditorColumnView>() != null) Host.Tap(Grip(target.Position));
            else Host.Tap(target);
            Host.Advance(0.5);
        }
    }

    /// <summary>Types over a labelled field, and ends the edit.</summary>
    public void Enter(string label, string text)
    {
        Click(label + "/Row/Field");
        Host.Type(Key.A, Modifiers.Command);
        foreach (var letter in text) Host.Type(letter.ToString());
        Host.Type(Key.Enter);
        Host.Advance();
    }

    /// <summary>Drags a column by a way in table units.</summary>
    public void Drag(string column, Vector2 way)
    {
        var place = Host.Find(column).Position;
        Host.Drag(Grip(place), Grip(place + way));
        Host.Advance(0.5);
    }

    public string Text(string path) => Host.Find(path).GetBelow<Caption>()!.Text;

    /// <summary>The names in the list of games that is open.</summary>
    public IEnumerable<string> Games => Host.Find("Sheet/Scroll/Content").Children.Select(line => line.Name);

    public TestDeal WaitForDeal()
    {
        Host.Until(() => Deal is { Table.AreCardsMoving: false });
        Host.Advance(0.3);
        return Deal!;
    }

    /// <summary>The pixel near the upper left corner of a card's place, which its neighbours leave free.</summary>
    public Vector2 Grip(Vector2 place) => Host.Do(() => Host.Stage.Scenes.Active.Camera!.ToScreen(place + new Vector2(-0.7f, 1.25f)));
}
