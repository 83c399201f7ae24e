using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The view of a tournament screen, with its three buttons.</summary>
public abstract class TournamentsScreenView : AbstractWindowView
{
    public required TournamentPage Page { get; init; }

    /// <summary>Gives the buttons their work, until the screen loses its input.</summary>
    public void Subscribe(Action onBack, Action onInfo, Action<SceneObject> onPlay)
    {
        Page.Back.Does(Object.Click(onBack));
        Page.Help.Does(Object.Click(onInfo));
        Page.Play.Does(Object.Click(() => onPlay(Page.Play.Object)));
    }

    protected override void OnUnsubscribe()
    {
        Page.Back.ClearClicked();
        Page.Help.ClearClicked();
        Page.Play.ClearClicked();
    }
}
