using System.Numerics;
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class TableTests : IDisposable
{
    readonly HeadlessHost host = new(1316, 900, CorvaneApp.Start);

    public TableTests() => host.Until(() => Table is { AreCardsMoving: false } && Game.State == GameState.Start);

    GameController Table => host.Do(() => host.Stage.Scenes.Find<GameController>())!;

    CorvaneGame Game => host.Do(() => ProjectContext.GetInstance<GamesManager>()!.Game)!;

    public void Dispose() => host.Dispose();

    [Fact]
    public void Whatever_the_player_does_the_table_shows_the_deal()
    {
        var random = new Random(7);
        for (var step = 0; step < 3000; step++)
        {
            switch (random.Next(20))
            {
                case 0: host.Resize(random.Next(360, 1600), random.Next(400, 1200)); break;
                case 1 or 2 or 3: host.Do(() => Table.Undo()); break;
                case 4: host.Tap(host.PlaceOf(host.Find("Bar/Hint"))); break;
                case 5: host.Advance(random.NextSingle() * 2); break;
                case 6: host.Tap(Pixel(Stock)); break;
                case 7 or 8 or 9 or 10: host.Tap(Pixel(RandomCard(random))); break;
                default: host.Drag(Pixel(RandomCard(random)), Pixel(RandomCard(random)), random.NextSingle() * 0.3); break;
            }
            host.Advance(random.Next(3) == 0 ? 0 : random.NextSingle() * 0.4);
            if (random.Next(10) > 0)
                continue;
            host.Until(() => !Table.AreCardsMoving);
            // A card that was refused still shakes for a moment.
            host.Advance(0.4);
            host.Do(Check);
        }
    }

    [Fact]
    public void A_deal_that_can_finish_itself_does_and_is_celebrated_and_shown()
    {
        host.Do(() => ProjectContext.GetInstance<GamesManager>()!.StartNewRandom("test"));
        host.Until(() => Table is { AreCardsMoving: false } && Game is { GameMode: GameMode.Random, State: GameState.Start });
        var deal = Game;
        host.Do(() =>
        {
            // Every suit home but one, which lies in two runs.
            var columns = deal.ColumnProvider.GetColumns();
            var cards = columns.SelectMany(column => column.Cards).ToList();
            foreach (var column in columns)
                foreach (var card in column.Cards.ToList())
                    column.Remove(card);
            var runs = cards.GroupBy(card => card.Rank).OrderByDescending(rank => rank.Key).Select(rank => rank.ToList()).ToList();
            cards.ForEach(card => card.IsOpened = true);
            for (var run = 0; run < 7; run++)
                columns[run].AddRange([.. runs.Select(rank => rank[run]).Reverse()]);
            columns[8].AddRange([.. runs.Take(6).Select(rank => rank[7])]);
            columns[11].AddRange([.. runs.Skip(6).Select(rank => rank[7])]);
            Table.CardsMover.PutAll();
            Table.AutoSolve();
        });
        host.Until(() => deal.State == GameState.Finished);
        Assert.Equal(GameResult.Won, deal.Result);
        host.Until(() => Table.Screenshots.BeforeWinAnimationTexture != null);
        host.Until(() => !Table.WinAnimation.IsPlaying);
    }

    [Fact]
    public void Faces_backs_and_table_change_at_once_and_stay()
    {
        var card = host.Do(() => Table.GetCardView(Game.CardProvider.GetCardAt(0)!));
        var ground = host.Stage.Scenes.Active.Root.Find("Ground")!.Get<Image>()!;
        host.Do(() =>
        {
            var styles = ProjectContext.GetInstance<StyleProvider>()!;
            styles.CardStyle = CardStyle.CardFace7;
            styles.CardBackStyle = CardBackStyle.CardBack3;
            styles.BackgroundStyle = BackgroundStyle.Background5;
            styles.BackgroundStyle = BackgroundStyle.Background2;
        });
        host.Advance();
        Assert.EndsWith("CardFace7", card.Face.Picture!.Name);
        Assert.Equal("3", card.Back.Picture!.Name);
        Assert.Equal("2", ground.Picture!.Name);
        host.Do(() =>
        {
            var next = new StyleProvider(ProjectContext.GetInstance<IDataProvider>()!);
            Assert.Equal((CardStyle.CardFace7, CardBackStyle.CardBack3, BackgroundStyle.Background2), (next.CardStyle, next.CardBackStyle, next.BackgroundStyle));
        });
    }

    void Check()
    {
        var cards = Game.ColumnProvider.GetColumns().SelectMany(column => column.Cards).ToList();
        Assert.Equal(104, cards.Count);
        Assert.Equal(104, cards.Distinct().Count());
        Assert.False(ProjectContext.GetInstance<Ui.InputLocker>()!.IsLocked);
        foreach (var column in Game.ColumnProvider.GetColumns())
        {
            for (var i = 0; i < column.CardsCount; i++)
            {
                var view = Table.GetCardView(column.Cards[i]);
                Assert.Equal(Table.GetColumnView(column).GetCardPosition(i), view.Object.Position);
                Assert.Equal(column.Cards[i].IsOpened, view.Face.Enabled);
            }
        }
    }

    Vector2 Stock => Table.GetColumnView(Game.ColumnProvider.GetColumns(ColumnType.Waste)[0]).Object.Position;

    Vector2 RandomCard(Random random)
    {
        var tableaux = Game.ColumnProvider.GetColumns(ColumnType.Tableau);
        var column = tableaux[random.Next(tableaux.Count)];
        return Table.GetColumnView(column).GetCardPosition(Math.Max(0, column.CardsCount - 1 - random.Next(3)));
    }

    Vector2 Pixel(Vector2 place) => host.Do(() => Table.Camera.Camera.ToScreen(place));
}
