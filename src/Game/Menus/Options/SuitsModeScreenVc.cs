/*
 * Offers the numbers of suits and starts a new game when another one is chosen. Build gives each
 * row small cards for its suits and sends its click to Ask, which hands Change to the new-game
 * dialog as its action. Change stores the number, reloads the high score, moves the mark and
 * starts a high-score game.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Lets the player choose one, two or four suits. Another number ends the run, so it asks first.</summary>
public sealed class SuitsModeScreenVc(MenuServices menu, ISettingsHost host, ISuitsModeProvider suits, HighScoreProvider highScore, GamesManager games)
    : OptionScreen(menu, host), IReportedScreen
{
    /// <summary>In the order in which the deals take them up: two suits are spades and diamonds.</summary>
    static readonly string[] Signs = ["spade", "diamond", "club", "heart"];

    readonly ChoiceRows<SuitsMode> choices = new();

    public override string ScreenId => "settings_suits";

    public static SuitsModeScreenVc Build(
        SceneObject window, MenuServices menu, ISettingsHost host, ISuitsModeProvider suits, HighScoreProvider highScore, GamesManager games)
    {
        var screen = window.Add(new SuitsModeScreenVc(menu, host, suits, highScore, games));
        var content = screen.AddFrame("settings_suits");
        var rows = content.AddRows();
        foreach (var mode in Enum.GetValues<SuitsMode>())
        {
            // The enum's number serves twice: it completes the text key and tells AddCards how
            // many cards to draw. Four suits give "settings_suitsmode_suits4" and four cards.
            var row = screen.choices.Add(rows, mode, $"settings_suitsmode_suits{(int)mode}", window.Click(() => screen.Ask(mode)), o => AddCards(o, mode));
            row.Get<SizeHint>()!.MinHeight = 84;
        }
        content.AddRemark("settings_suits_description");
        return screen;
    }

    protected override void OnEnabled() => choices.Mark(suits.SuitsMode);

    /// <summary>Adds a small card for each suit in play.</summary>
    static void AddCards(SceneObject row, SuitsMode mode)
    {
        var cards = row.AddChild("Cards");
        cards.Add(new Row { Spacing = 4 });
        // Colour follows the position, not the sign: even places are drawn in the label colour,
        // odd ones in red. The order of Signs must therefore keep black and red suits alternating.
        foreach (var (index, sign) in Signs.Take((int)mode).Index())
        {
            var card = cards.AddChild("Card");
            card.Add(new Panel(Color.White, 5) { TakesClicks = false, Border = "#D5D9D7", BorderWidth = 1, Shadow = new(4, 1, Color.Black.Alpha(0.1f)) });
            card.Add(new SizeHint { MinWidth = 34, MinHeight = 48 });
            card.AddIcon(sign, 22, index % 2 == 0 ? CommonThemeColor.Label : CommonThemeColor.LumoRed);
        }
    }

    void Ask(SuitsMode mode)
    {
        // A click on the number already in use does nothing, so the run goes on without a
        // question.
        if (mode != suits.SuitsMode) DialogNewGameVc.Ask(Manager, new(Placement, () => Change(mode)));
    }

    void Change(SuitsMode mode)
    {
        Menu.SetCurrentPlacement(this);
        // Stored first, so that the high score is loaded and the game started with the new number
        // in place.
        suits.SuitsMode = mode;
        highScore.LoadHighScore();
        choices.Mark(mode);
        Report($"suits_{(int)mode}_selected");
        games.StartNewHighScoreGame(ScreenId);
    }
}
