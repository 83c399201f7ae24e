namespace Corvane.Ui;

/// <summary>A button of a message. What it does also closes the message.</summary>
public sealed record LumoPopupButtonData(string ButtonTextKey, Action? ButtonClick);
