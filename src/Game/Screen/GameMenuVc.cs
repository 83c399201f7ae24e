using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The few choices that a player has during a deal: how it sounds, how it lies, and how many suits it has.</summary>
public sealed class GameMenuVc : AbstractWindowViewController
{
    static readonly SuitsMode[] SuitsModes = [SuitsMode.Suits1, SuitsMode.Suits2, SuitsMode.Suits4];

    AudioManager audio = null!;
    HandModeProvider hand = null!;
    ISuitsModeProvider suits = null!;
    DealQuestions questions = null!;

    public override string ScreenId => "game_menu";

    /// <summary>One for each of <see cref="SuitsModes"/>.</summary>
    public required Toggle[] Suits { get; init; }

    public required SettingsToggle Sound { get; init; }
    public required SettingsToggle LeftHand { get; init; }
    public required Button ContinueButton { get; init; }
    public required Button RestartButton { get; init; }

    public static GameMenuVc Build(SceneObject window)
    {
        var sheet = window.AddDialog();
        sheet.AddTitle("game_screen_menu");
        return window.Add(new GameMenuVc
        {
            Suits = AddSuits(sheet),
            Sound = sheet.AddSwitch("settings_sound"),
            LeftHand = sheet.AddSwitch("settings_left_hand"),
            ContinueButton = sheet.AddFilledButton("common_continue"),
            RestartButton = sheet.AddSoftButton("no_moves_popup_restart"),
        });
    }

    protected override void OnInit()
    {
        audio = ProjectContext.GetInstance<AudioManager>()!;
        hand = ProjectContext.GetInstance<HandModeProvider>()!;
        suits = ProjectContext.GetInstance<ISuitsModeProvider>()!;
        questions = new(Manager);
        Sound.SetIsOn(audio.IsSoundsEnabled);
        LeftHand.SetIsOn(hand.IsLeftHand);
        Sound.OnSet += isOn => audio.IsSoundsEnabled = isOn;
        LeftHand.OnSet += isOn =>
        {
            if (isOn == hand.IsLeftHand)
                return;
            hand.SetLeftHandMode(isOn);
            (ProjectContext.GetInstance<IGameTable>() as GameController)?.LayOut();
        };
        ShowSuits();
        for (var i = 0; i < Suits.Length; i++)
        {
            var mode = SuitsModes[i];
            Suits[i].Changed += isOn =>
            {
                if (isOn && mode != suits.SuitsMode)
                    questions.AskForNewGame(starting: () => suits.SuitsMode = mode, refused: ShowSuits);
            };
        }
    }

    protected override void OnSubscribe()
    {
        Manager.OnEscape = Leave;
        ContinueButton.Clicked += Leave;
        RestartButton.Clicked += Restart;
    }

    protected override void OnUnsubscribe()
    {
        ContinueButton.Clicked -= Leave;
        RestartButton.Clicked -= Restart;
    }

    void ShowSuits() => Suits[Array.IndexOf(SuitsModes, suits.SuitsMode)].IsOn = true;

    void Leave()
    {
        audio.PlaySound(SoundType.ButtonClick);
        Manager.Back();
    }

    void Restart()
    {
        audio.PlaySound(SoundType.ButtonClick);
        questions.AskForRestart();
    }

    /// <summary>Three choices side by side, of which the present one is raised.</summary>
    static Toggle[] AddSuits(SceneObject sheet)
    {
        var row = sheet.AddChild("Suits");
        row.Add(new Panel(Color.White, 14)).Themed(CommonThemeColor.Background);
        row.Add(new Row { Padding = Margins.All(4), Spacing = 4, StretchesWidth = true, StretchesHeight = true });
        row.Add(new SizeHint { MinHeight = 52, PreferredHeight = 52, FlexibleHeight = 0 });
        var group = row.Add(new ToggleGroup());
        return [.. SuitsModes.Select(mode =>
        {
            var choice = row.AddChild($"{mode}");
            choice.Add(new Panel(Color.Clear, 10));
            choice.Add(new SizeHint { PreferredWidth = 0, FlexibleWidth = 1 });
            var mark = choice.AddChild("Mark").Fill();
            mark.Add(new Panel(Color.White, 10) { Shadow = new(6, 1, Color.Black.Alpha(0.14f)), TakesClicks = false });
            var text = choice.AddText($"common_suits_{(int)mode}", ProjectFontStyle.SubheadlineBold).Centred();
            (text.LeastSize, text.Wraps) = (10, false);
            text.Object.Fill(4, 0, 4);
            return choice.Add(new Toggle { Group = group, Mark = mark });
        })];
    }
}
