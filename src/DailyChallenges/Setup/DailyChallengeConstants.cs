/*
 * Holds values that the module's other classes read, so that a limit or timing is changed in one
 * place. Some work only together: the four hour and minute values of the reminders are combined in
 * AvoidNight, and Epsilon decides both whether a day is solved and whether new progress is worth
 * storing. The constants are compiled into the code that uses them, so another assembly keeps an
 * old value until it is rebuilt.
 */
using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>The fixed names, limits and timings of the module. Durations are in seconds.</summary>
public static class DailyChallengeConstants
{
    public const string PackageName = "com.vantrel.dailychallenge";

    /// <summary>Two progress values that differ by less count as equal.</summary>
    public const float Epsilon = 1e-6f;

    /// <summary>
    /// PackageName is part of this path, so changing it moves the place where the cups are looked
    /// for.
    /// </summary>
    public const string CupsImagePath = $"Vantrel/{PackageName}/DailyChallengeCups.qzr";
    public const string CupsImageName = "daily_challenge_cup_";
    public const int CachedSpritesCount = 12;

    public const string BannerPlay = "dc_banner_play";
    public const string BannerContinue = "dc_banner_continue";
    public const string BannerCompleted = "dc_banner_completed";
    public const string MonthForBannerAndWinScreen = "month_{0}_day";
    public const string MonthForCalendar = "month_{0}_year";
    public const string MonthForCupScreen = "month_{0}_year_in_sentence";
    public const string DayShort = "dc_short_";
    public const string WinDescription = "dc_complete_no_reward";
    public const string CupDescription = "dc_complete_reward";

    /// <summary>
    /// Serves both as the key of the text and as the base of each reminder's id, so a new value
    /// changes the ids as well.
    /// </summary>
    public const string NotificationTitle = "dc_notification_title";
    public const string NotificationBody = "dc_notification_body";
    /// <summary>
    /// The number of the month is appended without a separator, so a reminder due in July asks for
    /// "dcnot7".
    /// </summary>
    public const string NotificationLargeIconName = "dcnot";
    /// <summary>
    /// Counts days ahead as well as reminders, as there is one a day from tomorrow on.
    /// </summary>
    public const int NotificationsCount = 7;
    /// <summary>
    /// Inclusive: 10:00 is kept, while 9:59 is moved to the preferred time.
    /// </summary>
    public const int NotificationsMinHour = 10;
    /// <summary>
    /// Exclusive: 21:59 is kept, while 22:00 is moved back to the preferred time of the same day.
    /// </summary>
    public const int NotificationsMaxHour = 22;
    /// <summary>
    /// Must lie within the two hours above, because AvoidNight doesn't check the time that it has
    /// moved.
    /// </summary>
    public const int NotificationsPreferedHours = 18;
    public const int NotificationsPreferedMinutes = 58;

    /// <summary>The ring of an unsolved day never looks closed.</summary>
    public const float ProgressBarMaxProgressValue = 0.975f;
    /// <summary>
    /// Leaves a gap of 0.05, twice the 0.025 that ProgressBarMaxProgressValue leaves.
    /// </summary>
    public const float BannerProgressBarMaxProgressValue = 0.95f;

    /// <summary>Height by width of a phone that has room for more than the essentials.</summary>
    public const float ShortDaysAspectLimit = 1.8f;

    public const float CalendarFlaresForLockedMonths = 0.5f;
    public const float CalendarFlaresForUnlockedMonths = 1;
    public const double CalendarPagesMovingDuration = 0.2;
    public const double DayShowAnimationDelay = 0.005;
    public const double DayShowAnimationDuration = 0.8;
    public const double DaySelectedDayFadeDuration = 0.2;

    public const double StarFlyAnimationDuration = 0.6;
    public const double StarFlyMiddleAnimationDuration = 0.2;
    public const double StarFlyBackHideDuration = 0.4;

    public const double CupShowBackFadeDuration = 0.4;
    public const double CupShowCupMovingDuration = 0.6;
    public const double CupShowScreenElementsMovingDuration = 0.6;
    public const double CupShowScreenElementsMovingDelay = 0.4;
    public const double CupShowAnimationDuration = 0.4;
    public const double ParticlesDuration = 3.5;
    public const double ParticlesHideDuration = 1;

    public const float WinScreenTabletWidgetWidth = 375;
    public const float WinScreenWidgetsShowOffset = 24;
    public const double WinScreenStarProgressFilling = 1;
    public const double WinScreenHideDuration = 0.4;
    public const double WinScreenHidePauseDuration = 0.8;
    public const double WinScreenShowFadeDuration = 0.6;
    public const double WinScreenWidgetsShowDelay = 0.6;
    public const double WinScreenWidgetsShowDuration = 0.3;
    public const double WinScreenWidgetsShowPause = 0.2;

    /// <summary>
    /// White without opacity, not transparent black, so that a blend to opaque white changes only
    /// the alpha and doesn't pass through grey.
    /// </summary>
    public static Color WhiteClear => Color.White.Alpha(0);

    public static Ease CupShowAnimationEase => Ease.InOutCubic;

    public static Ease StarFlyAnimationEase => Ease.InSine;

    public static Ease StarFlyMiddleAnimationEase => Ease.OutCubic;
}
