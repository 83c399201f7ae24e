using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The test scene's component: it reads the chosen document and deals it, or shows why it can't. Nothing of the deal is saved.</summary>
public sealed class Test(RulesLibrary library, TestSceneScreen screen, Func<CorvaneGameSetupData, TestDeal> createDeal) : Component
{
    const string GameTypeKey = "Corvane.GameType";

    /// <summary>The name of the chosen document, which the editor opens too.</summary>
    public static string GameType
    {
        get => Store.GetValue(GameTypeKey, RulePresets.Spider);
        set => Store.SetValue(GameTypeKey, value);
    }

    /// <summary>The deal on the table, or null.</summary>
    public TestDeal? Deal { get; private set; }

    static PrefsDataProvider Store => new(new EngineJsonProvider());

    /// <summary>Chooses a document, and loads the test scene to deal it.</summary>
    public static void Play(string name)
    {
        GameType = name;
        Stage.Current.Get<Choice>().WasMade = true;
        CorvaneSceneManager.LoadScene(TestScene.Name);
    }

    public static void OpenEditor() => CorvaneSceneManager.LoadScene(GameEditorScene.Name);

    /// <summary>Packs a card as saves do, unpacks it, and logs what came out.</summary>
    public void TestCard(Card card) => Stage.Log.Info(Card.GetCard(card.GetSerializedData()).ToString());

    /// <summary>Reads the chosen document; when it is gone, the first built-in game.</summary>
    public (string Name, CorvaneGameSetupData Setup) CreateCorvaneRules()
    {
        if (library.Find(GameType) is { } chosen) return (GameType, chosen);

        var first = RulePresets.Names[0];
        return (first, RulePresets.Load(first, new EngineJsonProvider()));
    }

    protected override void OnStarted()
    {
        if (Stage.Get<Choice>().WasMade) CreateRandomGame();
        else screen.SelectGame();
    }

    void CreateRandomGame()
    {
        var (name, setup) = CreateCorvaneRules();
        screen.ShowName(name, name != GameType || library.IsUnreadable(name)
            ? $"\"{GameType}\" can't be read. This is the built-in game."
            : setup.GameRules.Review() is { } gap ? $"Not complete. {gap}" : "");
        if (TestDeal.FindProblem(setup) is { } problem)
        {
            screen.ShowProblem(name, problem);
            return;
        }

        Deal = createDeal(setup);
        Deal.Won += screen.ShowWin;
    }

    /// <summary>Until a game was chosen, the scene starts with its menu.</summary>
    sealed class Choice
    {
        public bool WasMade { get; set; }
    }
}
