/*
 * Checks how the level map is built, scrolled and unlocked, on a bare sheet without the rest of
 * the game. Piece planning and slot choice are plain calculations on templates; the other tests
 * call Create first, which fills the controller made in the constructor and advances the host so
 * that objects have their places. After that, changes to the map run inside Host.Do, and
 * Host.Advance or Host.Until lets animations go on. xUnit makes a new instance for each case, so
 * no map is shared between them.
 */
using Corvane.LiveOps;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class LevelMapTests : IDisposable
{
    /// <summary>
    /// Shared by all cases, so it must not be changed. The last part of each medal path is the name
    /// the medal test reads back, and BridgeVerticalOffset is left at its default.
    /// </summary>
    static readonly MapVisualSettings Look = new()
    {
        BackgroundObjectsLeft = ["pictures/map/oak"],
        MapMedalBronze = "pictures/medals/bronze",
        MapMedalSilver = "pictures/medals/silver",
        MapMedalGold = "pictures/medals/gold",
    };

    /// <summary>
    /// The heights expected below, such as 570, depend on the 600 of this sheet.
    /// </summary>
    readonly Sheet sheet = new(800, 600);
    readonly MapController map;

    public LevelMapTests() => map = Host.Do(() => MapController.Build(sheet.Root.AddChild("Map"), Look));

    HeadlessHost Host => sheet.Host;

    public void Dispose() => sheet.Dispose();

    /// <summary>
    /// The expected text gives each piece's letter and the number of levels in it. Seven levels
    /// with capacities 3, 2 and finishes of 3 or 2 give 3 + 2 + 2. A map that has levels ends in a
    /// finish holding at least one, so three levels become S2 F1 although the start could hold them
    /// all, and a single level leaves the start empty.
    /// </summary>
    [Theory]
    [InlineData(5, 2, new[] { 2, 3 }, "S3 F2")]
    [InlineData(7, 2, new[] { 3, 2 }, "S3 M2 F2")]
    [InlineData(10, 3, new[] { 3 }, "S3 M3 F3 F1")]
    [InlineData(3, 2, new[] { 2, 3 }, "S2 F1")]
    [InlineData(1, 2, new[] { 2, 3 }, "S0 F1")]
    [InlineData(0, 2, new[] { 2 }, "")]
    public void A_stage_is_put_together_of_start_middle_and_finish_pieces(int levels, int middle, int[] finishes, string expected)
    {
        var templates = new MapNodeTemplates(Holding(3), Holding(middle), [.. finishes.Select(Holding)]);

        var pieces = templates.Plan(levels).Select(piece => $"{NameOf(piece.Template)}{piece.Levels}");

        Assert.Equal(expected, string.Join(' ', pieces));

        // Whatever is neither start nor middle counts as a finish, so the letter alone doesn't
        // tell which finish was picked; the number beside it has to.
        string NameOf(MapNodeTemplate piece) => piece == templates.Start ? "S" : piece == templates.Middle ? "M" : "F";

        // The length of the array is the capacity. The slot heights stay zero because the plan is
        // compared by pieces and counts.
        static MapNodeTemplate Holding(int capacity) => new(100, [], new float[capacity]);
    }

    [Theory]
    [InlineData(3, "1 2 3")]
    [InlineData(2, "1 3")]
    [InlineData(1, "3")]
    public void A_piece_with_few_levels_empties_the_slots_it_names_or_else_its_first(int levels, string slots)
    {
        // The order holds an index, so 1 names the second slot. With two levels slot 2 goes; with
        // one level the list is used up and the first slot goes too, which leaves 3.
        var piece = new MapNodeTemplate(100, [], [1, 2, 3]) { RemoveHoldersOrder = [1] };
        Assert.Equal(slots, string.Join(' ', piece.SlotsFor(levels)));
    }

    /// <summary>
    /// Medals are given as level numbers counted from 1 and take bronze, silver and gold in turn.
    /// The second case has a stage without levels, which still gets its bridge, and the third has
    /// one stage and therefore no bridge.
    /// </summary>
    [Theory]
    [InlineData(new[] { 4, 4, 4 }, new[] { 4, 8, 12 }, "4 bronze, 8 silver, 12 gold")]
    [InlineData(new[] { 1, 0, 9 }, new[] { 10 }, "10 bronze")]
    [InlineData(new[] { 1 }, new int[0], "")]
    public void Levels_climb_in_order_and_carry_the_medals_there_are(int[] stages, int[] medals, string expected)
    {
        Create(stages, medals);

        var heights = map.Levels.Select(level => Host.PlaceOf(level.Object).Y).ToList();
        Assert.Equal(stages.Sum(), heights.Count);
        Assert.All(heights.Zip(heights.Skip(1)), pair => Assert.True(pair.Second - pair.First > 64));
        var withMedal = map.Levels.Index().Where(level => level.Item.Badge.IsActive);
        Assert.Equal(expected, string.Join(", ", withMedal.Select(level => $"{level.Index + 1} {level.Item.Badge.Image.Picture!.Name}")));
        // The first stage needs no bridge, so three stages give the labels 2/3 and 3/3.
        Assert.Equal(
            Enumerable.Range(2, stages.Length - 1).Select(stage => $"{stage}/{stages.Length}"),
            map.StageBridges.Select(bridge => bridge.Locker.Text.Text));
    }

    [Fact]
    public void The_path_leads_to_each_padlock()
    {
        Create([4, 5, 4]);

        Assert.All(map.StageBridges, bridge => Assert.Equal(bridge.Locker.Object.Anchor.X, bridge.Path.AnchorAt(0).X));
    }

    [Fact]
    public void A_height_on_the_map_is_scrolled_to_in_proportion()
    {
        Create([6, 6, 6]);
        // A height of 0 gives scroll position 1, a quarter of the first bridge's height gives
        // 0.75, and the bridge itself gives 0.
        foreach (var share in (float[])[0, 0.25f, 1])
        {
            Host.Do(() => map.SetPosition(share * map.GetBridgeY(0)));
            Assert.Equal(1 - share, map.ScrollRect.Position.Y, 0.001);
        }
    }

    /// <summary>
    /// The sum of levels counts: one empty stage among others is accepted in the medal test above.
    /// </summary>
    [Fact]
    public void A_map_without_levels_is_refused() => Assert.Equal("LevelsByStage<=0", Assert.Throws<ArgumentException>(() => Create([0, 0])).Message);

    /// <summary>
    /// Heights are those of the bridge's upper edge: 0 puts it on the bottom of the view, and 570
    /// puts it 30 below the top of the 600 high sheet. A null stands for the lower end of the map,
    /// where the scroll position is checked instead.
    /// </summary>
    [Theory]
    [InlineData(0, 0, GoToPart.Middle, 0, null)]
    [InlineData(4, 1, GoToPart.Middle, 0, 0f)]
    [InlineData(7, 1, GoToPart.Bottom, 1, 570f)]
    public void Scrolling_to_a_level_stops_at_the_bridges_of_its_stage(int level, int stage, GoToPart to, int bridge, float? bridgeOnScreen)
    {
        Create([4, 4, 4]);

        Host.Do(() => map.GoToLevel(level, stage, to, isAnimated: false));

        if (bridgeOnScreen is { } y) Assert.Equal(y, TopOf(bridge), 0.5f);
        else Assert.Equal(0, map.ScrollRect.Position.Y, 0.001f);
    }

    [Fact]
    public void A_map_as_tall_as_its_view_stays_in_place()
    {
        Create([4, 4]);
        // With view and content equally high the scroll range is zero, and a share of it would be
        // a division by zero. The finite check on the clouds catches a NaN that got through.
        Host.Do(() => map.Object.Height = map.ScrollRect.Content.Height);
        Host.Advance();

        Host.Do(() => map.StageBridges[0].SetState(isUnlocked: true, isAnimated: false));
        Host.Do(() => map.GoToLevel(5, 1, GoToPart.Middle, isAnimated: false));
        Host.Advance(0.5);

        Assert.Equal(0, map.ScrollRect.Content.Y, 0.01f);
        Assert.True(float.IsFinite(map.StageBridges[0].Clouds.CloudsLeft.X));
    }

    [Fact]
    public void An_unlock_opens_the_padlock_and_scrolls_past_the_parting_clouds_once()
    {
        Create([4, 4, 4]);
        Host.Do(() => map.GoToBridge(1, GoToPart.Top));
        var done = 0;

        // The call returns whether an animation started: a second one is turned down while the
        // first runs, and so is a later one for the bridge already opened.
        Assert.True(Host.Do(() => map.RunUnlockAnimation(0, () => done++)));
        Assert.False(Host.Do(() => map.RunUnlockAnimation(1, () => done++)));
        Host.Advance(0.4);
        Assert.Equal(570, TopOf(0), 0.5f);
        Assert.False(map.ScrollRect.Enabled);
        Host.Until(() => done == 1);
        Host.Advance(0.2);

        Assert.Equal(0, TopOf(0), 0.5f);
        Assert.Equal(0, map.StageBridges[0].Locker.Fade.Alpha);
        Assert.Equal(-163, map.StageBridges[0].Clouds.CloudsLeft.X, 1f);
        Assert.True(map.ScrollRect.Enabled);
        Assert.False(Host.Do(() => map.RunUnlockAnimation(0, () => done++)));

        // Scrolling to the upper end by hand must not part the clouds of a bridge that is still
        // locked. Their X stays positive, while the opened ones came to about -163.
        Host.Do(() => map.ScrollRect.Position = new(0, 1));
        Host.Advance(0.2);
        Assert.True(map.StageBridges[1].Clouds.CloudsLeft.X > 0, "The clouds of a locked bridge stay closed.");
    }

    [Fact]
    public void An_unlock_hides_what_lies_beyond_the_next_bridge_also_in_a_view_higher_than_the_stage()
    {
        Create([4, 4, 4]);
        Host.Do(() => map.Object.Height = 900);
        Host.Advance();
        var done = false;

        Host.Do(() => map.RunUnlockAnimation(0, () => done = true));
        Host.Until(() => done);

        // In the 600 high view the opened bridge ends on the bottom edge. Here the next bridge
        // sets the limit instead, its edge kept at the offset below the top.
        Assert.Equal(900 - Look.BridgeVerticalOffset, TopOf(1), 0.5f);
    }

    [Fact]
    public void The_clouds_of_an_opened_lock_part_also_where_nothing_needs_to_scroll()
    {
        Create([4, 4, 4]);
        Host.Do(() => map.Object.Height = map.ScrollRect.Content.Height - 100);
        Host.Advance();
        var clouds = map.StageBridges[0].Clouds;
        // Read before the unlock, because the same clouds object is moved afterwards.
        var (closed, done) = (clouds.CloudsLeft.X, false);

        Host.Do(() => map.ScrollRect.Position = new(0, 0));
        Host.Do(() => map.RunUnlockAnimation(0, () => done = true));
        Host.Until(() => done);

        Assert.Equal(0, map.ScrollRect.Position.Y, 0.01f);
        Assert.True(clouds.CloudsLeft.X < closed - 50);
    }

    /// <summary>
    /// The only medal is on level 4, index 3, so that level reports later, after the flight. Index
    /// 2 has none and must call back before SetState returns.
    /// </summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(2, true)]
    public void A_level_reports_that_it_is_done_when_its_medal_has_flown(int level, bool atOnce)
    {
        Create([4], [4]);
        var done = false;

        Host.Do(() => map.Levels[level].SetState(MapLevelStateType.Done, isAnimated: true, () => done = true));

        Assert.Equal(atOnce, done);
        Host.Until(() => done);
        Assert.False(map.Levels[level].Badge.IsActive);
    }

    void Create(int[] stages, int[]? medals = null)
    {
        // Without medals an empty list is passed. The advance afterwards is needed because the
        // tests read places.
        Host.Do(() => map.CreateMap(new(stages, medals ?? [], MapType.WithBackObjects), (_, _) => { }, tablet: true));
        Host.Advance();
    }

    /// <summary>The height of a bridge's upper edge above the bottom of the view.</summary>
    float TopOf(int bridge) => map.StageBridges[bridge].Object.BoundsIn(map.Object).Max.Y + map.Object.Height / 2;
}
