using System.Globalization;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>A badge with the number of unread answers from the support desk. It asks for the number every second while it is seen.</summary>
public sealed class ZendeskUnreadMessagesMark(LumoZendesk support) : Component
{
    public required SceneObject Badge { get; init; }

    public required Caption CountText { get; init; }

    /// <summary>Whether it asks only once each time it comes into view.</summary>
    public bool DisableUpdate { get; init; }

    public static ZendeskUnreadMessagesMark Build(SceneObject row, LumoZendesk support)
    {
        const float size = 22;
        var mark = row.AddChild("Unread");
        mark.Add(new Row());
        var badge = mark.AddChild("Badge");
        badge.Add(new Panel(Color.White, size / 2) { TakesClicks = false }).Themed(CommonThemeColor.LumoRed);
        badge.Add(new SizeHint { MinWidth = size, MinHeight = size });
        badge.Add(new Row { Padding = new(6, 0, 6, 0), Align = new(0.5f) });
        var count = badge.AddText(null, ProjectFontStyle.FootnoteBold, CommonThemeColor.Label4);
        return mark.Add(new ZendeskUnreadMessagesMark(support) { Badge = badge, CountText = count });
    }

    protected override void OnEnabled() => Run(Poll());

    IEnumerator<Wait> Poll()
    {
        do
        {
            Badge.Active = support.MessagesCount > 0;
            CountText.Text = support.MessagesCount.ToString(CultureInfo.InvariantCulture);
            support.RequestUnreadMessagesCount();
            yield return Wait.RealSeconds(1);
        }
        while (!DisableUpdate);
    }
}
