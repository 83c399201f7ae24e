using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The state of something that can be selected.</summary>
public enum IndicatorState
{
    None,
    TurnOn,
    TurnOff,
    Enabled,
    Disabled,
}

/// <summary>Shows whether something is selected.</summary>
public abstract class IndicatorViewBase : Component
{
    public abstract void SetState(IndicatorState state);
}

/// <summary>An indicator with one look for on and one for off; it ignores the other states.</summary>
public abstract class OnOffIndicator : IndicatorViewBase
{
    public override void SetState(IndicatorState state)
    {
        if (state is IndicatorState.TurnOn or IndicatorState.TurnOff) Show(state == IndicatorState.TurnOn);
    }

    protected abstract void Show(bool isOn);
}

/// <summary>Shows its object while selected.</summary>
public sealed class ObjectActiveIndicator : OnOffIndicator
{
    protected override void Show(bool isOn) => Object.Active = isOn;
}

/// <summary>Colours a graphic.</summary>
public sealed class ColorIndicatorView(Graphic graphic, Color onColor, Color offColor) : OnOffIndicator
{
    protected override void Show(bool isOn) => graphic.Color = isOn ? onColor : offColor;
}

/// <summary>Colours the graphic on its own object.</summary>
public sealed class PressedButtonIndicatorView(Color enabledColor, Color disabledColor) : OnOffIndicator
{
    protected override void Show(bool isOn) => Get<Graphic>()?.Color = isOn ? enabledColor : disabledColor;
}

/// <summary>Changes the font style of a text.</summary>
public sealed class TextFontIndicatorView(Caption text, ProjectFontStyle onFont, ProjectFontStyle offFont) : OnOffIndicator
{
    protected override void Show(bool isOn) => text.In(isOn ? onFont : offFont);
}

/// <summary>Changes the largest size of a text that shrinks to fit.</summary>
public sealed class TextMaxSizeIndicatorView(Caption text, float onSize, float offSize) : OnOffIndicator
{
    protected override void Show(bool isOn) => text.Size = isOn ? onSize : offSize;
}

/// <summary>Passes each state on to several indicators.</summary>
public sealed class IndicatorViewComposite(params IndicatorViewBase[] indicators) : IndicatorViewBase
{
    public override void SetState(IndicatorState state)
    {
        foreach (var indicator in indicators)
            indicator.SetState(state);
    }
}
