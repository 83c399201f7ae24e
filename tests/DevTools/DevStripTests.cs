/*
 * Covers the strip of developer tools: its command line, its scene buttons and its panels. Apart
 * from the parsing test, each starts a SeenEditor and clicks through the strip by object paths.
 */
using Corvane.DevTools;
using Corvane.Game.Adapters;

namespace Corvane.Tests.DevTools;

public sealed class DevStripTests
{
    [Theory]
    [InlineData("--lang de", null)]
    [InlineData("--tournaments --lang de", "")]
    [InlineData("--lang de --tournaments http://localhost:80", "http://localhost:80")]
    public void The_command_line_takes_a_tournament_server_beside_the_options_of_the_game(string line, string? server)
    {
        var options = DevToolsOptions.Parse(line.Split(' '));

        Assert.Equal(("de", server), (options.Start.Language, options.Tournaments?.ReleaseUrl));
    }

    [Fact]
    public void The_tournament_opens_from_the_editor_and_does_not_stay_over_it()
    {
        using var tools = new SeenEditor(tournaments: new());
        var tournaments = tools.Host.Get<TournamentsWrapper>();
        tools.Host.Await(() => tournaments.HasActiveAndVisibleTournament);

        tools.Click("Scenes/Editor", "Scenes/Tournament");
        tools.Host.Await(() => tournaments.IsScreenOpen);
        // The click on Hearts has to reach the editor and mark the document as changed, which
        // shows that the tournament no longer covers it.
        tools.Click("Scenes/Editor", "Hearts");
        Assert.Equal("spider*", tools.Status);

        tools.Click("Scenes/Tournament");
        tools.Host.Await(() => tournaments.IsScreenOpen);
    }

    [Fact]
    public void One_panel_is_open_at_a_time_and_it_outlives_the_scene()
    {
        using var tools = new SeenEditor();
        var strip = tools.Host.Find<DevStrip>()!;
        foreach (var name in (string[])["A", "B"]) tools.Host.Do(() => strip.AddPanel(new(name, column => column.AddLabel(name))));
        tools.Host.Advance();
        // The list is fetched once and follows the scene, so it can be checked again after each
        // click.
        var open = tools.Host.Find("Canvas/Panels").Children;

        tools.Click("Tabs/A", "Tabs/B", "Scenes/Editor");
        Assert.Equal("B panel", open.Single().Name);

        tools.Click("B panel/Head/close");
        Assert.Empty(open);
    }
}
