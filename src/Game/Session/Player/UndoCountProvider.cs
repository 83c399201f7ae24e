/*
 * Keeps the undos as a BoosterStock with its own stored count; refills request the reward
 * "game_undo".
 */
using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Session;

public sealed class UndoCountProvider(IDataProvider dataProvider, ConfigWrapper config, IRewards rewards, InputLocker inputLocker)
    : BoosterStock("undo", "undo_count", ConfigKeys.UndoReward, dataProvider, config, rewards, inputLocker);
