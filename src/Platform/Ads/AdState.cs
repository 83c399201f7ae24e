namespace Corvane.Platform;

// The names are those that the plug-ins send.
public enum AdState
{
    noads,
    showing,
    shown,
    cached,
    clicked,
    completed,
    closed,
    idle,
}
