/*
 * Builds a scrolling map out of stacked pieces: a bottom, the nodes of each stage with a bridge
 * between stages, and a top with the goal. Each piece has two halves, a path in the scrolling
 * content and a matching layer in the background for scenery. Pieces are added from the bottom up,
 * since each path starts where the previous one ended, and the shared lists in the map field grow
 * along the way. Only when all heights are known does Stack set the positions.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The parts of a map. Bridge i lies above stage i.</summary>
public sealed record BuiltMap(
    List<MapElementWithBackground> Elements,
    List<MapLevel> Levels,
    List<MapStageBridge> StageBridges,
    List<MapNodeBackgroundObject> Decorations);

/// <summary>Builds one map, stage by stage from the bottom up.</summary>
public sealed class LiveOpsMapBuilder(
    MapBuildSettings settings, MapVisualSettings look, MapBackgroundController background, bool isTablet, Action<int, SceneObject> onLevelClick)
{
    const float BottomHeight = 70, BridgeHeight = 240, TopHeight = 440;

    /// <summary>Where the path enters a stage, from -1 to 1 across its width.</summary>
    const float StageEntry = 0.42f;

    /// <summary>Where the path ends, from 0 to 1 up the top piece.</summary>
    const float GoalAt = 0.19f;

    /// <summary>The size of the goal's picture, and the share of it that lies below the end of the path.</summary>
    const float GoalSize = 180, GoalFoot = 0.13f;

    /// <summary>The height of the goal's upper edge on the map. The picture of a whole map shows its goal there too.</summary>
    public const float GoalTop = -(1 - GoalAt) * TopHeight + (1 - GoalFoot) * GoalSize;

    const string Meadow = "pictures/events/meadow", FarHills = "pictures/events/hills-far", NearHills = "pictures/events/hills-near";

    static readonly Vector2 MeadowSize = new(1600, 260);

    static readonly MapDecorationPlace[] BesideGoal =
    [
        new(PositionType.Left, 0.5f, 150, -170, -220, -260),
        new(PositionType.Right, 0.42f, 140, 170, 220, 250),
        new(PositionType.Left, 0.34f, 120, -300, -400, -440),
    ];

    readonly BuiltMap map = new([], [], [], []);
    readonly Dictionary<PositionType, int> decorationsUsed = [];

    /// <summary>The scrolling content, whose first child is the background.</summary>
    SceneObject Holder => background.Object.Parent!;

    bool HasObjects => settings.MapType == MapType.WithBackObjects;

    /// <summary>Returns the pictures that fill a map of this look.</summary>
    public static IEnumerable<Picture> SceneryOf(MapVisualSettings look)
    {
        // A map with a single back image needs just that picture, while the others use the shared
        // hills and meadow plus the look's own objects. Pictures that the look leaves null are
        // dropped, and one used twice is returned once.
        Picture?[] ground = look.MapType == MapType.WithBackImage
            ? [look.SingleBack]
            : [Meadow, FarHills, NearHills, look.BackgroundBottomObject, .. look.BackgroundObjectsLeft, .. look.BackgroundObjectsRight];
        return ground.OfType<Picture>().Append(CloudsController.FarPicture).Append(CloudsController.NearPicture).Distinct();
    }

    /// <summary>
    /// Call it once for each builder: the map and the decoration counters are fields that are not
    /// emptied here, so a second call would add to the first map.
    /// </summary>
    public BuiltMap Build()
    {
        var stages = settings.LevelsByStage;
        if (stages.Sum() <= 0) throw new ArgumentException("LevelsByStage<=0");
        background.Setup(settings.MapType, look.GradientTop, look.GradientBottom, look.SingleBack, look.BackColor);
        AddBottom();
        for (var stage = 0; stage < stages.Count; stage++)
        {
            foreach (var (template, levels) in MapNodeTemplates.Winding.Plan(stages[stage])) AddNode(template, levels);
            // The text names the stage that the bridge leads to, counted from 1. Three stages give
            // two bridges, "2/3" and "3/3", and the last stage is followed by the top instead.
            if (stage < stages.Count - 1) AddBridge($"{stage + 2}/{stages.Count}");
        }
        // The top must come after every other piece, because its meadows are sized by the sum of
        // all heights, and Stack must come last because it places them all.
        AddTop();
        Stack();
        return map;
    }

    void AddBottom()
    {
        var bottom = AddElement("Bottom", BottomHeight, [new(StageEntry, 1)]);
        if (!HasObjects) return;
        AddScenery(bottom.BackgroundObjectsTransform, FarHills, new(2200, BottomHeight)).Color = look.BottomObjectTop;
        AddScenery(bottom.BackgroundObjectsTransform, NearHills, new(2200, BottomHeight)).Color = look.BottomObjectBottom;
    }

    void AddNode(MapNodeTemplate template, int levels)
    {
        var node = AddElement("Node", template.Height, template.Bends);
        foreach (var slot in template.SlotsFor(levels))
        {
            // The index runs on through all stages, from 0. Medals are matched by the level
            // number, which is one higher.
            var index = map.Levels.Count;
            node.Object.AddChild($"Level {index + 1}", level =>
            {
                level.Anchor = node.Path.AnchorAt(slot);
                map.Levels.Add(MapLevel.Build(level, index, look.MainColor, MedalOf(index + 1), onLevelClick));
            });
        }
        if (HasObjects) Decorate(node, template.Decorations);
    }

    void AddBridge(string text)
    {
        // The path is led back to StageEntry, so the next stage starts at the same place wherever
        // the last node's path ended.
        var (path, behind) = AddPiece("Bridge", BridgeHeight, [new(StageEntry, 1)]);
        var bridge = path.Object.Add(new MapStageBridge
        {
            Path = path,
            BackgroundObjectsTransform = behind,
            Clouds = CloudsController.Build(path.Object.AddChild("Clouds"), look.CloudsTransparentColor, look.CloudsSolidColor),
            Locker = LockerController.Build(path.Object.AddChild("Padlock")),
        });
        bridge.Locker.Text.Text = text;
        bridge.Locker.Object.Y = -84;
        // The bridge belongs in both lists: Elements gives it its place in the stack and passes on
        // its path's exit, and StageBridges keeps it findable by stage.
        map.Elements.Add(bridge);
        map.StageBridges.Add(bridge);
    }

    void AddTop()
    {
        var top = AddElement("Top", TopHeight, [new(0, GoalAt)]);
        if (!HasObjects) return;
        // The meadows go in before the top's own decorations, which would otherwise be behind the
        // grass.
        AddMeadows(top.BackgroundObjectsTransform);
        Decorate(top, BesideGoal);
        if (look.BackgroundTopObject is not { } picture) return;
        var goal = top.Object.AddChild("Goal");
        // The path ends 0.19 * 440 = 83.6 above the foot of this piece. With 0.13 of the picture
        // below that point, its upper edge is 83.6 + 156.6 = 240.2 above the foot, or 199.8 below
        // the top of the map, which is what GoalTop states.
        goal.Anchor = new(0.5f, GoalAt);
        goal.Pivot = new(0.5f, GoalFoot);
        goal.Size = new(GoalSize);
        goal.AddPicture("Picture", picture);
    }

    MapElementWithBackground AddElement(string name, float height, Vector2[] bends)
    {
        var (path, behind) = AddPiece(name, height, bends);
        map.Elements.Add(path.Object.Add(new MapElementWithBackground { Path = path, BackgroundObjectsTransform = behind }));
        return map.Elements[^1];
    }

    /// <summary>Adds a piece behind all earlier ones, whose path goes on where the last one ended, and its part of the background.</summary>
    (MapPath Path, SceneObject Behind) AddPiece(string name, float height, Vector2[] bends)
    {
        var entry = map.Elements.Count == 0 ? StageEntry : map.Elements[^1].Path.Exit;
        var path = Add(Holder).Add(new MapPath([new(entry, 0), .. bends]) { Color = look.PathColor, TakesClicks = false });
        return (path, Add(background.Object));

        SceneObject Add(SceneObject layer)
        {
            var piece = layer.AddChild(name);
            // Index 0 in the holder is the background, so each new piece slips in right after it
            // and pushes the earlier ones along. Bottom, Node and Top end up in the order
            // background, Top, Node, Bottom.
            piece.Index = 1;
            // Hanging each piece by its top edge lets Stack use Y as the distance from the top of
            // the map.
            piece.Anchor = piece.Pivot = new(0.5f, 1);
            piece.Height = height;
            return piece;
        }
    }

    void Stack()
    {
        var y = 0f;
        // Elements are listed from the bottom up but placed from the top down. A top of 440 over a
        // node of 300 and the bottom of 70 get Y values of 0, -440 and -740, and the holder
        // becomes 810 high. Both halves of a piece get the same Y, which keeps scenery level with
        // its path.
        foreach (var element in Enumerable.Reverse(map.Elements))
        {
            element.Object.Y = element.BackgroundObjectsTransform.Y = y;
            y -= element.Object.Height;
        }
        Holder.Height = -y;
    }

    /// <summary>Tiles the whole map with grass. It hangs from the rearmost piece, so that no tuft lies over a decoration.</summary>
    void AddMeadows(SceneObject rearmost)
    {
        var height = map.Elements.Sum(element => element.Object.Height);
        // Rows start at the top and stop once they reach the bottom piece, where the hills stand.
        // For a height of 810 the limit is 740, so rows begin at 0, 260 and 520.
        for (var row = 0; row * MeadowSize.Y < height - BottomHeight; row++)
        {
            var meadow = AddScenery(rearmost, Meadow, MeadowSize).Object;
            meadow.Anchor = meadow.Pivot = new(0.5f, 1);
            meadow.Y = -row * MeadowSize.Y;

            // Every other row is mirrored, so that the pattern is less obvious.
            meadow.Scale = new(row % 2 == 0 ? 1 : -1, 1);
        }
    }

    static Image AddScenery(SceneObject layer, Picture picture, Vector2 size)
    {
        var scenery = layer.AddChild(picture.Name);
        scenery.Size = size;
        return scenery.Add(new Image(picture) { TakesClicks = false });
    }

    void Decorate(MapElementWithBackground element, MapDecorationPlace[] places)
    {
        var behind = element.BackgroundObjectsTransform;
        foreach (var place in places)
            if (NextDecoration(place.Positioning) is { } picture)
                map.Decorations.Add(MapNodeBackgroundObject.Build(behind.AddChild("Decoration"), place, picture, isPhone: !isTablet));
    }

    Picture? NextDecoration(PositionType side)
    {
        // Places are counted for each side over the whole map, so nodes carry on through the
        // pictures instead of starting again. With three pictures on the left, the fourth left
        // place gets the first one again. The bottom picture is used once, and later bottom places
        // stay empty.
        var used = decorationsUsed.GetValueOrDefault(side);
        decorationsUsed[side] = used + 1;
        if (side == PositionType.Bottom) return used == 0 ? look.BackgroundBottomObject : null;
        var pictures = side == PositionType.Left ? look.BackgroundObjectsLeft : look.BackgroundObjectsRight;
        return pictures.Count > 0 ? pictures[used % pictures.Count] : null;
    }

    /// <summary>
    /// Pairs the medal levels in order with bronze, silver and gold. For levels 5, 10 and 15, level
    /// 10 gets silver, and level 7 matches nothing and gets null. If two medals share a level, the
    /// lower one wins.
    /// </summary>
    Picture? MedalOf(int levelNumber) => settings.MedalsByIncreasing
        .Zip([look.MapMedalBronze, look.MapMedalSilver, look.MapMedalGold])
        .FirstOrDefault(medal => medal.First == levelNumber).Second;
}
