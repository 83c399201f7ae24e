/*
 * Checks when sounds and music start, end, fall silent and give way to others, by counting playing
 * sounds and the reports of their ends. The constructor loads one short clip, slows it down to a
 * second and registers it under several names with different limits. The tests then let the host's
 * time pass and compare the moments: Play notes the end of a sound in ended, Playing counts by
 * name, and Sources finds the scene objects that do the playing.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class PlaybackTests : IDisposable
{
    // A clip of this game, so slow that it lasts a second.
    const float Second = 1;

    readonly HeadlessHost host = new();
    readonly AudioClipModel clip;
    readonly List<string> ended = [];

    public PlaybackTests()
    {
        var tap = host.Do(() => Clip.Load("sounds/ButtonClick"))!;
        // Pitch stretches the clip: one of 0.2 seconds at a pitch of 0.2 / 1 lasts 0.2 / 0.2 = 1
        // second, whatever its real length.
        clip = new(tap, MinPitch: (float)tap.Seconds / Second, MaxPitch: 0);
        // The number is how many may play at once, where 0 sets no limit. "silence" has no clip to
        // play, and the songs differ in volume so that a test can tell which one is on.
        host.Do(() => PlaybackController.AddSettings(new SoundEngineSettings(
            [new("one", 1, [clip]), new("many", 0, [clip]), new("silence", 0, [clip with { AudioClip = null }])],
            [new("songs", false, [clip, clip with { VolumeFactor = 0.5f }, clip with { VolumeFactor = 0.25f }]), new("others", true, [clip, clip])])));
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_sound_plays_no_more_often_at_once_than_it_may()
    {
        for (var i = 0; i < 10; i++) Play("one");
        Assert.Equal(1, Playing("one"));
        host.Advance(Second + 0.1);
        // Ten calls give one report, because the nine plays that were turned away don't report an
        // end.
        Assert.Equal((0, 1), (Playing("one"), ended.Count));
        Play("one");
        Assert.Equal(1, Playing("one"));
        for (var i = 0; i < 10; i++) Play("many");
        Assert.Equal(10, Playing("many"));
    }

    /// <summary>
    /// The end comes after the delay plus the clip's second. With no clip, or under an unknown
    /// name, only the delay counts. Muting doesn't shorten or swallow anything.
    /// </summary>
    [Theory]
    [InlineData("many", 0, Second)]
    [InlineData("many", 0.5, Second + 0.5)]
    [InlineData("silence", 0.3, 0.3)]
    [InlineData("unknown", 0.3, 0.3)]
    public void Every_play_reports_its_end_at_its_time_even_at_rest(string id, double delay, double ends)
    {
        host.Do(() => PlaybackController.AddSoundMuteReason("off"));
        host.Rest(1);
        host.Do(() => PlaybackController.PlaySound(id, delay, onPlaySoundFinished: () => ended.Add(id)));
        // The report has to fall between 0.02 seconds before the expected time and 0.04 after it.
        host.Rest(ends - 0.02);
        Assert.Empty(ended);
        host.Rest(0.06);
        Assert.Single(ended);
    }

    [Fact]
    public void A_stopped_sound_reports_nothing_although_its_source_plays_another_one()
    {
        Play("one");
        host.Advance(0.5);
        host.Do(() => PlaybackController.StopLastSound("one"));
        Play("many");
        // A single source shows that the second sound took over that of the stopped one, so a
        // leftover end of "one" could be mistaken for its own.
        Assert.Single(Sources());
        // Now at 1.2 seconds: "one" would have ended at 1.0, while "many" began at 0.5 and ends at
        // 1.5.
        host.Advance(0.7);
        Assert.Empty(ended);
        host.Advance(0.5);
        Assert.Equal(["many"], ended);
    }

    [Fact]
    public void A_sound_that_repeats_ends_only_when_it_is_stopped()
    {
        host.Do(() => PlaybackController.PlaySound("many", repeatTime: 0, onPlaySoundFinished: () => ended.Add("many")));
        // Five times the clip's length, with a repeat time of 0 between the rounds.
        host.Advance(5);
        Assert.Equal(1, Playing("many"));
        host.Do(PlaybackController.StopAllSounds);
        host.Advance();
        Assert.Equal((0, 0), (Playing("many"), ended.Count));
    }

    [Fact]
    public void Sounds_are_silent_while_anyone_has_a_reason()
    {
        var changes = new List<bool>();
        host.Do(() => PlaybackController.OnSoundMuteChanged += changes.Add);
        Play("many");
        // The tuple is worked out from left to right, so this is a sequence: two reasons are
        // given, and the sound comes back only when the second of them is gone too.
        Assert.Equal((false, true, true, true, false), (IsMuted(), Mute("a"), Mute("b"), Unmute("a"), Unmute("b")));
        Mute("a");
        Play("many");
        // A sound that starts during the silence has to be muted as well as the one that was
        // already playing.
        Assert.All(Sources(), source => Assert.True(source.Muted));
        // Only real changes are told: adding "b" or removing "a" while another reason holds adds
        // no entry.
        Assert.Equal([true, false, true], changes);

        bool IsMuted() => Sources()[0].Muted;
        bool Mute(string reason) => Do(() => PlaybackController.AddSoundMuteReason(reason));
        bool Unmute(string reason) => Do(() => PlaybackController.RemoveSoundMuteReason(reason));
        bool Do(Action action)
        {
            host.Do(action);
            return IsMuted();
        }
    }

    [Fact]
    public void Of_two_sounds_with_one_name_the_one_of_higher_priority_plays()
    {
        var lower = new SoundEngineSettings([new("one", 0, [clip])], [], 10);
        var higher = new SoundEngineSettings([new("one", 3, [clip])], [], 200);
        // The limits tell which settings won. Those of priority 10 would let all five plays
        // through, but the constructor's limit of 1 holds. Priority 200 brings the limit of 3, and
        // its removal brings back the 1.
        Assert.Equal((1, 3, 1), (Most(() => PlaybackController.AddSettings(lower)), Most(() => PlaybackController.AddSettings(higher)),
            Most(() => PlaybackController.RemoveSettings(higher))));

        int Most(Action change)
        {
            host.Do(change);
            for (var i = 0; i < 5; i++) Play("one");
            var most = Playing("one");
            // Sounds left over would count towards the limit in the next round.
            host.Do(PlaybackController.StopAllSounds);
            return most;
        }
    }

    [Fact]
    public void Music_plays_clip_after_clip_until_other_music_comes()
    {
        host.Do(() => PlaybackController.PlayPlaylist("songs"));
        var heard = new List<float>();
        for (var i = 0; i < 5; i++)
        {
            // Listens in the middle of a clip. A round takes 1.05 seconds, so the fifth sample
            // falls at 4.7, still inside the fifth clip.
            host.Advance(Second / 2);
            heard.Add(Assert.Single(Sources()).Volume);
            host.Advance(Second / 2 + 0.05);
        }
        Assert.Equal([1, 0.5f, 0.25f, 1, 0.5f], heard);
        // An unknown playlist must not stop the music that is on.
        host.Do(() => PlaybackController.PlayPlaylist("unknown"));
        Assert.Equal(1, Playing("songs"));
        host.Do(() => PlaybackController.PlayPlaylist("others"));
        Assert.Equal((0, 1), (Playing("songs"), Playing("others")));
        host.Do(PlaybackController.StopCurrentMusicPlaylist);
        // Time enough for a next clip to start, if stopping had only ended the present one.
        host.Advance(2);
        Assert.Equal(0, Playing("others"));
    }

    void Play(string id) => host.Do(() => PlaybackController.PlaySound(id, onPlaySoundFinished: () => ended.Add(id)));

    int Playing(string id) => host.Do(() => PlaybackController.GetPlayingSounds(id));

    List<SoundSource> Sources() => host.Do(() => host.Stage.Scenes.FindAll<SoundSource>());
}
