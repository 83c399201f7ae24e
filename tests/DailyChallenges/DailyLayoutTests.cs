/*
 * Runs daily challenge layout parts in a headless host of a chosen size and device type, then
 * reads what they did to the scene. Start puts a camera and the module's windows into the active
 * scene and hands back the sheet to which a test adds its part. Scene work goes through host.Do,
 * and a later Advance lets the layout take effect before positions or activity are read.
 */
using Corvane.Core;
using Corvane.DailyChallenges;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The module's parts that follow the form of the device.</summary>
public sealed class DailyLayoutTests
{
    /// <summary>
    /// The three heights name the case that was applied: a phone keeps 1 at 600x900 and at 900x600,
    /// while a tablet has 2 when tall and 3 when wide.
    /// </summary>
    [Theory]
    [InlineData(false, 1, 1)]
    [InlineData(true, 2, 3)]
    public void Layout_values_follow_a_tablet_as_it_turns_and_never_a_phone(bool isTablet, float tall, float wide)
    {
        using var host = Start(600, 900, isTablet, out var sheet);
        // The width of 9 is there to be overwritten: settings that name only a height put -1 into
        // MinWidth.
        var hint = host.Do(() => sheet.AddChild("Sized").Add(new SizeHint { MinWidth = 9 }));
        host.Do(() => hint.Object.AddPerDevice(hint, Height(1), Height(2), Height(3)));
        Assert.Equal((tall, -1), (hint.MinHeight, hint.MinWidth));
        host.Resize(900, 600);
        host.Advance();
        Assert.Equal(wide, hint.MinHeight);

        static LayoutElementSettings Height(float height) => new(MinHeight: height);
    }

    [Theory]
    [InlineData(false, 640, false)]
    [InlineData(false, 780, true)]
    [InlineData(true, 640, true)]
    public void An_ornament_is_left_out_only_on_a_short_phone(bool isTablet, int height, bool isShown)
    {
        using var host = Start(360, height, isTablet, out var sheet);
        var ornament = host.Do(() => sheet.AddChild("Ornament").Add(new DailyChallengeObjectStateController(sheet)));
        host.Advance();
        Assert.Equal(isShown, ornament.Object.Active);
    }

    [Fact]
    public void A_row_that_is_used_again_shows_only_the_elements_of_its_new_record()
    {
        using var host = Start(600, 900, isTablet: true, out var sheet);
        var spacing = new LayoutGroupSettings(10);
        var row = host.Do(() => sheet.AddChild("Row").Add(new DailyChallengeScrollRow(made => made.Add(new Named()), new(1, 40, 1), new(spacing, spacing, spacing))));
        host.Do(() => row.SetData(new Names(["a", "b", "c"])));
        host.Do(() => row.SetData(new Names(["d", "e"])));
        host.Advance();
        // The third element stays below the row as a child, so the count is 3, but the search no
        // longer returns it. The distance of 50 is the cell size of 40 plus the spacing of 10.
        Assert.Equal(["d", "e"], row.Object.GetAllBelow<Named>().Select(element => element.Object.Name));
        Assert.Equal((3, 50), (row.Object.Children.Count, host.Find("e").X - host.Find("d").X));
    }

    static HeadlessHost Start(int width, int height, bool isTablet, out SceneObject sheet)
    {
        var host = new HeadlessHost(width, height);
        sheet = host.Do(() =>
        {
            // The detector is static, so it is set before the windows are initialized and replaced
            // at each start.
            ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorChosen(isTablet);
            new SceneObject("Camera").Add(new Camera());
            var windows = host.Stage.Scenes.Active.Root.AddModuleWindows("Windows");
            windows.Initialize(new UiSceneSettings(), new DeviceTypeProvider(), null);
            return windows.Object;
        });
        host.Advance();
        return host;
    }

    sealed record Names(object[] Data) : DailyChallengeAbstractRowData(Data)
    {
        public override float GetCellSize() => 40;

        public override int GetTemplateId() => 2;
    }

    sealed class Named : DailyChallengeAbstractScrollRowElement
    {
        /// <summary>
        /// The record's value becomes the object's name, by which the test finds and lists
        /// elements.
        /// </summary>
        public override void SetData(object data) => Object.Name = (string)data;
    }
}
