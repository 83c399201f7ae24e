using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Workshop.Sheets;

/// <summary>A popup with pages, to be looked at and to be copied from.</summary>
public sealed class SamplePages : SlidedPopUpVc<PagesSettings>
{
    public override string ScreenId => "sample_pages";

    /// <summary>The steps that were reported, each with the one before.</summary>
    public List<(int Step, int From)> Steps { get; } = [];

    public static SamplePages Build(SceneObject window)
    {
        var sheet = window.AddDialog();
        return window.Add(new SamplePages { Pages = sheet.AddPages(240), ActiveButton = sheet.AddFilledButton() });
    }

    /// <summary>Some of the rules, a picture and a sentence each.</summary>
    public static PagesSettings Rules(params int[] numbers) => new(new([.. numbers.Select(number => new SlidedPages.TutorialPage(number, page =>
    {
        var picture = page.AddChild("Picture");
        picture.Add(new Image($"pictures/tutorial/{number}") { KeepAspect = true });
        picture.Add(new SizeHint { PreferredHeight = 150 });
        picture.Add(new LocalizedRectTransform());
        page.AddNote($"tutor_spider_step_{number}");
    }))]));

    protected override void RequestButtonSound() { }

    protected override void SendOnBoardingStep(int step, int from) => Steps.Add((step, from));
}
