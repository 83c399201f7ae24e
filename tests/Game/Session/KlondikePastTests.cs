/*
 * Checks how Klondike deals, win rate settings and data kept under old keys are read back. Each
 * test gets its own WholeGame, whose store, user folder and event list are shared by the steps of
 * that test. The steps run inside Host.Do: they first write raw tables or old store keys, then
 * build the class under test over them, and last compare what it yields, including the error
 * events it sent.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Microsoft.Data.Sqlite;

namespace Corvane.Tests;

public sealed class KlondikePastTests : IDisposable
{
    readonly WholeGame game = new();

    IDataProvider Store => game.Get<IDataProvider>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Deals_come_from_the_three_tables_of_an_installed_database() => game.Host.Do(() =>
    {
        var packaged = Path.Combine(game.Host.UserFolder, "packaged.db");
        // Without pooling, disposing the connection really closes the file, so that Install finds
        // it complete and not held open.
        using (var connection = new SqliteConnection($"Data Source={packaged};Pooling=False"))
        {
            connection.Open();
            using var command = new SqliteCommand(
                $"""
                CREATE TABLE Levels (id INTEGER, info TEXT); INSERT INTO Levels VALUES (1, '{VIVeri.EncryptString("a0")}');
                CREATE TABLE RandomLevels (id INTEGER PRIMARY KEY, date TEXT); INSERT INTO RandomLevels VALUES (7, 'a0,k2;');
                CREATE TABLE DailyChallenge (id INTEGER, dateymd INTEGER, data TEXT);
                INSERT INTO DailyChallenge VALUES (64, 20170305, '{VIVeri.EncryptString("20,30")}');
                """, connection);
            command.ExecuteNonQuery();
        }
        var levels = new KlondikeLevels(KlondikeLevels.Install(packaged, game.Host.UserFolder, Store, "1.0"), game.Get<EventManagerCorvane>());

        // Level 1 has a row of its own. Level 2 has none, so the encrypted text in the second
        // argument is decrypted and used instead.
        Assert.Equal(("a0", "k0"), (levels.GetLevel(1, ""), levels.GetLevel(2, VIVeri.EncryptString("k0"))));
        Assert.Equal("7: K A", Deal(new(levels, () => 7)));
        // Cards come out in the reverse of their stored order: "20,30" gives R3 R2, as 'a0,k2;'
        // gave K A. 5 March is day 31 + 28 + 5 = 64 of the year, which is the id of the row,
        // although its date names another year.
        Assert.Equal("64: R3 R2", Deal(new(levels, () => 7, new(2031, 3, 5))));
        Assert.Equal("8: ", Deal(new(levels, () => 8)));
        Assert.Single(game.Events, sent => sent.Values.ContainsValue("level not found id = 8"));

        // The same number 8 that just gave an empty deal and an error must find this one, as the
        // id after 7.
        levels.SaveLevels(["j0,d0;"]);
        Assert.Equal("8: Q J", Deal(new(levels, () => 8)));

        static string Deal(KlondikeLevelDataProvider provider)
        {
            provider.SelectRandomLevel();
            var ranks = string.Join(' ', provider.GetCards().Select(card => card.CardRank));
            return $"{provider.LevelNumber}: {ranks}";
        }
    });

    [Fact]
    public void A_run_that_opens_three_cards_asks_for_its_own_win_rates() => game.Host.Do(() =>
    {
        game.Get<IDrawModeProvider>().SetDrawMode(DrawMode.Draw3);
        Assert.InRange(game.Get<HighScoreLevelProvider>().ChooseKlondikeLevel(game.Host.Stage.Random), 1, 9999);
        Assert.Single(game.Events, sent => sent.Values.ContainsValue("winrate_d3_stage1"));
    });

    [Fact]
    public void A_store_of_the_oldest_version_is_carried_through_every_step_once() => game.Host.Do(() =>
    {
        Store.SetValue("draw_mode", "{\"value__\":1}");
        Store.SetValue("highscore", 700);
        Store.SetValue("highscoreDraw3", 900);
        Store.SetValue("card_faces_style", 40);
        Store.SetValue("background_style", 80);
        Store.SetValue("klondike", new GameSave_v1_5_2 { GameName = "Random", LevelNumber = 12, Stats = new() { Score = 55 } });

        // The second pass meets what the first one left, so a step that ran twice would spoil the
        // values checked below.
        for (var start = 0; start < 2; start++)
            new KlondikeMigrations(Store, game.Get<GameSaveProvider>()).PostInitializationMigrate();

        var save = game.Get<GameSaveProvider>().GetSave("Random")!;
        Assert.Equal((12, DrawMode.Draw3, true), (save.LevelNumber, save.DrawMode, save.GameWasStarted));
        // The two old records of 700 and 900 become one, and the greater survives.
        Assert.Equal((900, 55), (Store.GetValue("highscoreAllTime", 0), Store.GetValue("highscore_score_save", 0)));
        Assert.False(Store.HasKey<int>("highscore") || Store.HasKey<int>("highscoreDraw3") || Store.HasKey<int>("klondike"));
        var styles = new StyleProvider(Store);
        Assert.Equal((CardStyle.CardFace5, BackgroundStyle.Background1), (styles.CardStyle, styles.BackgroundStyle));
    });
}
