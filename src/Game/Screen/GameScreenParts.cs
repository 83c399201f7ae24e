using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;

namespace Corvane.Game.Screen;

/// <summary>What a <see cref="GameScreen"/> of either orientation is made with.</summary>
/// <param name="View">What it shows.</param>
/// <param name="Advice">Its hints and messages.</param>
/// <param name="Navigation">Where its buttons lead.</param>
/// <param name="Tutorial">The tutorial's panel, in the tutorial deal.</param>
/// <param name="Provider">What opens it.</param>
/// <param name="Controller">The deal.</param>
/// <param name="Run">The endless run, which the deal may be a stage of.</param>
/// <param name="Audio">Plays its sounds.</param>
/// <param name="StatusBar">Takes the style that suits the felt.</param>
public sealed record GameScreenParts(
    GameScreenView View,
    MoveAdvice Advice,
    GameScreenNavigation Navigation,
    TutorialVc? Tutorial,
    GameScreenProvider Provider,
    CoreGameController Controller,
    HighScoreProvider Run,
    AudioManager Audio,
    StatusBarProvider StatusBar);
