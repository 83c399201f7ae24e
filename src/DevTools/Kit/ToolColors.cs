using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The game's light colours. The tools keep them under every theme.</summary>
public static class ToolColors
{
    public static readonly Color Ink = "#1B2230", Muted = "#6B7480", Line = "#E6E8E6", Edge = "#C9CFCC", Ground = "#F3F5F3";

    public static readonly Color Accent = "#14705A", Soft = "#E4EFEB", Error = "#D23A34";

    /// <summary>The ground of a white sheet that lies over something else.</summary>
    public static Panel FloatingSheet(float corner = 14) => new(Color.White, corner) { Shadow = new(24, 6, "#00000047") };
}
