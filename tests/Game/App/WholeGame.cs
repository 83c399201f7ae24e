using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>The whole game with its real files and store, played without card views unless a scene is given.</summary>
sealed class WholeGame : IDisposable
{
    readonly string? userFolder;

    public WholeGame(string? userFolder = null, StartOptions? options = null, Action<Scene>? gameScene = null)
    {
        this.userFolder = userFolder;
        Host = new HeadlessHost(userFolder: userFolder);
        Host.Stage.Device.Options = options ?? new StartOptions();
        Host.Do(() => Root = CorvaneApp.Create(Host.Stage, Events));
        Host.Stage.Scenes.Add(CorvaneSceneManager.GameScene, gameScene ?? UnseenTable.Build);
        // The remote values come a frame later.
        Host.Advance();
    }

    public HeadlessHost Host { get; }

    public ProjectContextCorvane Root { get; private set; } = null!;

    /// <summary>What was reported, each event with its values.</summary>
    public HeardAnalytics Events { get; } = [];

    public CorvaneGame Deal => Get<GamesManager>().Game!;

    public UnseenTable Table => Host.Stage.Scenes.Find<UnseenTable>()!;

    public T Get<T>() where T : class => Host.Get<T>();

    /// <summary>What the hints advise.</summary>
    public Move NextMove => Get<IHintProvider>().GetHint() is { HintType: HintType.OpenCard }
        ? Deal.ColumnProvider.GetColumns(ColumnType.Waste)[0].GetMove(null)!
        : Get<IHintProvider>().GetHint().Hints[0].Move;

    /// <summary>Starts a deal and waits until it can be played.</summary>
    public CorvaneGame Start(Action<GamesManager> start)
    {
        Host.Do(() => start(Get<GamesManager>()));
        Host.Until(() => Deal.State is GameState.Start or GameState.InProgress);
        return Deal;
    }

    /// <summary>Does what the hints say, so often at the most; false when there was nothing left to do.</summary>
    public bool Play(int moves = int.MaxValue)
    {
        for (var i = 0; i < moves; i++)
        {
            var deal = Deal;
            Host.Do(() => Table.Play(NextMove));
            Host.Advance();
            if (deal.State == GameState.Finished) return false;
        }
        return true;
    }

    /// <summary>Continues a deal of which a few runs are left: a text for each tableau, as <see cref="TestTable"/> reads them.</summary>
    public CorvaneGame Continue(GameMode mode, params string[] tableaux)
    {
        var save = GetSave(mode, tableaux);
        Host.Do(() => Get<IDataProvider>().SetValue(save.SaveKey!, save));
        return Start(games => Assert.True(games.ContinueGameFromSaveIfPossible(Get<GameSaveProvider>().GetSave(save.SaveKey!))));
    }

    /// <summary>A saved deal of which a few runs are left.</summary>
    public static GameSave GetSave(GameMode mode, params string[] tableaux)
    {
        const int firstTableau = 8;
        const string run = "AS 2S 3S 4S 5S 6S 7S 8S 9S TS JS QS KS";
        var left = tableaux.SelectMany((cards, i) => TestTable.Pack(cards, firstTableau + i)).ToArray();
        var suits = string.Concat(tableaux).Where("SHDC".Contains).Distinct().ToArray();
        return new GameSave
        {
            SaveKey = "Random",
            GameMode = mode,
            ScoreMode = ETypeScore.SpiderHighScore,
            LevelNumber = 1,
            GameWasStarted = true,
            GameStartPlacement = "test",
            AppliedScores = [],
            Stats = new GameStats { MovesCount = 90, TimeInSeconds = 300 },
            Cards = [.. Enumerable.Range(0, 8 - left.Length / 13).SelectMany(column => TestTable.Pack(run.Replace('S', suits[column % suits.Length]), column)), .. left],
        };
    }

    /// <summary>What the disk holds at this moment, as if the program had been killed.</summary>
    public WholeGame Kill()
    {
        var folder = Directory.CreateTempSubdirectory("corvane-killed-").FullName;
        foreach (var file in Directory.GetFiles(Host.UserFolder))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        return new WholeGame(folder, Host.Stage.Device.Options);
    }

    public void Dispose()
    {
        Host.Dispose();
        if (userFolder != null)
            HeadlessHost.DeleteFolder(userFolder);
    }
}
