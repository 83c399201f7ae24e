using Corvane.Game.Engine;

namespace Corvane.Game.Shell;

/// <summary>The keys of the texts that depend on the record, and of the messages over the table.</summary>
public static class CorvaneLocalKeys
{
    public const string HintDealCards = "hint_deal_cards";
    public const string HintMoveCardToEmptyColumn = "hint_move_to_empty_column";
    public const string HintMove = "hint_move_x_of_y";
    public const string HintAces = "hint_foundation_error";
    public const string HintCardDescending = "hint_tableau_order";
    public const string HintAlternatedSuits = "hint_red_and_black_suits";
    public const string HintKings = "hint_empty_columns";
    public const string HintFoundationAscending = "hint_foundation_piles_order";
    public const string HintJokerNotMovableToFoundations = "hint_joker_not_movable_to_foundations";
    public const string HintJokerNotMovableByStack = "hint_joker_not_movable_by_stack";
    public const string HintPutFreeCardOnJoker = "hint_put_free_card_on_joker";
    public const string HintCantUndoMovesBeforeJoker = "hint_cant_undo_moves_before_joker";
    public const string UndoDescription = "undo_description";
    public const string HintOnlyOnePassWastePile = "hint_only_one_pass_waste_pile";

    /// <summary>For the record of each period: its name on the game screen, the title of the results, and the cheer when it is beaten.</summary>
    public static IReadOnlyDictionary<HighScorePeriod, (string Target, string Title, string Beaten)> TargetHighscoreKeys { get; } =
        new Dictionary<HighScorePeriod, (string, string, string)>
        {
            [HighScorePeriod.Day] = GetKeys("today"),
            [HighScorePeriod.Week] = GetKeys("week"),
            [HighScorePeriod.Month] = GetKeys("month"),
            [HighScorePeriod.AllTime] = GetKeys("all_time"),
        };

    static (string, string, string) GetKeys(string period) =>
        ($"game_screen_best_score_{period}", $"win_screen_title_best_score_{period}", $"game_screen_animation_best_score_{period}");
}
