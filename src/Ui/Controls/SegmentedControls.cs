/*
 * Builds a row of equally wide segments with badges, and keeps the highlight and the separators in
 * step with the selection. Init comes first and leaves nothing selected; a click hands the
 * segment's index to the setup's handler. Selecting, hiding and showing all end in Arrange, which
 * works out the places anew from the segments that are active. The indexes callers use count
 * hidden segments too, while places on screen don't.
 */
using System.Globalization;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The setup of a segmented control: each segment's text and badge number, and the click handler.</summary>
public sealed record SegmentedControlsSetup((string Text, int Counter)[] Segments, Action<int>? OnClick);

/// <summary>A row of segments of which one is selected. A click only calls the handler, which calls <see cref="SelectControl"/>.</summary>
public sealed class SegmentedControls : Component
{
    const double ChangeSelectionDuration = 0.3;

    readonly List<SegmentedControlsItem> controls = [];
    /// <summary>
    /// One for each segment after the first. Separator i stands at the i-th boundary on screen,
    /// whichever segments meet there.
    /// </summary>
    readonly List<SceneObject> separators = [];
    /// <summary>
    /// Index into controls, hidden segments included; -1 while none is selected.
    /// </summary>
    int selectedIndex = -1;

    public required SceneObject Items { get; init; }
    public required SceneObject Separators { get; init; }

    /// <summary>The highlight that slides behind the selected segment.</summary>
    public required SceneObject Selection { get; init; }

    /// <summary>Shows new segments, of which none is chosen yet.</summary>
    public void Init(SegmentedControlsSetup settings)
    {
        foreach (var old in controls) old.Object.DestroyNow();
        foreach (var old in separators) old.DestroyNow();
        controls.Clear();
        separators.Clear();
        // Must come before Arrange, which would otherwise look up the old index in the new list.
        // It also lets SelectControl choose the same index again.
        selectedIndex = -1;
        foreach (var (text, counter) in settings.Segments)
        {
            // A new variable on each pass, so each click handler keeps the index of its own
            // segment.
            var index = controls.Count;
            if (index > 0) separators.Add(AddSeparator());
            controls.Add(SegmentedControlsItem.Build(Items, text, () => settings.OnClick?.Invoke(index)));
            SetControlsItemCount(index, counter);
        }
        Arrange(seconds: 0);
    }

    /// <summary>
    /// The index must belong to an existing segment; selecting the present one again does nothing.
    /// </summary>
    public void SelectControl(int index, bool animated)
    {
        if (index == selectedIndex) return;
        var seconds = animated ? ChangeSelectionDuration : 0;
        if (selectedIndex >= 0) controls[selectedIndex].SetSelection(false, seconds);
        controls[index].SetSelection(true, seconds);
        // With nothing selected before, the highlight has no place to slide from and appears at
        // once, while the text still fades.
        if (selectedIndex < 0) seconds = 0;
        selectedIndex = index;
        Arrange(seconds);
    }

    public void SetControlsPanelState(bool isOn) => Object.Active = isOn;

    /// <summary>Shows or hides one segment; the others share its room.</summary>
    public void SetControlsItemState(int index, bool isOn)
    {
        if (index < 0 || index >= controls.Count) return;
        // Hiding the selected segment leaves selectedIndex as it is, so the highlight goes and
        // comes back with it.
        controls[index].Object.Active = isOn;
        Arrange(seconds: 0);
    }

    /// <summary>Writes a number on the badge of a segment; 0 takes the badge away.</summary>
    public void SetControlsItemCount(int index, int count)
    {
        if (index >= 0 && index < controls.Count) controls[index].SetCounter(count);
    }

