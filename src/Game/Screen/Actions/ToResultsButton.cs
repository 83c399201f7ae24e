using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>For a test group: the player ends a run without moves by this button, and the hint does not end it.</summary>
public sealed class ToResultsButton(BottomButtons bar, ToResultsAnimation animation, CorvaneGame game, IHintProvider hints, DealFlow flow) : Component
{
    protected override void OnCreated() => bar.ToResults.Button.Does(Object.Click(flow.ForceLost, "to_result"));

    protected override void OnStarted() => Deferred.WaitFor(() => game.GameWasStarted, ShowIfStuck, this);

    void ShowIfStuck()
    {
        if (hints.GetHint().HintType == HintType.NoMoves) animation.PlayInstant();
    }
}
