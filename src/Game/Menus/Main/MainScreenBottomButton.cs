using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>A button for the lower edge that stays active after a click until <see cref="Deactivate"/> is called.</summary>
public sealed class MainScreenBottomButton : Component, IClickable
{
    public required Image Image { get; init; }

    public required Caption Text { get; init; }

    public required (Picture Picture, Color TextColor) ActiveLook { get; init; }

    public required (Picture Picture, Color TextColor) InactiveLook { get; init; }

    public void Deactivate() => Show(InactiveLook);

    void IClickable.Clicked(Pointer pointer) => Show(ActiveLook);

    void Show((Picture Picture, Color TextColor) look)
    {
        Image.Picture = look.Picture;
        Text.Color = look.TextColor;
    }
}
