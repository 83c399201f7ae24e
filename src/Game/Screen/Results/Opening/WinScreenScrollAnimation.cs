using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Slides the blocks of a results screen into place, one after another. They are hidden from the moment that it is made.</summary>
public sealed class WinScreenScrollAnimation
{
    readonly ResultsLayout layout;
    readonly WinScreenScrollAnimationConfig config;
    readonly List<ResultsBlock> blocks;

    public WinScreenScrollAnimation(ResultsLayout layout, WinScreenScrollAnimationConfig config)
    {
        this.layout = layout;
        this.config = config;
        blocks = [.. new[] { layout.Details, layout.Widgets, layout.Buttons }.Where(block => block.Object.Active)];
        blocks.ForEach(block => block.Hide());
    }

    public void Play(Action onComplete)
    {
        var sequence = new Sequence().On(layout).OnCompleted(onComplete);
        for (var i = 0; i < blocks.Count; i++)
            sequence.Insert(i * (config.Duration + config.Delay), blocks[i].SlideIn(config.NodeOffset, config.Duration).Ease(config.Ease));
    }
}
