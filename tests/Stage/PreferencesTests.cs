/*
 * Saves preferences with one host and reads them with a second one on the same temporary folder.
 * The first host is left undisposed, loses its folder, or has its file overwritten with damaged
 * text before the second starts.
 */
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class PreferencesTests : IDisposable
{
    readonly TempFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void They_outlive_the_program_even_when_it_is_killed()
    {
        // Has no using on purpose: disposing would save too, and here the second of frames below
        // must be enough.
        var killed = new HeadlessHost(userFolder: folder.Path);
        killed.Do(() =>
        {
            killed.Stage.Preferences.SetText("name", "Zoë \"♠\"\n");
            killed.Stage.Preferences.SetNumber("hints", -5);
            // Half a surrogate pair isn't valid Unicode, and must not keep the other values from
            // being saved.
            killed.Stage.Preferences.SetText("half a character", "\ud800");
            killed.Stage.Preferences.SetText("gone", "");
            killed.Stage.Preferences.Delete("gone");
        });
        killed.Advance(1);

        using var next = new HeadlessHost(userFolder: folder.Path);
        next.Do(() =>
        {
            var kept = next.Stage.Preferences;
            Assert.Equal("Zoë \"♠\"\n", kept.GetText("name"));
            Assert.Equal(-5, kept.GetNumber("hints"));
            // The value is text, so asking for a number gives the fallback.
            Assert.Equal(7, kept.GetNumber("name", 7));
            Assert.False(kept.Has("gone"));
        });
    }

    [Fact]
    public void They_outlive_their_folder()
    {
        using (var host = new HeadlessHost(userFolder: folder.Path))
        {
            // Deletes only an empty folder, so nothing may be saved before this.
            Directory.Delete(folder.Path);
            host.Do(() => host.Stage.Preferences.SetNumber("hints", 1));
        }

        using var next = new HeadlessHost(userFolder: folder.Path);
        Assert.Equal(1, next.Do(() => next.Stage.Preferences.GetNumber("hints")));
    }

    [Theory]
    [InlineData("{ \"hints\": ")]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("""{ "name": "\ud800" }""")]
    [InlineData("""{ "\ud800": 1 }""")]
    public void A_damaged_file_is_set_aside_and_the_last_whole_one_counts(string damaged)
    {
        using (var host = new HeadlessHost(userFolder: folder.Path))
        {
            // Two separate saves, one while running and one on disposal, leave an earlier whole
            // file holding 1 when the newest is damaged.
            host.Do(() => host.Stage.Preferences.SetNumber("hints", 1));
            host.Advance(1);
            host.Do(() => host.Stage.Preferences.SetNumber("hints", 2));
        }
        File.WriteAllText(folder.File("preferences.json"), damaged);

        using var next = new HeadlessHost(userFolder: folder.Path);
        Assert.Equal(1, next.Do(() => next.Stage.Preferences.GetNumber("hints")));
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(Directory.GetFiles(folder.Path, "*damaged*"))));
    }
}
