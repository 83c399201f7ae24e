/*
 * Tests the sound settings, the player's mute switch and the sounds that play during a game. The
 * tests run on headless hosts and ask PlaybackController which sound types are playing at that
 * moment. A sound can be caught only while it lasts, so each check follows closely on what causes
 * it.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class AudioTests
{
    [Fact]
    public void Every_sound_of_the_game_has_its_clips()
    {
        using var host = new HeadlessHost();
        var sounds = host.Do(() => ResourcesLoader.LoadAsset<SoundEngineSettings>("Configs/SoundsConfigSpider"))!.SoundsModels;
        // Comparing both sorted lists finds missing, unknown and doubled ids alike.
        Assert.Equal(Enum.GetNames<SoundType>().Order(), sounds.Select(sound => sound.Id).Order());
        Assert.All(sounds, sound => Assert.All(sound.AudioClipModels, model => Assert.NotNull(model.AudioClip)));
        // The check above passes for a sound with an empty clip list, so emptiness needs a check
        // of its own.
        Assert.All(sounds, sound => Assert.NotEmpty(sound.AudioClipModels));
        Assert.True(sounds.Single(sound => sound.Id == nameof(SoundType.Cards)).AudioClipModels.Length > 1);
        // Buttons act when their click has ended, so none may be left out.
        Assert.Equal(0, sounds.Single(sound => sound.Id == nameof(SoundType.ButtonClick)).MaxCountSameTime);
    }

    [Fact]
    public void The_player_can_turn_the_sounds_off_for_good()
    {
        var store = new MemoryStore();
        // Each Start builds a new host and AudioManager on the same store, so only the store
        // carries the choice over. Switched off in the second run, the sounds are still off in the
        // third. The end callback comes even when muted.
        Assert.Equal((false, true), Start(audio => Assert.True(audio.IsSoundsEnabled)));
        Assert.Equal((true, true), Start(audio => audio.IsSoundsEnabled = false));
        Assert.Equal((true, true), Start(audio => Assert.False(audio.IsSoundsEnabled)));
        Assert.Equal((false, true), Start(audio => audio.IsSoundsEnabled = true));

        (bool Muted, bool Ended) Start(Action<AudioManager> change)
        {
            using var host = new HeadlessHost();
            var audio = host.Do(() => new AudioManager(store));
            host.Advance();
            var ended = false;
            // The sound starts before the setting is changed, so the switch has to reach a source
            // that is already playing.
            host.Do(() => audio.PlaySound(SoundType.Cards, () => ended = true));
            host.Do(() => change(audio));
            var muted = host.Find<SoundSource>()!.Muted;
            host.Advance(1);
            return (muted, ended);
        }
    }

    [Fact]
    public void The_cards_are_heard()
    {
        using var host = new HeadlessHost(start: QuickStart.InRun);
        Hear(SoundType.SpiderStart);
        host.Until(() => host.Find<GameController>() is { CardsMover.IsMoving: false });
        var table = host.Find<GameController>()!;
        host.Do(() => table.CardsMover.ApplyMove(Columns(ColumnType.Waste)[0].GetMove(null)!));
        Hear(SoundType.SpiderDealFromWaste);
        // The undo is tried only once the dealt cards have come to rest.
        host.Until(() => !table.CardsMover.IsMoving);
        host.Do(() => Assert.True(table.Undo()));
        Hear(SoundType.Undo);

        void Hear(SoundType type) => host.Until(() => PlaybackController.GetPlayingSounds(type) > 0, seconds: 8);
        IReadOnlyList<ICardsColumn> Columns(ColumnType type) => host.Get<GamesManager>().Game!.ColumnProvider.GetColumns(type);
    }

    [Fact]
    public void Cards_put_away_in_a_row_sound_higher_and_higher()
    {
        using var host = new HeadlessHost();
        var (audio, played) = (host.Do(() => new AudioManager(new MemoryStore())), new List<SoundType>());
        var series = new KlondikeSerialSoundAdapter(audio);
        host.Advance(3);
        for (var i = 0; i < 17; i++)
        {
            host.Do(series.Play);
            // Single demands that exactly one type is playing, which is why all sounds are stopped
            // before the next round.
            played.Add(Enum.GetValues<SoundType>().Single(type => host.Do(() => PlaybackController.GetPlayingSounds(type)) > 0));
            host.Do(audio.StopAllSounds);
            host.Advance(0.5);
        }
        // The first sixteen plays climb one enum value at a time from Foundation1, and the
        // seventeenth falls back to Foundation12. The half second between plays doesn't restart
        // the series.
        Assert.Equal([.. Enumerable.Range(0, 16).Select(i => SoundType.Foundation1 + i), SoundType.Foundation12], played);
    }
}
