using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Ui;

namespace Corvane.Game.Table;

/// <summary>The services that a table needs and that outlive its deal.</summary>
public sealed record TableServices(
    CardAnimationSettings Settings, GameViewDataProvider Layouts, StyleProvider Styles, HandModeProvider Hand, ITableFeedback Feedback, InputLocker InputLocker,
    IScoringGroups Groups);
