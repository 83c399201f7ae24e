/*
 * Checks that the event engine survives a damaged configuration and does not stay stuck on what it
 * stored of it. The seed makes the sequence of damage repeatable, and each round starts one engine
 * twice: first on the damaged bytes, then a day later on the server's right answers with event 7
 * added. The round passes when event 7 becomes current and initialized.
 */
using System.Text;
using Corvane.LocalServer;

namespace Corvane.Tests;

public sealed class MutatedConfigurationTests
{
    public static TheoryData<int> Seeds => [.. Enumerable.Range(0, 10)];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void The_engine_starts_on_any_configuration_and_again_on_what_it_stored_of_it(int seed)
    {
        var random = new Random(seed);
        // Removing a thousand folder trees would take a third of the test's time.
        using var folder = new TempFolder();
        for (var round = 0; round < 100; round++)
        {
            using var engine = new EventEngine(folder);
            engine.Server.Offer(1, """ "duration_min": 1, "seasonal_type": 0, "conditions": {"start_date": "2026-03-09T00:00:00Z", "levels_need": "0"} """);
            engine.Server.Offer(2, """ "start_event": false, "conditions": {"days_since_install": "1", "max_days_after_install": "3"} """);
            var config = Mutation.OfJson(Reply.Json(new { content = engine.Server.Events }).Body!, random);
            // Only the configuration is replaced. Other paths get null from Spoil, and so the
            // server's own answer.
            engine.Server.Spoil = request => request.Path == "api/v1/event" ? new(config) : null;
            engine.Start().Host.Expect("[QZRResourceManager]");
            engine.Win("a b");
            engine.Do(app => app.LoseFocus());

            engine.Server.Spoil = _ => null;
            engine.Server.Offer(7);
            engine.Start(later: TimeSpan.FromDays(1)).Host.Expect("[QZRResourceManager]");
            // Events 1 and 2 may have survived the damage and come before 7, so each is finished
            // in turn. Stopping at -1 as well keeps the loop from running on when there is nothing
            // left to finish.
            while (engine.Controller.CurrentEventId is not (7 or -1))
            {
                engine.Host.Do(engine.Controller.SetEventFinished);
                engine.Do(_ => engine.Controller.UpdateState(allowFinish: true));
            }
            Assert.True(engine.Controller.CurrentEvent?.IsInitialized, Encoding.UTF8.GetString(config));
        }
    }
}
