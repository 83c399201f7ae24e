namespace Corvane.LiveOps;

/// <summary>One value for each condition: what an event asks for, or what the player has reached.</summary>
public sealed record LiveopsEventConditionsMeta
{
    public string? start_date { get; set; }
    public int days_since_install { get; set; }
    public int max_days_after_install { get; set; }
    public int sessions_since_install { get; set; }
    public int max_sessions_after_install { get; set; }
    public int levels_need { get; set; }
    public bool after_completing_tutorial { get; set; }

    public bool GetStartDate(out DateTime dateTime) => ServerTime.TryParseStartDate(start_date, out dateTime);
}