    /// <summary>Puts the selection behind the chosen segment, and a separator between each two others.</summary>
    void Arrange(double seconds)
    {
        var shown = controls.FindAll(c => c.Object.Active);
        // The place among the shown segments, or -1. Of four segments with index 1 hidden and
        // index 2 selected, chosen is 1 and share 1/3: the highlight spans 1/3 to 2/3, separators
        // 0 and 1 touch it and fade out, and separator 2 is inactive.
        var chosen = selectedIndex < 0 ? -1 : shown.IndexOf(controls[selectedIndex]);
        var share = 1f / Math.Max(1, shown.Count);
        Selection.Active = chosen >= 0;
        Glide(Selection, Moves.Number(Selection, seconds, static o => o.AnchorMin.X, (o, x) => (o.AnchorMin, o.AnchorMax) = (new(x, 0), new(x + share, 1)), chosen * share));
        for (var i = 0; i < separators.Count; i++)
        {
            separators[i].Active = i < shown.Count - 1;
            separators[i].Anchor = new((i + 1) * share, 0.5f);
            var fade = separators[i].Get<Group>()!;
            Glide(fade, fade.FadeTo(i == chosen || i == chosen - 1 ? 0 : 1, seconds));
        }

        void Glide(object moved, Motion motion)
        {
            motion.Ease(Ease.InOutQuart).RealTime();
            if (seconds == 0) Stage.Motions.Complete(moved);
        }
    }

    SceneObject AddSeparator()
    {
        var made = Separators.AddChild("Separator");
        made.Size = new(1, 18);
        made.Add(new Group());
        made.Add(new Panel { TakesClicks = false }).Themed(UiElementsThemeColorKey.segmented_controls_separator);
        return made;
    }
}

/// <summary>One segment with its badge.</summary>
public sealed class SegmentedControlsItem : Component
{
    public required Caption Text { get; init; }
    public required Caption CounterText { get; init; }

    internal static SegmentedControlsItem Build(SceneObject items, string text, Action clicked)
    {
        var item = items.AddChild(text);
        item.Add(new Panel(Color.Clear, corner: 22));
        // Equal flexible widths, whatever the text's length, match the equal shares by which
        // Arrange places the highlight.
        item.Add(new SizeHint { MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 });
        item.Add(new Row { Align = new(0.5f), Spacing = 6, Padding = new(8, 0, 8, 0) });
        var caption = item.AddChild("Text").Add(new Caption { Text = text, Wraps = false, LeastSize = 11, TakesClicks = false }).In(ProjectFontStyle.SubheadlineBold);
        var badge = item.AddChild("Counter");
        badge.Add(new Panel(Color.White, 10) { TakesClicks = false }).Themed(UiElementsThemeColorKey.segmented_controls_counter_bg);
        badge.Add(new SizeHint { MinWidth = 20, MinHeight = 20 });
        badge.Add(new Row { Padding = new(6, 0, 6, 0), Align = new(0.5f) });
        var counter = badge.AddText(null, ProjectFontStyle.Caption1Bold, UiElementsThemeColorKey.segmented_controls_counter_text);
        item.Add(new Button()).Clicked += clicked;
        var made = item.Add(new SegmentedControlsItem { Text = caption.Centred(), CounterText = counter });
        // SelectControl recolours only the segments that change, so each one must start in the
        // deselected colour.
        made.SetSelection(false, 0);
        return made;
    }

    internal void SetSelection(bool isSelected, double seconds)
    {
        ThemeKey key = isSelected ? CommonThemeColor.Label : UiElementsThemeColorKey.segmented_controls_deselect_text;
        ThemeManager.GetColorStatic(key, out var color);
        var fade = Text.ColorTo(color, seconds).RealTime();
        // Without a duration the colour is in place as soon as the method returns.
        if (seconds == 0) fade.Complete();
    }

    internal void SetCounter(int count)
    {
        var text = count.ToString(CultureInfo.InvariantCulture);
        CounterText.Text = LocalizationController.Instance?.FixArabic(text) ?? text;
        // The badge is the parent of the number's text, so hiding it takes the background away
        // too.
        CounterText.Object.Parent!.Active = count != 0;
    }
}
