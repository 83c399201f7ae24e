using System.Numerics;
using Corvane.Game.Adapters;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>
/// Arranges the main screen for the size of its window. In a tall one the cards stand above the title and the buttons,
/// in a wide one beside them. A low one leaves the cards out.
/// </summary>
public sealed class MainScreenLayout : Component
{
    const float LowestWithCards = 480, NarrowestButtons = 224, WidestButtons = 272, CornerButtonRoom = 72;
    const float WideFanHeight = 220, FanAspect = 1.582f;

    /// <summary>The height of all that stands above and below the cards in a tall window.</summary>
    const float TallRestHeight = 418;

    /// <summary>A larger window shows everything larger, up to this factor.</summary>
    const float MostZoom = 1.2f;

    /// <summary>The room that the content needs at its plain size, with two banners.</summary>
    static readonly Vector2 PlainSize = new(688, 580);

    public required SceneObject Body { get; init; }

    public required SceneObject BannerRow { get; init; }

    public required BannersScroll Banners { get; init; }

    /// <summary>Holds <see cref="Fan"/> and <see cref="Choices"/>.</summary>
    public required SceneObject Middle { get; init; }

    public required SceneObject Fan { get; init; }

    /// <summary>Holds <see cref="Title"/>, <see cref="Gap"/> and <see cref="Buttons"/>.</summary>
    public required SceneObject Choices { get; init; }

    public required SceneObject Title { get; init; }

    public required SizeHint Gap { get; init; }

    public required SceneObject Buttons { get; init; }

    public required SizeHint RoomBelow { get; init; }

    public static MainScreenLayout Build(SceneObject page)
    {
        var body = page.AddChild("Body").Fill();
        body.Add(new Column { Align = new(0.5f) });
        var bannerRow = body.AddChild("Banner row");
        bannerRow.Add(new Row { StretchesWidth = true });
        bannerRow.Add(new SizeHint { FlexibleWidth = 1, FlexibleHeight = 0 });
        var banners = bannerRow.AddChild("Banners");
        banners.Add(new SizeHint { MinHeight = BannerSlot.Size.Y, FlexibleWidth = 1 });
        AddSpacing(body, share: 2);

        var middle = AddRowOrColumn(body, "Middle");
        middle.Get<Row>()!.Padding = new(24, 0, 24, 0);
        middle.Get<Column>()!.Spacing = 8;
        var fan = middle.AddChild("Fan");
        fan.Add(new SizeHint());
        var picture = fan.AddChild("Picture").Fill();
        picture.Add(new Image("pictures/fan") { KeepAspect = true, TakesClicks = false });
        picture.Add(new LocalizedRectTransform());

        var choices = AddRowOrColumn(middle, "Choices");
        var title = choices.AddChild("Title");
        title.Add(new Column { Spacing = 4 });
        var gap = AddSpacing(choices, share: 2);
        var buttons = choices.AddChild("Buttons");
        buttons.Add(new Column { StretchesWidth = true, Spacing = 10 });
        buttons.Add(new SizeHint { MinWidth = NarrowestButtons, PreferredWidth = WidestButtons, FlexibleWidth = 0 });

        return page.Add(new MainScreenLayout
        {
            Body = body,
            BannerRow = bannerRow,
            Banners = BannersScroll.Build(banners),
            Middle = middle,
            Fan = fan,
            Choices = choices,
            Title = title,
            Gap = gap,
            Buttons = buttons,
            RoomBelow = AddSpacing(body, share: 1),
        });
    }

    protected override void OnResized()
    {
        var room = Object.Size;
        var isWide = room.X > room.Y;
        var isLow = isWide && room.Y < LowestWithCards;
        var zoom = Math.Clamp(Math.Min(room.X / PlainSize.X, room.Y / PlainSize.Y), 1, MostZoom);
        Body.Scale = new(zoom);
        Body.Growth = room * (1 / zoom - 1);

        // The banners stand below the corner buttons, or between them where height is scarce.
        BannerRow.Get<Row>()!.Padding = isLow ? new(Ui.Buttons.CornerReach, 0, Ui.Buttons.CornerReach, 12) : new(0, 0, 0, CornerButtonRoom / zoom);

        Fan.Active = !isLow;
        var fan = Fan.Get<SizeHint>()!;
        fan.PreferredHeight = isWide ? WideFanHeight : Math.Clamp((room.Y / zoom - TallRestHeight) * 0.6f, 0, WideFanHeight);
        fan.PreferredWidth = fan.PreferredHeight * FanAspect;

        SetDirection(Middle, isRow: isWide);
        SetDirection(Choices, isRow: isLow);
        Choices.Get<Column>()!.Align = Title.Get<Column>()!.Align = new(isWide ? 0 : 0.5f, 0.5f);

        // In a tall window the free height is shared 2:2:1, so that the buttons stand near the lower edge.
        Gap.FlexibleHeight = isWide ? 0 : 2;
        Gap.MinHeight = isWide ? 24 : 12;
        RoomBelow.FlexibleHeight = isWide ? 2.5f : 1;
    }

    static SizeHint AddSpacing(SceneObject parent, float share) =>
        parent.AddChild("Spacing").Add(new SizeHint { MinHeight = 12, FlexibleHeight = share });

    static SceneObject AddRowOrColumn(SceneObject parent, string name)
    {
        var made = parent.AddChild(name);
        made.Add(new Row { Align = new(0.5f), Spacing = 36, Enabled = false });
        made.Add(new Column { Align = new(0.5f) });
        return made;
    }

    static void SetDirection(SceneObject line, bool isRow)
    {
        line.Get<Row>()!.Enabled = isRow;
        line.Get<Column>()!.Enabled = !isRow;
    }
}
