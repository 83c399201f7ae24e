/*
 * Checks how values are turned into texts or bytes, kept in preferences or files, and read back by
 * key. The store tests write through a provider and then look at the stored form or read the value
 * again, while those of DataFolder look at the file itself under locks, held files and a full
 * disk. Stores that use the preferences need a HeadlessHost, so their work runs inside Do.
 * HeldFile plays a file in use that lets go only once an access has failed.
 */
using System.Runtime.ExceptionServices;
using System.Text;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class StorageTests
{
    public enum Suit { Spades = 1, Hearts = 4 }

    public record Game(int Score, List<string>? Cards);

    [Theory]
    [InlineData("replace")]
    [InlineData("delete")]
    [InlineData("clear")]
    public void A_file_stays_as_it_is_until_its_reader_is_done(string change)
    {
        using var folder = new TempFolder();
        var path = folder.File("pack");
        File.WriteAllBytes(path, [1]);
        // The change runs on another thread because a lock lets its own thread in again, and the
        // test's thread holds it.
        var writer = new Thread(change switch
        {
            "replace" => () => DataFolder.Replace(path, [2]),
            "delete" => () => DataFolder.Delete(path),
            _ => new ThreadStart(new DataFolder(folder.Path).Clear),
        });

        // The spelling with /./ must lead to the same lock as the plain path; otherwise the writer
        // would not wait.
        lock (DataFolder.LockOf($"{folder.Path}/./pack"))
        {
            writer.Start();
            // Stopped is accepted too: a writer that didn't wait has then finished, and the next
            // check finds its change.
            SpinWait.SpinUntil(() => writer.ThreadState is ThreadState.WaitSleepJoin or ThreadState.Stopped, RealTime.Patience);
            Assert.Equal([1], File.ReadAllBytes(path));
        }

        writer.Join();
        Assert.Equal(change == "replace" ? [2] : null, File.Exists(path) ? File.ReadAllBytes(path) : null);
    }

    [Fact]
    public void A_file_that_another_program_holds_for_a_moment_is_still_read_and_replaced()
    {
        using var folder = new TempFolder();
        var (preferences, pack) = (folder.File("preferences.json"), folder.File("pack"));
        using var host = new HeadlessHost(userFolder: folder.Path);
        host.Do(() =>
        {
            // The first read fails on the folder, HeldFile puts the file in its place, and a
            // further try must then find 1.
            using (new HeldFile(preferences, """{ "hints": 1 }""")) Assert.Equal(1, host.Stage.Preferences.GetNumber("hints"));
            host.Stage.Preferences.SetNumber("hints", 2);
            // The path must be free, as HeldFile makes a folder there.
            File.Delete(preferences);
            // Nobody lets go of the one before, and saving needs only the file itself.
            Directory.CreateDirectory(preferences + ".old");
            using (new HeldFile(preferences, "")) host.Stage.Preferences.Save();
            using (new HeldFile(pack, "")) DataFolder.Replace(pack, [3]);
        });
        Assert.Contains("\"hints\": 2", File.ReadAllText(preferences));
        Assert.Equal([3], File.ReadAllBytes(pack));
    }

    [Fact]
    public void A_file_that_the_disk_has_no_room_for_leaves_nothing_behind()
    {
        using var folder = new TempFolder();
        var path = folder.File("pack");
        File.WriteAllBytes(path, [1]);
        // Linux has a device that is always full; elsewhere a folder stands in the way.
        if (OperatingSystem.IsLinux()) File.CreateSymbolicLink(path + ".new", "/dev/full");
        else Directory.CreateDirectory(path + ".new");
        Assert.ThrowsAny<SystemException>(() => DataFolder.Replace(path, [2]));
        // GetFiles leaves out folders, so on Linux this asks that the link is gone too.
        Assert.Equal([path], Directory.GetFiles(folder.Path));
        Assert.Equal([1], File.ReadAllBytes(path));
    }

    [Theory]
    [InlineData("de-DE")]
    [InlineData("ar-SA")]
    [InlineData("th-TH")]
    public void Stored_texts_are_the_same_in_every_language(string language)
    {
        using var machine = new MachineIn(language);
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var store = new PrefsDataProvider(new LibraryJsonProvider());
            Check(true, "True");
            Check(-5, "-5");
            Check(long.MinValue, "-9223372036854775808");
            // Text is kept bare, without JSON quotes, and an enum as its number; null becomes the
            // word null.
            Check("a text", "a text");
            Check(Suit.Hearts, "4");
            Check<Game?>(null, "null");
            store.SetValue("game", new Game(3, ["a"]));
            Assert.Equal("""{"Score":3,"Cards":["a"]}""", host.Stage.Preferences.GetText("game"));

            void Check<T>(T value, string text)
            {
                store.SetValue("key", value);
                Assert.Equal(text, host.Stage.Preferences.GetText("key"));
                Assert.Equal(value, store.GetValue<T>("key", default!));
            }
        });
    }

    [Fact]
    public void A_binary_file_can_be_read_as_its_bytes_and_a_compressed_one_in_memory()
    {
        using var files = new TempFolder();
        new BinaryFileDataProvider(files.Path, compress: true).SetValue("score", 7);

        // This reader isn't told of the compression: asked for byte[], it gives the file as it is.
        // The static methods then unpack those bytes and make the very same ones in memory.
        var bytes = new BinaryFileDataProvider(files.Path).GetValue<byte[]>("score", []);

        Assert.Equal(7, BinaryFileDataProvider.DeserializeBytes(bytes, 0));
        Assert.Equal(bytes, BinaryFileDataProvider.SerializeToBytes(7));
    }

    [Fact]
    public void Missing_empty_and_damaged_entries_give_the_default()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var store = new PrefsDataProvider(new LibraryJsonProvider());
            Assert.Equal(7, store.GetValue("none", 7));
            // A stored null counts as a key, yet reading it gives the default.
            store.SetValue<string?>("empty", null);
            Assert.True(store.HasKey<string>("empty"));
            Assert.Equal("default", store.GetValue("empty", "default"));
            // Spaces around the word don't stop it from being read as bool, but it is no number,
            // so the long falls back to 7.
            store.SetValue("letters", " true ");
            Assert.True(store.GetValue("letters", false));
            Assert.Equal(7, store.GetValue("letters", 7L));
            store.Delete<string>("letters");
            Assert.False(store.HasKey<string>("letters"));
        });
    }

    /// <summary>
    /// These are functions because the folder exists only while a test runs. The last one takes no
    /// folder, so the check for files left behind holds for it by itself.
    /// </summary>
    public static TheoryData<Func<string, IDataProvider>> FileStores => new(
        folder => new BinaryFileDataProvider(folder),
        folder => new BinaryFileDataProvider(folder, compress: true),
        folder => new EncryptedFileDataProvider(new EngineJsonProvider(), new MockCryptoProvider(), folder, "txt"),
        folder => new EncryptedFileDataProvider(new LibraryJsonProvider(), new AesCryptoProvider("secret", new byte[8]), folder),
        _ => new EncryptedPrefsDataProvider(new LibraryJsonProvider(), new AesCryptoProvider("secret", new byte[8])));

    [Theory]
    [MemberData(nameof(FileStores))]
    public void Other_stores_keep_values_and_delete_them(Func<string, IDataProvider> make)
    {
        using var folder = new TempFolder();
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var store = make(folder.Path);
            store.SetValue("number", 1234567);
            // The shorter value must replace the whole longer one; digits left over from 1234567
            // would show.
            store.SetValue("number", -5);
            store.SetValue("text", "Ünï ♠");
            Assert.Equal((-5, "Ünï ♠", 3), (store.GetValue("number", 0), store.GetValue("text", ""), store.GetValue("other", 3)));

            store.Delete<int>("number");
            Assert.False(store.HasKey<int>("number"));
            Assert.True(store.HasKey<string>("text"));
            store.DeleteAll();
            Assert.False(store.HasKey<string>("text"));
            Assert.Empty(Directory.GetFiles(folder.Path));
        });
    }

    [Fact]
    public void A_key_cannot_name_a_file_outside_its_folder()
    {
        using var folder = new TempFolder();
        // The store's folder lies one level down, so ../out would land in the temporary folder,
        // where the last check looks.
        var store = new BinaryFileDataProvider(folder.File("in"));
        Assert.Throws<ArgumentException>(() => store.SetValue("../out", 1));
        Assert.Throws<ArgumentException>(() => store.Delete<int>("../out"));
        Assert.Empty(Directory.GetFiles(folder.Path));
    }

    [Fact]
    public void A_value_is_never_read_as_another_type()
    {
        using var folder = new TempFolder();
        var store = new BinaryFileDataProvider(folder.Path);
        store.SetValue("number", 1);
        Assert.Throws<InvalidCastException>(() => store.GetValue("number", false));

        var serializer = new BinarySerializer();
        Assert.Equal("♠"u8, serializer.Serialize("♠")!);
        Assert.Equal("\uFEFF♠", serializer.Deserialize(serializer.Serialize("\uFEFF♠"), ""));
        Assert.Equal("none", serializer.Deserialize(serializer.Serialize<string?>(null), "none"));
        // None of these is a valid int, so the default 5 comes back instead of an exception.
        Assert.All(["\u0001", "null", "{}"], damaged => Assert.Equal(5, serializer.Deserialize(Encoding.UTF8.GetBytes(damaged), 5)));
    }

    /// <summary>A file that can be neither read nor replaced until this thread has failed to. Only Windows refuses an open file, so a folder stands in for it.</summary>
    sealed class HeldFile : IDisposable
    {
        readonly string path, text;
        /// <summary>
        /// The event below comes for exceptions on any thread of the process, so the maker's thread
        /// is kept to ignore the others.
        /// </summary>
        readonly int thread = Environment.CurrentManagedThreadId;

        public HeldFile(string path, string text)
        {
            (this.path, this.text) = (path, text);
            Directory.CreateDirectory(path);
            // This event comes when an exception is thrown, before a catch runs, so the file is in
            // place by the time the code under test tries again.
            AppDomain.CurrentDomain.FirstChanceException += LetGo;
        }

        public void Dispose()
        {
            // The handler goes first, as a failed assertion throws too and would call it.
            AppDomain.CurrentDomain.FirstChanceException -= LetGo;
            Assert.False(Directory.Exists(path), "Nobody has tried.");
        }

        void LetGo(object? sender, FirstChanceExceptionEventArgs failure)
        {
            // Once the folder is gone, later exceptions must not write the old text over what has
            // been saved since.
            if (Environment.CurrentManagedThreadId != thread || !Directory.Exists(path)) return;
            Directory.Delete(path);
            File.WriteAllText(path, text);
        }
    }
}
