using Corvane.Stages;

namespace Corvane.Tests;

public class SoundTests
{
    /// <summary>Half a second of silence, as a WAV file beside the program.</summary>
    static readonly string Half = Write("half", 22050);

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
        Assert.Contains(path, Assert.Single(lines).Text);
    }

    static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, "assets", "test", name + ".wav");

    static string Write(string name, int frames)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(PathOf(name))!);
        using var file = new BinaryWriter(File.Create(PathOf(name)));
        file.Write("RIFF"u8);
        file.Write(36 + frames * 2);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)1);
        file.Write(44100);
        file.Write(88200);
        file.Write((short)2);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(frames * 2);
        file.Write(new byte[frames * 2]);
        return "test/" + name;
    }
}
