/*
 * Drives scroll views, pagers and recycled cell lists with fingers, wheel and keys, and checks
 * where the content comes to rest. Screen y grows upwards, so content moves up, to a larger
 * Content.Y, as the list scrolls down. Position runs from 1 at the top to 0 at the bottom, and for
 * pages from 0 at the left to 1 at the right. Most figures follow from a view of 400: ten rows of
 * 100 leave 600 to scroll.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Tests;

public class ScrollTests
{
    /// <summary>A view of 400 by 400 in the middle of the window, with rows of 100.</summary>
    static ScrollView Rows(Sheet sheet, int count) => sheet.Host.Do(() =>
    {
        var scroll = new SceneObject("List", sheet.Root) { Size = new(400) }.Add(new ScrollView());
        scroll.Content.Add(new Column());
        for (var i = 0; i < count; i++)
        {
            scroll.Content.AddChild("Row" + i, row =>
            {
                row.Add(new SizeHint { PreferredHeight = 100, FlexibleWidth = 1 });
                row.Add(new Plate());
                row.Add(new Button());
            });
        }
        // Lays out the rows within this same call, so that the caller gets a list that has its
        // sizes.
        scroll.Object.Arrange();
        return scroll;
    });

    [Theory, InlineData(1 / 60.0), InlineData(1 / 144.0), InlineData(1 / 25.0)]
    public void A_thrown_list_glides_on_the_same_way_at_any_frame_rate(double frame)
    {
        using var sheet = new Sheet();
        var (host, scroll) = (sheet.Host, Rows(sheet, 100));
        // Lets the list settle at the tested frame rate before the finger comes down.
        Run(0.1);
        var seconds = 0.0;
        host.Press(new(400, 200));
        for (; seconds < 0.4; seconds += frame)
        {
            host.Move(new(400, 200 + 500 * (float)seconds));
            host.Sleep(TimeSpan.FromSeconds(frame));
        }
        // The loop has already added one more frame, so this steps back to the last place moved
        // to. Otherwise the release would add a jump and change the speed of the throw.
        host.Release(new(400, 200 + 500 * (float)(seconds - frame)));
        var released = scroll.Content.Y;
        Run(5);
        // 500 units a second fade to nothing over 500 / -ln(0.135) units.
        Assert.InRange(scroll.Content.Y - released, 235, 265);
        Assert.Equal(Vector2.Zero, scroll.Speed);

        void Run(double time)
        {
            for (; time > 0; time -= frame) host.Sleep(TimeSpan.FromSeconds(frame));
        }
    }

    [Fact]
    public void A_list_follows_the_finger_stretches_at_its_end_and_springs_back()
    {
        using var sheet = new Sheet();
        var (host, scroll) = (sheet.Host, Rows(sheet, 10));
        var clicks = 0;
        // Row0 covers 400 to 500 on the screen, so the press at 450 lands on its button. As the
        // press turns into a drag, it must not click.
        host.Do(() => scroll.Content.Children[0].Get<Button>()!.Clicked += () => clicks++);
        host.Advance();
        Assert.Equal((1, new(400, 1000)), (scroll.Position.Y, scroll.ContentSize));
        var top = scroll.Content.Y;
        host.Press(new(400, 450), finger: 0);
        host.Advance();
        // The list starts from where the finger has passed the threshold, and is held back by the formula for 100 of 400.
        host.Move(new(400, 430), finger: 0);
        host.Advance();
        host.Move(new(400, 330), finger: 0);
        host.Advance();
        // 100 past the threshold gives 1 - 1 / 1.1375 = 0.121 of 400, so the list moves about 48
        // units instead of 100.
        Assert.Equal(top - (1 - 1 / (100 * 0.55f / 400 + 1)) * 400, scroll.Content.Y, 0.01f);
        // A second finger doesn't tear the list away from the first.
        host.Drag(new(400, 200), new(400, 400), 0.1, finger: 1);
        Assert.Equal(top - (1 - 1 / (100 * 0.55f / 400 + 1)) * 400, scroll.Content.Y, 0.01f);
        host.Release(new(400, 330), finger: 0);
        host.Advance(1);
        Assert.Equal(top, scroll.Content.Y, 0.01f);
        Assert.Equal(0, clicks);
        host.Tap("List/Content/Row0");
        Assert.Equal(1, clicks);

        host.Wheel(new(400, 300), -2);
        host.Advance(1);
        Assert.Equal(top + 2 * scroll.WheelStep, scroll.Content.Y, 0.01f);
        // Far more notches than there are rows, so this must stop at the end of the list.
        host.Wheel(new(400, 300), -100);
        host.Advance(1);
        Assert.Equal(0, scroll.Position.Y, 0.001f);
        // Switched off, the list ignores the drag, but Position can still be set by code: half of
        // the 600 that can be scrolled is 300.
        host.Do(() => scroll.Enabled = false);
        host.Drag(new(400, 200), new(400, 400));
        Assert.Equal(0, scroll.Position.Y, 0.001f);
        host.Do(() => scroll.Position = new(0, 0.5f));
        Assert.Equal(top + 300, scroll.Content.Y, 0.01f);
    }

    [Fact]
    public void Keys_scroll_to_the_control_that_they_reach_and_on_where_there_is_none()
    {
        using var sheet = new Sheet();
        var (host, scroll) = (sheet.Host, Rows(sheet, 10));
        var clicked = "";
        foreach (var row in scroll.Content.Children) row.Get<Button>()!.Clicked += () => clicked = row.Name;
        host.Advance();
        // The first Tab reaches Row0 and the seventh Row6, so Down goes on to Row7. That row is
        // out of view at first, and the list scrolls to it.
        for (var i = 0; i < 7; i++) host.Type(Key.Tab);
        host.Type(Key.Down);
        host.Advance(1);
        host.Type(Key.Space);
        Assert.Equal("Row7", clicked);
        host.Type(Key.End);
        host.Advance(1);
        Assert.Equal(0, scroll.Position.Y, 0.001f);
        // With the whole group unusable, keys find no control to go to and scroll the list itself.
        host.Do(() => scroll.Content.Add(new Group { Usable = false }));
        host.Type(Key.Home);
        host.Advance(1);
        Assert.Equal(1, scroll.Position.Y, 0.001f);
        host.Hold(Key.Down);
        // The held key repeats once, so Down counts twice, one WheelStep each time. Dividing by
        // the 600 that can be scrolled turns this into a share of Position.
        host.Hold(Key.Down, again: true);
        host.Advance(1);
        Assert.Equal(2 * scroll.WheelStep / 600, 1 - scroll.Position.Y, 0.001f);
    }

    /// <summary>The second content is as high as its view, but for a rounding error.</summary>
    [Theory, InlineData(60), InlineData(123.4f)]
    public void What_fits_into_its_view_stays_in_place(float height)
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        var moves = 0;
        var scroll = host.Do(() =>
        {
            var view = new SceneObject("List", sheet.Root) { Size = new(400, 123.4f), Y = 50 };
            view.Add(new ScrollView()).Content.Add(new SizeHint { PreferredHeight = height });
            return view.Get<ScrollView>()!;
        });
        host.Advance();
        // Listens only after the first layout, so that just the moves by drag and wheel would
        // count.
        scroll.Scrolled += () => moves++;
        host.Drag(new(400, 350), new(400, 450));
        host.Drag(new(400, 350), new(400, 250));
        host.Wheel(new(400, 350), -1);
        Assert.Equal((0, 1), (moves, scroll.Position.Y));
    }

    [Fact]
    public void A_pager_turns_by_swipes_that_begin_on_a_list_inside()
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        var told = new List<string>();
        var (pager, list) = host.Do(() =>
        {
            // Three pages of 400 leave 800 to scroll, so page 1 rests at 0.5 and page 2 at 1.
            var pages = new SceneObject("Pages", sheet.Root) { Size = new(400) }.Add(new ScrollView { Horizontal = true, Vertical = false });
            var pager = pages.Object.Add(new Pager());
            pager.PageChanged += page => told.Add("page " + page);
            pager.DragBegan += (_, page) => told.Add("drag on " + page);
            pages.Content.Add(new Row());
            ScrollView? list = null;
            for (var i = 0; i < 3; i++)
            {
                var page = pages.Content.AddChild("Page" + i);
                page.Add(new SizeHint { PreferredWidth = 400, FlexibleHeight = 1 });
                // The variable keeps the list of the last page, which is why the test goes to page
                // 2 before it drags that list.
                list = page.AddChild("Inner").Fill().Add(new ScrollView());
                list.Content.Add(new SizeHint { PreferredHeight = 900 });
            }
            return (pager, list!);
        });
        var strip = pager.Get<ScrollView>()!;
        host.Advance();
        // Starts on the list inside but runs mostly sideways, so the pager takes it. The next drag
        // runs mostly up or down and leaves the pager alone, without even a "drag on".
        host.Drag(new(500, 300), new(420, 310), 0.1);
        host.Advance(0.5);
        Assert.Equal((1, 0.5f), (pager.Page, strip.Position.X));
        host.Drag(new(500, 300), new(490, 200), 0.1);
        host.Advance(0.5);
        Assert.Equal((1, 0.5f), (pager.Page, strip.Position.X));
        // A slow short drag comes back.
        host.Drag(new(500, 300), new(450, 300), 1);
        host.Advance(0.5);
        Assert.Equal(["drag on 0", "page 1", "drag on 1"], told);
        host.Do(() => pager.GoTo(2));
        Assert.Equal(1, strip.Position.X);
        host.Drag(new(400, 300), new(400, 400), 0.1);
        Assert.True(list.Position.Y < 1);
        // A swipe counts too when all its way comes with one slow frame.
        host.Press(new(400, 300));
        host.Sleep(TimeSpan.FromSeconds(0.1));
        // The moves and the release come between two frames of 0.1 seconds, so the pager has to
        // judge the swipe from the events and not from a position per frame.
        for (var x = 420; x <= 480; x += 20) host.Move(new(x, 300));
        host.Release(new(480, 300));
        host.Sleep(TimeSpan.FromSeconds(0.1));
        Assert.Equal(1, pager.Page);
    }

    /// <summary>Fingers report ten points as one notch, a fine wheel eighths of one. The first event of a gesture may be the only one that tells them apart.</summary>
    [Theory]
    [InlineData(false, -1, 2, 2 * 64, 2)]
    [InlineData(false, -0.125f, 16, 2 * 64, 1)]
    [InlineData(true, -0.1f, 20, 20, 1)]
    [InlineData(true, -1, 15, 150, 1)]
    [InlineData(true, -0.03f, 20, 6, 0)]
    public void A_wheel_scrolls_by_notches_and_a_touchpad_as_far_as_the_fingers(bool onTouchpad, float notches, int events, float way, int pages)
    {
        // Two whole notches scroll 2 * 64 = 128 units and turn two pages. Sixteen eighths scroll
        // as far but turn one page. On a touchpad, twenty events of 0.1 are two notches, or 20
        // points, and turn one page, while 0.6 of a notch is 6 points and turns none.
        using var sheet = new Sheet();
        var (host, list) = (sheet.Host, Rows(sheet, 10));
        var pager = host.Do(() =>
        {
            // Puts list and pager side by side, so that the wheel over one doesn't reach the
            // other.
            list.Object.X = -200;
            var strip = new SceneObject("Pages", sheet.Root) { Size = new(400), X = 200 };
            // Five pages give room for the four turns of the first case, which turns two pages
            // twice.
            strip.Add(new ScrollView { Horizontal = true, Vertical = false }).Content.Add(new SizeHint { PreferredWidth = 5 * 400, FlexibleHeight = 1 });
            return strip.Add(new Pager());
        });
        host.Advance();
        var top = list.Content.Y;
        Turn(list.Object);
        Assert.Equal(way, list.Content.Y - top, 0.1f);
        Turn(pager.Object);
        Turn(pager.Object);
        Assert.Equal(2 * pages, pager.Page);

        void Turn(SceneObject over)
        {
            for (var i = 0; i < events; i++) host.Wheel(host.PlaceOf(over), notches, onTouchpad && i == 0);
            // Lets the scrolling come to rest and the gesture end, so that the next turn counts as
            // a new one.
            host.Advance(1);
        }
    }

    /// <summary>The second swipe goes 40 back before it ends at its distance from where it began.</summary>
    [Theory]
    [InlineData(1, -80, -20, 3)]
    [InlineData(2, 80, 20, 0)]
    [InlineData(1, -80, 20, 1)]
    [InlineData(1, -80, 0, 2)]
    [InlineData(0, 80, 20, 0)]
    [InlineData(3, -80, -20, 3)]
    [InlineData(1, 80, 20, 3, true)]
    public void A_swipe_turns_its_own_way_while_a_page_still_comes_to_rest(int start, int first, int second, int end, bool isMirrored = false)
    {
        // What counts is the distance from the press to the release. From page 1, -80 leads to 2
        // and -20 on to 3, while +20 leads back to 1 and 0 stays at 2. The first and last page
        // hold, and mirrored pages turn the other way.
        using var sheet = new Sheet();
        var host = sheet.Host;
        var pager = host.Do(() =>
        {
            var pages = new SceneObject("Pages", sheet.Root) { Size = new(400), Scale = new(isMirrored ? -1 : 1, 1) };
            pages.Add(new ScrollView { Horizontal = true, Vertical = false }).Content.Add(new Row());
            for (var i = 0; i < 4; i++) pages.Get<ScrollView>()!.Content.AddChild("Page").Add(new SizeHint { PreferredWidth = 400, FlexibleHeight = 1 });
            return pages.Add(new Pager { TurnsAlways = true });
        });
        host.Advance();
        host.Do(() => pager.GoTo(start));
        host.Drag(new(400, 300), new(400 + first, 300), 0.1);
        // Too short to come to rest, so the second swipe catches the strip while it moves.
        host.Advance(0.05);
        host.Press(new(400, 300));
        host.Move(new(400 + second + 40, 300));
        host.Move(new(400 + second, 300));
        host.Release(new(400 + second, 300));
        host.Advance(0.5);
        // Four pages have three steps between them, so page 2 rests at 2 / 3.
        Assert.Equal((end, end / 3f), (pager.Page, pager.Get<ScrollView>()!.Position.X));
    }

    sealed class Numbers(int count) : ICellSource
    {
        public int Made { get; private set; }
        public int CellCount => count;
        /// <summary>
        /// A pair of cells takes 150, so an even cell begins at index / 2 * 150: cell 200 at
        /// 15,000.
        /// </summary>
        public float GetCellSize(int index) => index % 2 == 0 ? 100 : 50;

        public SceneObject GetCell(CellList list, int index)
        {
            // Even and odd cells are kept apart as two kinds. The function runs only when there is
            // no spare cell of that kind, so Made counts new cells, not cells shown.
            var cell = list.Take(index % 2, parent =>
            {
                Made++;
                return parent.AddChild("Cell", c => c.Add(new Plate()));
            });
            // A cell that is used again still has its old name, so this is set for new and old
            // ones alike.
            cell.Name = index.ToString();
            return cell;
        }
    }

    [Fact]
    public void A_long_list_uses_its_cells_again()
    {
        using var sheet = new Sheet();
        var host = sheet.Host;
        var source = new Numbers(10_000);
        var recycled = 0;
        var list = host.Do(() =>
        {
            var scroll = new SceneObject("List", sheet.Root) { Size = new(400) }.Add(new ScrollView());
            var list = scroll.Object.Add(new CellList { Source = source });
            list.Recycling += _ => recycled++;
            list.Reload();
            return list;
        });
        host.Advance();
        Assert.Equal("0 1 2 3 4", Shown());
        host.Do(() => list.ScrollPosition = 375);
        // The view spans 375 to 775. Cell 4 ends at 400 and cell 10 begins at 750, so both are
        // partly seen and count as shown.
        Assert.Equal("4 5 6 7 8 9 10", Shown());
        var done = false;
        host.Do(() => list.JumpTo(200, 0.2).Ease(Ease.Linear).OnCompleted(() => done = true));
        host.Until(() => done, 0.25);
        Assert.Equal(15_000, list.ScrollPosition, 0.01f);
        Assert.Equal(new Vector2(400, 100), list.CellAt(200)!.Size);
        Assert.Equal("200 201 202 203 204", Shown());
        // At most seven cells were seen at once, so about that many must do for the whole way past
        // 200 cells.
        Assert.InRange(source.Made, 6, 8);
        Assert.True(recycled > 6);
        host.Do(() => list.Reload(1));
        Assert.Equal("9994 9995 9996 9997 9998 9999", Shown());
        // 5,000 pairs of 150 make 750,000, less the 400 that the view itself shows.
        Assert.Equal(750_000 - 400, list.ScrollLength);
        host.Do(list.Clear);
        Assert.Empty(list.View.Content.Children);

        // Spare cells are left out by their Active flag. Sorting by number is needed because the
        // order of reused children says nothing about their index.
        string Shown() => string.Join(' ', list.View.Content.Children.Where(c => c.Active).Select(c => int.Parse(c.Name)).Order());
    }
}
