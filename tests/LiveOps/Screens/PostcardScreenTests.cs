/*
 * Plays the postcard event inside the whole game: sliding between cards, choosing tiles,
 * celebrating a finished card, and the level preview that the map has too. Twelve levels make
 * three cards of four, and SeenEvent drives them through Win, Open, Claim and Leave. The preview
 * tests ask a local server whose replies WithPreviews changes; it is set before the game starts,
 * and they wait for the event to be initialized before they open a screen. Slides and fades take
 * time, so checks come after an advance of about half a second or more.
 */
using System.Numerics;
using System.Text;
using Corvane.Core;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class PostcardScreenTests
{
    /// <summary>
    /// In Arabic the cards run the other way, so forward turns the swipe round: 80 units go from
    /// 640 to 560 in English and to 720 in Arabic. The wheel keeps its direction in both.
    /// </summary>
    [Theory]
    [InlineData("en", 1)]
    [InlineData("ar", -1)]
    public void Wheel_drag_and_buttons_reach_every_postcard_and_resizing_keeps_the_place(string language, int forward)
    {
        using var game = new SeenEvent(SeenEvent.Postcards);
        var host = game.Host;
        host.Do(() => host.Get<ILocalizationController>().SetLanguage(language));
        game.Win(5);
        var screen = game.Open<PostcardScreenVc>();
        Assert.Equal([StageState.Complete, StageState.Playing, StageState.Locked], screen.StageViews.Select(card => card.State));
        Shows(1, "Play");

        Swipe(80);
        Shows(2, "Back to active");
        // The last card is already in the middle, so neither a long nor a short swipe may move on
        // from it.
        Swipe(80);
        Swipe(20);
        Shows(2, "Back to active");
        host.Resize(600, 900);
        Shows(2, "Back to active");
        host.Resize(1280, 800);
        Shows(2, "Back to active");
        host.Tap("Buttons/Back to active");
        Shows(1, "Play");
        host.Wheel(new(100, 400), 1);
        Shows(0, "Next");
        host.Tap("Buttons/Next");
        Shows(1, "Play");

        void Swipe(int distance) => host.Drag(new(640, 400), new(640 - forward * distance, 400), 0.1);

        // Lets the slide finish, then checks that the card is centred, that no other card has its
        // full size, and that exactly one button is offered.
        void Shows(int card, string button)
        {
            host.Advance(0.6);
            Assert.Equal(host.PixelSize.X / 2, host.PlaceOf(screen.StageViews[card].Object).X, 1f);
            Assert.Equal([card], screen.StageViews.Index().Where(view => view.Item.Face.Scale.X > 0.99f).Select(view => view.Index));
            Assert.Equal([button], screen.Buttons.Position.Object.Children.Where(child => child.Active).Select(child => child.Name));
        }
    }

    [Fact]
    public void Any_covered_tile_can_be_chosen_and_played()
    {
        using var game = new SeenEvent(SeenEvent.Postcards);
        var host = game.Host;
        game.Win(1);
        var screen = game.Open<PostcardScreenVc>();
        var tiles = screen.StageViews[0].LevelViews;
        Assert.Equal([false, true, true, true], tiles.Select(tile => tile.Cover.IsActive));
        Assert.Contains("1 of 4", game.TextsIn(screen.StageViews[0]));
        // Both colours are read before the tap. Tile 2 is selected by default after one win, and
        // choosing tile 4 must swap the two.
        var selected = tiles[1].Cover.Color;
        var plain = tiles[3].Cover.Color;

        host.Tap("Level 4/Cover");
        Assert.Equal((plain, selected), (tiles[1].Cover.Color, tiles[3].Cover.Color));
        host.Tap(host.Do(() => LiveOpsDetectableComponent.GetComponent<Button>(LiveOpsDetectableComponent.PlayButton))!.Object);
        host.WaitForDeal();

        // Level 4 starts although 2 and 3 are not won: the levels of an open card can be played in
        // any order.
        Assert.Equal(game.Levels[3].LevelId, $"{host.Get<GamesManager>().Game!.LevelNumber}");
        Assert.Equal(["play"], game.Sent("liveops_popup_close", "action"));
    }

    [Fact]
    public void The_tiles_of_a_postcard_at_the_side_take_no_click_but_can_be_dragged_back()
    {
        using var game = new SeenEvent(SeenEvent.Postcards);
        var host = game.Host;
        var screen = game.Open<PostcardScreenVc>();
        host.Wheel(new(640, 400), -1);
        host.Advance(0.6);
        // The place is taken after the slide, when the first card is at the side with its tile
        // still within reach.
        var tile = host.PlaceOf(host.Find("Level 4/Cover"));

        host.Tap(tile);
        // The slide and the selected level are both unchanged: the second card is in front, with
        // its own first level chosen.
        Assert.Equal((1, 1), (screen.CurrentSlideIndex, screen.CurrentLevel!.LevelNum));

        host.Drag(tile, tile + new Vector2(80, 0));
        host.Advance(0.6);
        host.Tap("Level 4/Cover");
        Assert.Equal((0, 4), (screen.CurrentSlideIndex, screen.CurrentLevel!.LevelNum));
    }

    /// <summary>
    /// Level 4 completes the first card, so it is celebrated and the second one follows. Levels 2
    /// and 6 are in the middle of a card, where an added reward is shown and the card stays.
    /// </summary>
    [Theory]
    [InlineData(4, 0, true, 1)]
    [InlineData(2, 0, false, 0)]
    [InlineData(6, 1, false, 1)]
    public void A_finished_postcard_is_celebrated_once_and_a_reward_on_the_way_is_only_shown(int levels, int cardBefore, bool finishesCard, int cardAfter)
    {
        using var folder = new TempFolder();
        using (var before = new SeenEvent(SeenEvent.Postcards, folder.Path))
        {
            before.Win(levels - 1);
            if (!finishesCard) before.Event.Implementation.LevelsProgress.Rewards.Add(new("hint", levels, 3));
            before.Win(levels, isRewardSeen: false);
        }
        using var game = new SeenEvent(SeenEvent.Postcards, folder.Path);
        var host = game.Host;

        game.ClickBanner();
        // A short advance on purpose: particles and blocked input are checked at the start of the
        // celebration, before the test waits for the popup.
        host.Advance(0.2);
        var screen = host.Find<PostcardScreenVc>()!;
        Assert.Equal(cardBefore, screen.CurrentSlideIndex);
        Assert.Equal(finishesCard, screen.ParticleMaker.Particles.IsPlaying);
        Assert.False(screen.IsSubscribed);
        var pictures = host.WaitFor<EventRewardPopUpVc>().Items.GetAllBelow<Image>().Select(image => image.Picture!.Name);
        // A finished card brings its own picture and the medal; a reward on the way brings only
        // its icon.
        Assert.Equal(finishesCard ? ["1", "square-bronze"] : ["hint"], pictures);
        game.Claim();
        host.WaitFor<PostcardScreenVc>();

        Assert.Equal(cardAfter, screen.CurrentSlideIndex);
        // A second visit must open on the same card, with nothing left to celebrate.
        game.Leave();
        game.Open<PostcardScreenVc>();
        Assert.Equal(cardAfter, screen.CurrentSlideIndex);
    }

    [Fact]
    public void In_a_won_event_the_next_button_goes_round_and_there_is_no_countdown()
    {
        using var game = new SeenEvent(SeenEvent.Postcards);
        var screen = game.Open<PostcardScreenVc>();
        game.Win(12, isRewardSeen: false);
        // Both calls run in one step, the way a player comes back from the win screen. The screen
        // variable is still used afterwards, so the test relies on the same screen being opened
        // again.
        game.Host.Do(() =>
        {
            game.Module.HideAllLiveOpsUi();
            game.Module.OpenLiveOpsScreenFromWinScreen();
        });
        game.Claim();
        game.Host.WaitFor<PostcardScreenVc>();
        Assert.Equal(2, screen.CurrentSlideIndex);

        game.Host.Tap("Buttons/Next");

        // From the last card, index 2, the button goes on to index 0.
        Assert.Equal(0, screen.CurrentSlideIndex);
        Assert.False(screen.Header.Timer.TimerLayout.Active);
    }

    /// <summary>
    /// The postcard look also goes through the choosing of tiles; the map only checks the first
    /// level and starts it.
    /// </summary>
    [Theory]
    [InlineData(SeenEvent.Postcards)]
    [InlineData(SeenEvent.Map)]
    public void A_preview_follows_the_selected_level_and_starts_it(string look)
    {
        using var game = new SeenEvent(look, setUpServer: server => server.Spoil = WithPreviews);
        var host = game.Host;
        host.Await(() => game.Event.IsInitialized);

        var screen = game.Open<LiveOpsEventScreenBase>();
        var preview = host.Find<LiveOpsLevelPreviewController>()!;
        Previews(1);
        if (screen is PostcardScreenVc)
        {
            host.Tap("Level 4/Cover");
            Previews(4);
            // A tap on the selected tile closes the preview and another one opens it again. A tap
            // beside the tiles closes it too.
            host.Tap("Level 4/Cover");
            Assert.False(preview.IsShown);
            host.Tap("Level 4/Cover");
            Previews(4);
            host.Tap(new Vector2(100, 400));
            Assert.False(preview.IsShown);
            host.Tap("Level 2/Cover");
            host.Advance(0.7);
            Assert.False(preview.Button.Object.IsActive, "It has no picture of this level.");
            host.Tap("Level 4/Cover");
            Previews(4);
        }
        // Level and picture are kept before the tap, because the test still needs both when the
        // deal has started and the picture should be released.
        var level = preview.Level!;
        var picture = preview.PreviewImage.Picture!;
        host.Tap(preview.Button.Object);
        host.WaitForDeal();

        Assert.Equal(level.LevelId, $"{host.Get<GamesManager>().Game!.LevelNumber}");
        Assert.True(picture.IsGone);

        // Takes a level number counted from 1. The picture is named after the level's id, and the
        // arrow must share the tile's X and be above it.
        void Previews(int level)
        {
            host.Advance(0.7);
            Assert.Equal(1, preview.Fade.Alpha);
            Assert.Equal(game.Levels[level - 1].LevelId, preview.PreviewImage.Picture!.Name);
            var arrow = host.PlaceOf(preview.Arrow);
            var tile = host.PlaceOf(host.Find($"Level {level}"));
            Assert.Equal(tile.X, arrow.X, 1f);
            Assert.True(arrow.Y > tile.Y);
        }
    }

    [Theory]
    [InlineData(SeenEvent.Postcards, "en")]
    [InlineData(SeenEvent.Postcards, "ar")]
    [InlineData(SeenEvent.Map, "en")]
    public void The_preview_always_stands_between_the_title_and_its_level(string look, string language)
    {
        using var game = new SeenEvent(look, language: language, setUpServer: server => server.Spoil = WithPreviews);
        var host = game.Host;
        host.Await(() => game.Event.IsInitialized);
        // The tutorial is left to open first, so that the preview is also checked when it appears
        // after another window has closed.
        game.ClickBanner();
        host.WaitFor<LiveOpsEventTutorialPopUpVc>();
        host.Type(Key.Escape);
        var screen = host.WaitFor<LiveOpsEventScreenBase>();
        var preview = host.Find<LiveOpsLevelPreviewController>()!;
        Stands(level: 1);

        game.Leave();
        game.Win(4, isRewardSeen: false);
        game.Open<EventRewardPopUpVc>();
        game.Claim();
        host.WaitFor<LiveOpsEventScreenBase>();
        Stands(level: 5);
        if (screen is PostcardScreenVc)
        {
            // Goes back to the first card, where level 5 is not in view. Closing the tutorial
            // there must not bring the preview up; it returns with its own card.
            host.Wheel(new(640, 400), 1);
            host.Advance(0.5);
            host.Tap(screen.Header.InfoButton.Object);
            host.WaitFor<LiveOpsEventTutorialPopUpVc>();
            host.Type(Key.Escape);
            host.Advance(0.7);
            Assert.Equal(0, preview.Fade.Alpha);
            host.Wheel(new(640, 400), -1);
            host.Advance(0.5);
            Stands(level: 5);
        }
        foreach (var (width, height) in new[] { (600, 900), (844, 390), (1920, 1080) })
        {
            host.Resize(width, height);
            Stands(level: 5);
        }
        if (screen is LiveOpsMapScreenVc)
        {
            // In a low window the map is scrolled down until level 5 reaches behind the title. The
            // small change of width then has the preview placed anew, and it must keep to its
            // level, at most 20 above it, even though no room is left below the title.
            host.Resize(844, 390);
            for (var notch = 0; notch < 8; notch++)
            {
                host.Wheel(new(422, 300), -1);
                host.Advance(0.5);
            }
            host.Resize(850, 390);
            host.Advance(0.7);
            var (level, panel) = (Place(host.Find("Level 5")), Place(preview.Button.Object));
            Assert.True(level.Max.Y > Place(screen.Header.Bar).Min.Y, "The level is behind the title.");
            Assert.InRange(panel.Min.Y, level.Max.Y, level.Max.Y + 20);
        }

        // The panel's top lies between the level's top and the title's lower edge, and its bottom
        // between the level's middle and 20 above its top. The arrow points at the level's centre.
        void Stands(int level)
        {
            host.Advance(0.7);
            Assert.Equal((1, level), (preview.Fade.Alpha, preview.Level!.LevelNum));
            var (title, panel, arrow, shown) = (Place(screen.Header.Bar), Place(preview.Button.Object), Place(preview.Arrow), Place(host.Find($"Level {level}")));
            Assert.InRange(panel.Max.Y, shown.Max.Y, title.Min.Y + 1);
            Assert.InRange(panel.Min.Y, shown.Center.Y, shown.Max.Y + 20);
            Assert.Equal(shown.Center.X, arrow.Center.X, 1f);
        }

        // Measured in the screen's own space, so that the boxes can be compared with each other at
        // any window size.
        Box Place(SceneObject seen) => host.Do(() => seen.BoundsIn(screen.Object));
    }

    /// <summary>
    /// Called for the server's replies. The event's configuration gets the preview flag in front of
    /// each duration, so "duration":7 becomes "is_preview":true,"duration":7. A request for levels
    /// gets a package made here, and everything else passes unchanged, also an event reply without
    /// a body.
    /// </summary>
    static Reply? WithPreviews(Received request, Reply? reply)
    {
        if (request.Path.Contains("/v1/event") && reply?.Body is { } configuration)
            return new(Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(configuration).Replace("\"duration\":", "\"is_preview\":true,\"duration\":")));
        if (!request.Path.Contains("/levels/")) return reply;
        // Four levels in the first stage and two in the second, with an award at level 4, so
        // winning four brings the popup and leads to level 5.
        const string sequence = """
            {"Levels":[{"S":0,"D":1,"Id":"341"},{"S":0,"D":1,"Id":"342"},{"S":0,"D":1,"Id":"343"},{"S":0,"D":1,"Id":"344"},
                       {"S":1,"D":1,"Id":"345"},{"S":1,"D":1,"Id":"346"}],
             "Rewards":[{"type":"award","level":4,"value":0}]}
            """;
        // The bytes are those of the path's text, not of a picture file. Only levels 1, 4 and 5
        // get an entry, which is why level 2 shows no preview.
        var picture = "pictures/postcards/1.svg"u8.ToArray();
        return new(QZRPackageWriter.Pack([("LiveOpsSequence", Encoding.UTF8.GetBytes(sequence)), ("preview/341", picture), ("preview/344", picture), ("preview/345", picture)]));
    }
}
