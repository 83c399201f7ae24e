using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>Spaces the seven cells of a week over the width of the row on its object.</summary>
public sealed class DailyChallengeCalendarLayoutGroupSpacesController(Row row) : Component
{
    const float DayWidth = 34;
    const int DayCount = 7;

    static readonly DeviceSpecificValue<LayoutGroupSettings> Settings = new(Week(0), Week(4), Week(8));

    /// <summary>Adds a row whose children share its width evenly.</summary>
    internal static DailyChallengeCalendarLayoutGroupSpacesController Build(SceneObject week) =>
        week.Add(new DailyChallengeCalendarLayoutGroupSpacesController(week.Add(new Row())));

    /// <summary>Spaces a row of this width, and returns the spacing.</summary>
    public float UpdateValue(float width)
    {
        Settings.Value.Apply(row);
        if (!ScreenUtils.IsTablet) row.Spacing = Math.Max(0, (width - row.Padding.Size.X - DayWidth * DayCount) / DayCount - 1);
        return row.Spacing;
    }

    static LayoutGroupSettings Week(float spacing) => new(spacing, new(Left: 4, Right: 4), ChildForceExpandWidth: true, ChildForceExpandHeight: true);
}
