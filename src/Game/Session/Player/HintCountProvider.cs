/*
 * Keeps the hints as a BoosterStock with its own stored count; refills request the reward
 * "game_hint".
 */
using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Session;

public sealed class HintCountProvider(IDataProvider dataProvider, ConfigWrapper config, IRewards rewards, InputLocker inputLocker)
    : BoosterStock("hint", "hints_count", ConfigKeys.HintsReward, dataProvider, config, rewards, inputLocker);
