using System.Text.Json;

namespace Corvane.LocalServer;

/// <summary>One event for every week that there will ever be. An event's id is its week's number, and all else follows from that.</summary>
public sealed class EventProgramme
{
    /// <summary>The files beside the program never change while it runs, so all games of a process share what is made of them.</summary>
    static readonly Lazy<EventProgramme> ShippedProgramme = new(() => new(Path.Combine(AppContext.BaseDirectory, "assets")));

    readonly Settings settings;
    readonly Lazy<int[][]> pools;

    /// <summary>Reads <c>Configs/EventProgramme.json</c> of an assets folder.</summary>
    public EventProgramme(string assets)
    {
        settings = Read<Settings>("EventProgramme");
        Looks = [.. settings.Looks.Select(look => new EventLook(assets, look.Folder, look.HasPostcards))];
        pools = new(() =>
        {
            var deals = Read<WinRates>("winrate_spider").Levels.Where(deal => deal.LevelId >= settings.FirstDeal && deal.LevelId <= settings.LastDeal);
            return [.. settings.Stages.Select(stage => deals.Where(stage.Holds).Select(deal => deal.LevelId).Order().ToArray())];
        });

        T Read<T>(string name) => JsonSerializer.Deserialize<T>(File.ReadAllBytes(Path.Combine(assets, "Configs", name + ".json")))
            ?? throw new InvalidDataException($"{name} is empty.");
    }

    public static EventProgramme Shipped => ShippedProgramme.Value;

    /// <summary>The version stamp of all events and packs. Clients fetch changed files only after it was raised.</summary>
    public string UpdatedAt => settings.UpdatedAt;

    /// <summary>The looks take turns. Their number and order must never change: old trophies find their pictures by them.</summary>
    public IReadOnlyList<EventLook> Looks { get; }

    /// <summary>For each stage, the number of levels up to its end, where its award is won.</summary>
    public IEnumerable<int> AwardLevels => Enumerable.Range(1, settings.Stages.Length).Select(stages => stages * settings.LevelsPerStage);

    /// <summary>Returns the number of a day's week; weeks begin on Monday.</summary>
    public static int WeekOf(DateTime day) => DateOnly.FromDateTime(day).DayNumber / 7;

    public static DateTime StartOf(int week) => DateOnly.FromDayNumber(week * 7).ToDateTime(TimeOnly.MinValue);

    public int LookIndexOf(int week) => week % Looks.Count;

    public EventLook LookOf(int week) => Looks[LookIndexOf(week)];

    /// <summary>Returns a week's deals from easy to hard. Each stage walks through its pool, so no deal comes again until that is used up.</summary>
    public IEnumerable<(int Stage, int Deal)> LevelsOf(int week) => pools.Value.SelectMany((pool, stage) =>
        Enumerable.Range(0, settings.LevelsPerStage).Select(level => (stage, pool[((long)week * settings.LevelsPerStage + level) % pool.Length])));

    sealed record Settings(string UpdatedAt, LookSettings[] Looks, int FirstDeal, int LastDeal, int LevelsPerStage, StageSettings[] Stages);

    sealed record LookSettings(string Folder, bool HasPostcards);

    /// <summary>A stage takes the deals that people win in so many of a hundred games.</summary>
    sealed record StageSettings(int MinCategory, int MaxCategory)
    {
        public bool Holds(WinRate deal) => deal.Category >= MinCategory && deal.Category <= MaxCategory;
    }

    sealed record WinRates(WinRate[] Levels);

    sealed record WinRate(int LevelId, int Category);
}
