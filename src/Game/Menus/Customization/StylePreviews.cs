using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>Shows styles as they look on the table, beside the others that the player has chosen.</summary>
public sealed class StylePreviews(string assetsFolder, StyleProvider styles)
{
    readonly CardSkins skins = new(assetsFolder, styles);
    readonly Dictionary<BackgroundStyle, Picture> tables = [];
    readonly List<Action> followers = [];

    /// <summary>A face: two cards on the player's table.</summary>
    public void AddFaces(SceneObject preview, CardStyle style)
    {
        AddPlayersTable(preview);
        var king = AddCard(preview, isLeft: true);
        var nine = AddCard(preview, isLeft: false);
        Follow(() => king.Picture = GetFace(style, CardSuit.Spades, CardRank.K));
        Follow(() => nine.Picture = GetFace(style, CardSuit.Hearts, CardRank.R9));
    }

    /// <summary>A back: the card alone.</summary>
    public static void AddBack(SceneObject preview, CardBackStyle style) => AddCard(preview, new(0, 0), Vector2.One).Picture = style.GetPath();

    /// <summary>A back in a wide cell: two cards on the player's table.</summary>
    public void AddBacks(SceneObject preview, CardBackStyle style)
    {
        AddPlayersTable(preview);
        AddCard(preview, isLeft: true).Picture = AddCard(preview, isLeft: false).Picture = style.GetPath();
    }

    /// <summary>A table with the player's cards on it.</summary>
    public void AddTable(SceneObject preview, BackgroundStyle style)
    {
        preview.AddChild("Table").Fill().Add(new Image(GetTable(style)) { TakesClicks = false });
        var back = AddCard(preview, isLeft: true);
        var face = AddCard(preview, isLeft: false);
        Follow(() => back.Picture = styles.CardBackStyle.GetPath());
        Follow(() => face.Picture = GetFace(styles.CardStyle, CardSuit.Spades, CardRank.A));
    }

    /// <summary>Shows the present styles in all previews, as they look in a window of the present shape.</summary>
    public void Update() => followers.ForEach(follow => follow());

    void AddPlayersTable(SceneObject preview)
    {
        var table = preview.AddChild("Table").Fill().Add(new Image { TakesClicks = false });
        Follow(() => table.Picture = GetTable(styles.BackgroundStyle));
    }

    Picture GetFace(CardStyle style, CardSuit suit, CardRank rank)
    {
        skins.IsCompact = Stage.Current.Screen.IsWide;
        return skins.GetFace(style, suit, rank);
    }

    Picture GetTable(BackgroundStyle style)
    {
        if (tables.TryGetValue(style, out var known)) return known;
        var drawing = File.ReadAllText(Path.Combine(assetsFolder, styles.Backgrounds.Get(style).Path + ".svg"));
        return tables[style] = Picture.FromSvg(BackgroundPicture.InSmall(drawing), $"{style} in small");
    }

    void Follow(Action follow)
    {
        followers.Add(follow);
        follow();
    }

    /// <summary>One of the two cards on a table of the ratio 3:2.</summary>
    static Image AddCard(SceneObject table, bool isLeft)
    {
        const float height = 0.74f, width = height * 5 / 7 / 1.5f, gap = 0.06f;
        var left = isLeft ? 0.5f - gap / 2 - width : 0.5f + gap / 2;
        return AddCard(table, new(left, (1 - height) / 2), new(left + width, (1 + height) / 2));
    }

    static Image AddCard(SceneObject parent, Vector2 lowerLeft, Vector2 upperRight)
    {
        var reach = (CardView.SurroundingSize / CardView.Size - Vector2.One) / 2;
        var card = parent.AddChild("Card");
        card.AnchorMin = lowerLeft;
        card.AnchorMax = upperRight;
        card.Growth = Vector2.Zero;
        var shadow = card.AddChild("Shadow");
        shadow.AnchorMin = -reach;
        shadow.AnchorMax = Vector2.One + reach;
        shadow.Growth = Vector2.Zero;
        shadow.Add(new Image("pictures/table/shadow") { TakesClicks = false });
        return card.AddChild("Picture").Fill().Add(new Image { TakesClicks = false });
    }
}
