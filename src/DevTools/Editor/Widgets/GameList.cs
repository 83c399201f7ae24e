using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A list of games to choose from, which scrolls when it is long.</summary>
public sealed class GameList(SceneObject sheet)
{
    const int MostLines = 10;

    readonly SceneObject lines = sheet.AddToolScroll(spacing: 0);

    /// <summary>Shows these names in place of the present ones; each says whether it is a saved document or a built-in game.</summary>
    public void Show(IEnumerable<string> names, RulesLibrary library, Action<string> chosen)
    {
        lines.DestroyChildren();

        var shown = names.Distinct().ToList();
        var saved = library.SavedNames.ToHashSet();
        foreach (var name in shown)
        {
            var line = lines.AddListButton(name, () => chosen(name)).Object;
            line.AddRemark(saved.Contains(name) ? "saved" : "built in").Wraps = false;
            line.AddSign("chevron-right", 14, ToolColors.Muted);
        }
        lines.Parent!.Sized(height: Math.Min(shown.Count, MostLines) * ToolLayout.ControlHeight);
    }
}
