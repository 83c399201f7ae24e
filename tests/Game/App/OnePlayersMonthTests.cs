using Corvane.Awards;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>A February of one player, from an empty folder to a full cabinet. Only the middle of each deal is skipped; all else is done with the mouse.</summary>
public sealed class OnePlayersMonthTests : IDisposable
{
    readonly InstalledGame game = new(MousePlayer.FirstEvening);

    HeadlessHost Host => game.Host;

    MousePlayer Player => new(game);

    public void Dispose() => game.Dispose();

    [Fact]
    public void All_that_a_month_brings_ends_up_in_the_cabinet()
    {
        game.Start();
        Player.PlayTutorial();
        var record = Player.PlayRun();
        for (var day = 1; day <= 28; day++)
        {
            Player.PlayDailyDeal(day);
            if (day <= 3) Player.PlayEventStage<LiveOpsMapScreenVc>(day);
            if (day is >= 8 and <= 10) Player.PlayEventStage<PostcardScreenVc>(day - 7);
            if (day == 14) AssertCabinet("14 of 28");
            ComeBackTomorrow(day);
            // The third and the fourth event pass by unplayed.
            if (day is 21 or 28) Player.ConfirmEventEnd("nothing");
        }

        AssertCabinet(progress: null);
        Assert.Contains(MousePlayer.TextsOf(Host.WaitFor<MainScreenViewController>()), text => text.Contains(record));
        Assert.Equal(1 + 28 + 2 * 12, game.Get<WinCountProvider>().Count);
        Assert.Empty(game.Complaints);
    }

    /// <summary>The night passes with the program closed, killed, minimised or left open, in turn.</summary>
    void ComeBackTomorrow(int day)
    {
        Host.Advance(1);
        var night = MousePlayer.FirstEvening.AddDays(day) - Host.Now;
        switch (day % 4)
        {
            case 1:
                game.Start(night);
                break;
            case 2:
                game.Kill(night);
                break;
            case 3:
                Host.Minimise();
                Host.Advance();
                Host.Sleep(night);
                Host.Restore();
                break;
            default:
                Host.Sleep(night);
                break;
        }
        Host.Advance(2);
    }

    /// <param name="progress">What stands under February's cup; null when it is won.</param>
    void AssertCabinet(string? progress)
    {
        Player.Click<MainScreenViewController>("cup");
        var cabinet = Host.WaitFor<AwardsScreenVc>();
        Host.Advance(0.5);
        var cup = Assert.Single(Host.Stage.Scenes.FindAll<AwardCell>(), cell => cell.Title.Text == "February");
        Assert.Equal((progress, progress != null), (cup.Bar.IsActive ? cup.Note.Text : null, cup.Picture.Icon.Grey));

        Host.Tap(cabinet.Selector.Items.Children[1]);
        Host.Advance(1);
        var trophies = Host.Find<AwardsTabEvents>()!.Object.GetAllBelow<AwardCell>();
        Assert.Equivalent(((int[])[1, 2, 3, 8, 9, 10]).Select(day => $"{day} Feb {MousePlayer.FirstEvening.Year}"), trophies.Select(trophy => trophy.Note.Text), strict: true);
        Assert.Equal(6, trophies.Select(trophy => trophy.Picture.Icon.Picture).OfType<Picture>().Distinct().Count());
        Host.Tap("Done");
        Host.Until(() => Host.Find<AwardsScreenVc>() == null);
    }
}
