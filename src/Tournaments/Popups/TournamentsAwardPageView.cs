using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>Shows one medal among stars, and a spinner until its picture has come.</summary>
public sealed class TournamentsAwardPageView : Component
{
    /// <summary>The height of the medal with its title and text.</summary>
    public const float Height = 300;

    TournamentMedalSpriteManager? loadedFrom;
    int timesReleased;

    public required Image Award { get; init; }
    public required SceneObject Loader { get; init; }
    public required SceneObject Stars { get; init; }

    /// <summary>Fills a column.</summary>
    public static TournamentsAwardPageView Build(SceneObject column)
    {
        var room = column.AddChild("Medal");
        room.Add(new SizeHint { MinHeight = 180, PreferredHeight = 180 });
        var stars = room.AddChild("Stars").Fill();
        stars.Add(new Image { KeepAspect = true, TakesClicks = false });
        stars.Add(new ThemedSpriteCommon(TournamentsThemeSpritesKey.tn_popup_bg));
        var award = room.AddChild("Award").Fill().Add(new Image { KeepAspect = true, TakesClicks = false });
        award.Object.Add(new LocalizedRectTransform());
        var loader = room.AddChild("Loader");
        loader.AddSpinner(color: TournamentsThemeColorsKey.tn_loader_color);

        column.AddTitle("tournaments_award_title");
        column.AddNote("tournaments_award_text");
        return column.Add(new TournamentsAwardPageView { Award = award, Loader = loader, Stars = stars });
    }

    /// <summary>Asks for a medal's picture, and holds it for as long as the page is shown.</summary>
    public void Load(TournamentMedalSpriteManager medals, string medalId)
    {
        Release();
        loadedFrom = medals;
        EnableLoader(true);
        var releasedBefore = timesReleased;
        medals.ProvideMedalSprite(medalId, picture =>
        {
            if (timesReleased != releasedBefore)
            {
                medals.ReleaseMedalSprite(picture);
                return;
            }
            Award.Picture = picture;
            EnableLoader(false);
        });
    }

    /// <summary>Gives the picture back; one that is still on its way is given back when it comes.</summary>
    void Release()
    {
        timesReleased++;
        loadedFrom?.ReleaseMedalSprite(Award.Picture);
        Award.Picture = null;
    }

    protected override void OnDisabled() => Release();

    void EnableLoader(bool on)
    {
        Loader.Active = on;
        Stars.Active = !on;
        Award.Object.Active = !on;
    }
}
