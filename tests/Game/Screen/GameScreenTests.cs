using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Plays with the buttons and keys around the table.</summary>
public sealed class GameScreenTests : IDisposable
{
    readonly HeadlessHost host = new(1316, 900, QuickStart.InRun);

    public GameScreenTests() => host.WaitForDeal();

    CorvaneGame Game => host.Get<GamesManager>().Game!;

    GameScreenVc Screen => host.Find<GameScreenVc>()!;

    GameHud Hud => Screen.Hud;

    public void Dispose() => host.Dispose();

    [Fact]
    public void Hint_and_undo_answer_to_buttons_and_keys()
    {
        Assert.False(Hud.Undo.IsReady);
        host.Type(Key.Space);
        Assert.StartsWith("Move 1 of ", Hud.Message.Text.Text);
        Assert.Equal(1, Game.Stats.UsedHintsCount);

        Move();
        Assert.Equal(("1", true), (Hud.MovesMade.Value.Text, Hud.Undo.IsReady));
        host.Type(Key.Z);
        Assert.Single(Game.Moves);
        host.Type(Key.Z, Modifiers.Command);
        Assert.Empty(Game.Moves);
        Rest();
        Move();
        host.Tap("Bar/Undo");
        Assert.Empty(Game.Moves);
    }

    [Fact]
    public void A_click_that_comes_and_goes_within_a_frame_undoes_one_move()
    {
        Move();
        Move();
        Rest();
        var undo = host.PlaceOf(Hud.Undo.Object);
        host.Press(undo);
        host.Release(undo);
        Rest();
        Assert.Single(Game.Moves);
    }

    [Fact]
    public void Undoing_quickly_loses_no_click()
    {
        Move();
        Move();
        var undo = host.PlaceOf(Hud.Undo.Object);
        host.Tap(undo);
        Assert.Single(Game.Moves);
        host.Tap(undo);
        Assert.Empty(Game.Moves);
    }

    [Fact]
    public void A_refused_move_is_explained_for_a_while()
    {
        host.Do(() => host.Get<GamesManager>().ContinueGameFromSaveIfPossible(
            WholeGame.GetSave(GameMode.HighScore, "KS QS JS TS 9S 8S 7S", "6S 5S 4S", "3S 2S AS")));
        host.WaitForDeal();
        var table = host.Find<GameController>()!;
        var piles = Game.ColumnProvider.GetColumns(ColumnType.Tableau);
        host.Drag(Pixel(2), Pixel(2) + new Vector2(0, -60));
        host.Advance(0.5);
        Assert.Equal(0, Hud.Message.Group.Alpha);

        host.Drag(Pixel(2), Pixel(0));
        host.Advance(0.5);
        Assert.Equal(("A card goes on the next higher one", 1f), (Hud.Message.Text.Text, Hud.Message.Group.Alpha));
        host.Advance(3);
        Assert.Equal(0, Hud.Message.Group.Alpha);

        Vector2 Pixel(int pile) => host.Do(() => table.Camera.Camera.ToScreen(table.GetCardView(piles[pile].TopCard!).Object.WorldPosition));
    }

    [Fact]
    public void A_game_in_progress_is_not_lost_by_one_click()
    {
        Move();
        var game = Game;
        host.Tap("Bar/New");
        host.Advance(0.6);
        var time = game.Stats.TimeInSeconds;
        host.Advance(3);
        Assert.Equal(time, game.Stats.TimeInSeconds);
        host.Type(Key.Escape);
        host.Advance(0.6);
        host.Tap("Bar/New");
        host.Advance(0.6);
        Assert.Same(game, Game);

        host.Tap(host.Find<LumoPopupView>()!.Button1.Object);
        host.WaitForDeal();
        Assert.NotSame(game, Game);
        Assert.Equal(0, Game.Stats.MovesCount);
    }

    [Fact]
    public void Escape_pressed_while_a_question_appears_can_be_pressed_again()
    {
        Move();
        host.Tap("Bar/New");
        host.Type(Key.Escape);
        host.Advance(0.6);
        Assert.False(Screen.IsSubscribed);
        host.Type(Key.Escape);
        host.Until(() => Screen.IsSubscribed);
    }

