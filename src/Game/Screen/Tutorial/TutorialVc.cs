using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The panel over the tutorial deal: a welcome, a text for each step with a way to skip the rest, and a last popup.</summary>
public sealed class TutorialVc(GameHud hud, TutorialController tutorial, TutorialReports reports, TutorialExit exit) : Component
{
    /// <summary>The picture of each step, whose text is "tutor_spider_step_" and its number.</summary>
    static readonly int[] StepPictures = [1, 2, 4, 5, 6, 7];

    public required TutorialBubble Bubble { get; init; }

    /// <summary>Skips the rest while the deal is played.</summary>
    public required Button Skip { get; init; }

    public required TutorialPopup StartPopup { get; init; }

    public required TutorialPopup CompletePopup { get; init; }

    /// <summary>The lower right corner of the room that the bubble leaves to the cards.</summary>
    public required SceneObject BottomPoint { get; init; }

    /// <summary>Builds the popups on an object in front of the HUD, and the bubble and the skip button in the HUD.</summary>
    public static TutorialVc Build(SceneObject o, GameHud hud, TutorialController tutorial, TutorialReports reports, TutorialExit exit)
    {
        o.Fill();
        var panel = o.Add(new TutorialVc(hud, tutorial, reports, exit)
        {
            Bubble = TutorialBubble.Build(hud.Object.AddChild("Bubble")),
            Skip = BuildSkip(hud.Object.AddChild("Skip tutorial")),
            BottomPoint = hud.Object.AddChild("Above bubble"),
            StartPopup = TutorialPopup.Build(o.AddChild("Welcome"), "pictures/fan", "tutor_spider_title", "tutor_spider_description"),
            CompletePopup = TutorialPopup.Build(o.AddChild("Complete"), "pictures/tutorial/7", "tutor_spider_complete_title", "tutor_spider_complete_text"),
        });
        panel.Skip.Does(o.Click(() => panel.Leave("skip")));
        var buttons = panel.StartPopup.Sheet.AddButtons();
        buttons.AddFilledButton("common_continue", o.Click(panel.StartTutorial));
        buttons.AddPlainButton("common_skip", o.Click(() => panel.Leave("skip")));
        panel.CompletePopup.Sheet.AddFilledButton("common_continue", o.Click(() => panel.Leave("continue")));
        return panel;
    }

    protected override void OnCreated()
    {
        reports.OnOpened();
        if (tutorial.Step == 0)
        {
            reports.OnShown(0);
            StartPopup.Show(instant: tutorial.TutorialPopupOpened);
        }
        tutorial.TutorialPopupOpened = true;
        tutorial.StepVisuals += OnStepTutorial;
        exit.WinAnimationEnded += WinEnded;
    }

    protected override void OnStarted()
    {
        OnResized();
        OnStepTutorial();
        // A screen that was opened again after the win has missed its end.
        if (tutorial.DisplayStep > StepPictures.Length) WinEnded();
    }

    protected override void OnResized()
    {
        Bubble.Arrange(hud.Object.Width, hud.IsLow);
        BottomPoint.Anchor = new(1, 0);
        BottomPoint.Y = Bubble.Object.Y + Bubble.Object.Height + 8;
        Skip.Object.Position = new(-12, hud.TopLine);
    }

    protected override void OnDestroyed()
    {
        tutorial.StepVisuals -= OnStepTutorial;
        exit.WinAnimationEnded -= WinEnded;
    }

    static Button BuildSkip(SceneObject o)
    {
        o.Active = false;
        o.Anchor = new(1, 1);
        o.Pivot = new(1, 0.5f);
        o.Height = HudButton.RoundSize - 4;
        o.Add(new Panel(Felt.PanelColor, HudButton.RoundSize)).Shaded();
        o.Add(new Row { Padding = new(18, 0, 18, 0), Align = new(0.5f) });
        o.Add(new Fit { Width = FitTo.Preferred });
        var text = o.AddFeltText("common_skip", ProjectFontStyle.CalloutDefault);
        return o.Add(new Button { Target = o.Add(new MultiGraphicsButton { Graphics = [text] }) });
    }

    void StartTutorial()
    {
        if (tutorial.Step > 0) return;
        StartPopup.Hide();
        reports.OnAction(tutorial.Step, "continue");
        tutorial.StepTutorial();
        reports.OnStarted();
    }

    void OnStepTutorial()
    {
        var step = tutorial.DisplayStep;
        Skip.Object.Active = step > 0 && step <= StepPictures.Length;
        if (!Skip.Object.Active)
        {
            Bubble.Hide();
            return;
        }
        reports.OnShown(step);
        Bubble.Show($"tutor_spider_step_{step}", $"pictures/tutorial/{StepPictures[step - 1]}");
    }

    void WinEnded()
    {
        if (CompletePopup.Object.Active) return;
        CompletePopup.Show(instant: false);
        exit.FinishTutorial();
        reports.OnFinished();
    }

    void Leave(string action)
    {
        if (exit.IsLeft) return;
        reports.OnAction(tutorial.Step, action);
        exit.HandleTutorialCompleted();
    }
}
