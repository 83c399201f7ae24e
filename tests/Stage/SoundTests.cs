/*
 * Checks how long a sound counts as playing and what happens when its clip can't be read. The
 * tests run a HeadlessHost, whose Do carries out work on the stage and whose Advance lets time
 * pass without a real wait. Write puts a WAV file where Clip.Load finds it by a path without its
 * extension.
 */
using Corvane.Stages;
using Corvane.Workshop.Sounds;

namespace Corvane.Tests;

public class SoundTests
{
    /// <summary>
    /// Static fields are set in the order of the text, so this must stay above Half, whose Write
    /// needs the folder.
    /// </summary>
    static readonly string Folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "assets", "test")).FullName;

    /// <summary>Half a second of silence, as a WAV file beside the program.</summary>
    static readonly string Half = Write("half", 0.5);

    /// <summary>
    /// The end is the delay plus the clip's length divided by the pitch: 1.5 + 0.5 / 1 = 2. Without
    /// a clip only the delay counts.
    /// </summary>
    [Theory]
    [InlineData(true, 1, 0, 0.5)]
    [InlineData(true, 2, 0, 0.25)]
    [InlineData(true, 1, 1.5, 2)]
    [InlineData(false, 1, 0.3, 0.3)]
    public void A_sound_ends_at_its_time_though_nobody_hears_it(bool hasClip, float pitch, double delay, double ends)
    {
        using var host = new HeadlessHost();
        var source = host.Do(() => new SceneObject("Source").Add(new SoundSource { Clip = hasClip ? Clip.Load(Half) : null, Pitch = pitch, Muted = true }));
        host.Do(() => source.Play(delay));
        host.Advance(ends - 0.05);
        Assert.True(host.Do(() => source.IsPlaying));
        host.Advance(0.1);
        Assert.False(host.Do(() => source.IsPlaying));
    }

    [Fact]
    public void A_looping_sound_plays_until_it_is_stopped_or_switched_off()
    {
        using var host = new HeadlessHost();
        var source = host.Do(() => new SceneObject("Source").Add(new SoundSource { Clip = Clip.Load(Half), Loops = true }));
        // Switching the object off comes last, because nothing switches it on again.
        foreach (var stop in new Action[] { source.Stop, () => source.Object.Active = false })
        {
            host.Do(() => source.Play());
            host.Advance(10);
            Assert.True(host.Do(() => source.IsPlaying));
            host.Do(stop);
            Assert.False(host.Do(() => source.IsPlaying));
        }
    }

    [Theory]
    [InlineData("test/none")]
    [InlineData("test/broken")]
    public void A_sound_that_cannot_be_read_is_named_in_the_log(string path)
    {
        File.WriteAllText(PathOf("broken"), "RIFF?");
        using var host = new HeadlessHost();
        var lines = new List<LogEntry>();
        host.Stage.Log.Written += lines.Add;
        Assert.Null(host.Do(() => Clip.Load(path)));
        // Single also fails when the same error is logged twice.
        Assert.Contains(path, Assert.Single(lines).Text);
    }

    static string PathOf(string name) => Path.Combine(Folder, name + ".wav");

    static string Write(string name, double seconds)
    {
        new Tape(seconds).Write(PathOf(name));
        return "test/" + name;
    }
}