    [Fact]
    public void Nothing_is_said_about_a_lost_deal_once_the_next_one_has_begun()
    {
        var game = Game;
        host.Do(() =>
        {
            host.Find<GameController>()!.CardsMover.ApplyMove(host.Get<IHintProvider>().GetHint().Hints[0].Move);
            host.Get<HintController>().InvokeNoMoreMovesStage();
            host.Get<GamesManager>().StartNewHighScoreGame("test");
        });
        host.Type(Key.Space);
        host.Type(Key.Escape);
        host.Until(() => !host.Find<GameController>()!.AreCardsMoving);
        host.Advance();
        Assert.Null(host.Find<NoMovesVc>());
        Assert.Null(host.Find<GameMenuVc>());
        host.WaitForDeal();
        Assert.NotSame(game, Game);
    }

    [Fact]
    public void The_menu_turns_the_table_round_and_changes_the_suits()
    {
        var stock = host.Find<GameController>()!.GetColumnView(Game.ColumnProvider.GetColumns(ColumnType.Waste)[0]);
        var right = stock.Object.X;
        host.Type(Key.Escape);
        host.Until(() => host.Find<GameMenuVc>() is { IsSubscribed: true });
        host.Tap(host.Find<GameMenuVc>()!.LeftHand.Object);
        Rest();
        Assert.True(stock.Object.X < right - 5);
        host.Tap(host.Find<GameMenuVc>()!.Suits.Items.Children[2]);
        host.WaitForDeal();
        Assert.Equal(SuitsMode.Suits4, Game.SuitsMode);
    }

    [Fact]
    public void A_deal_that_is_as_good_as_won_finishes_itself_and_the_next_stage_is_announced()
    {
        host.Do(() => host.Get<GamesManager>().ContinueGameFromSaveIfPossible(
            WholeGame.GetSave(GameMode.HighScore, "KS QS JS TS 9S 8S 7S", "6S 5S 4S", "3S 2S AS")));
        host.WaitForDeal();
        Move();
        host.Tap("Hud/game_screen_solve");
        host.Until(() => Screen.SkipWinAnimation.Object.IsActive);
        host.Advance(1);
        Assert.False(Hud.Bar.IsActive);
        host.Tap("Skip");
        host.Until(() => host.Find<GameScreenVc>()?.NextStage.Object.IsActive == true);
        Assert.Equal(("Stage 2", "Stage 2"), (Screen.NextStage.Text.Text, Hud.StageText.Text));
    }

    /// <summary>Everything keeps clear of everything else, whatever the shape of the window.</summary>
    [Theory]
    [InlineData(320, 480)]
    [InlineData(390, 844)]
    [InlineData(667, 375)]
    [InlineData(800, 800)]
    [InlineData(1280, 500)]
    [InlineData(1020, 599)]
    [InlineData(2560, 1440)]
    [InlineData(667, 375, "ar")]
    public void It_fits_every_window(int width, int height, string language = "en")
    {
        host.Do(() => LocalizationController.Instance!.SetLanguage(language));
        host.Covered = (24, 16);
        host.Resize(width, height);
        host.Advance(0.5);
        host.Do(() =>
        {
            var safe = new Box(new(0, 16), new(width, height - 24));
            SceneObject[] parts = [Hud.Score.Object, Hud.Time.Object, Hud.MovesMade.Object, Hud.StageText.Object, Hud.Bar];
            var boxes = parts.Where(part => part.IsActive).Select(PixelsOf).ToList();
            Assert.All(boxes, box => Assert.True(safe.Contains(box.Min) && safe.Contains(box.Max), $"{box} leaves {safe}."));
            var table = host.Find<GameController>()!;
            boxes.AddRange(Game.ColumnProvider.GetColumns(ColumnType.Tableau).Select(column => PixelsOf(table.GetCardView(column.TopCard!).Object)));
            for (var i = 0; i < boxes.Count; i++)
                for (var j = 0; j < i; j++)
                    Assert.False(Overlap(boxes[i], boxes[j]), $"{boxes[i]} covers {boxes[j]}.");
        });

        Box PixelsOf(SceneObject o) => Box.Around([host.Stage.Screen.FromLocal(o.Bounds.Min, o), host.Stage.Screen.FromLocal(o.Bounds.Max, o)]);
        static bool Overlap(Box a, Box b) => a.Min.X < b.Max.X - 1 && b.Min.X < a.Max.X - 1 && a.Min.Y < b.Max.Y - 1 && b.Min.Y < a.Max.Y - 1;
    }


    void Move()
    {
        host.Do(() => host.Find<GameController>()!.CardsMover.ApplyMove(host.Get<IHintProvider>().GetHint().Hints[0].Move));
        Rest();
    }

    void Rest()
    {
        host.Until(() => !host.Find<GameController>()!.AreCardsMoving);
        host.Advance(0.1);
    }
}
