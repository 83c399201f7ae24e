/*
 * Checks the reading of QZR containers against packs made by QZRPackageWriter, and the mapping of
 * names to paths in a DataFolder. Several tests patch the packed bytes and so rely on the layout:
 * the entry table of a pack without categories starts at byte 13, and each row takes 12 bytes.
 * Initialize reports whether a container is accepted, and ResourceBytes then returns an entry,
 * null for an unknown name, or throws InvalidDataException for damaged data.
 */
using Corvane.Core;

namespace Corvane.Tests;

public class ContainerTests
{
    /// <summary>
    /// Covers a long entry with runs of seven equal bytes, a name with a slash and text outside
    /// ASCII, and an entry without content. The cast wraps, so the values begin again at 0 from i =
    /// 1792.
    /// </summary>
    static readonly (string Name, byte[] Bytes)[] Entries =
    [
        ("texture", [.. Enumerable.Range(0, 5000).Select(i => (byte)(i / 7))]),
        ("levels/1", "♠ ace"u8.ToArray()),
        ("empty", []),
    ];

    /// <summary>
    /// The expected hashes are fixed numbers because the reader must compute the same ones as the
    /// tool that packs; a changed hash would no longer find entries in existing packs.
    /// </summary>
    [Theory]
    [InlineData("", 0xBD49D10D)]
    [InlineData("texture", 0x43A8D408)]
    [InlineData("abcdefghijklmnopqrstuvwxyz", 0xC52FCEE8)]
    [InlineData("\u20AC", 0xB9BD8C98)]
    public void Name_hash_is_the_packing_tools(string text, uint hash) => Assert.Equal(hash, HashValue.Hash(text));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Entries_come_back_as_they_were_packed(bool compress)
    {
        using var folder = new TempFolder();
        File.WriteAllBytes(folder.File("pack.qzr"), QZRPackageWriter.Pack(Entries, compress));
        // Declared after the folder and therefore disposed before it, so the pack is closed by the
        // time its folder goes.
        using var parser = new QZRPackageParser();

        Assert.True(parser.Initialize(folder.File("pack.qzr")));
        // The entry without content has to come back as an empty array; null is kept for names
        // that are not in the pack.
        Assert.All(Entries, entry => Assert.Equal(entry.Bytes, parser.ResourceBytes(entry.Name)));
        Assert.Null(parser.ResourceBytes("other"));
        Assert.Equal("♠ ace", new QzrResourceManager(new DataFolder(folder.Path)).GetResourceString("pack.qzr", "levels/1"));
    }

    [Fact]
    public void Categories_are_kept_and_the_entries_found_behind_them()
    {
        var plain = QZRPackageWriter.Pack(Entries);
        // Announces one category. Its six bytes, 9 in four and 3 in two with the low byte first,
        // are inserted below ahead of the entry table. The rows are not adjusted, so entry
        // positions must be counted from a point that moves with the insertion.
        plain[5] = 1;
        using var parser = new QZRPackageParser();

        Assert.True(parser.Initialize([.. plain[..13], 9, 0, 0, 0, 3, 0, .. plain[13..]]));

        Assert.Equal([new(9, 3)], parser.Categories);
        Assert.Equal(Entries[1].Bytes, parser.ResourceBytes(Entries[1].Name));
    }

    [Fact]
    public void First_of_two_entries_with_one_name_wins()
    {
        var pack = QZRPackageWriter.Pack([("a", [1]), ("b", [2])], compress: false);
        // Copies the four name bytes of the first row, at 13, over those of the second, at 13 + 12
        // = 25. Both entries then answer to "a".
        pack.AsSpan(13, 4).CopyTo(pack.AsSpan(25));
        using var parser = new QZRPackageParser();

        Assert.True(parser.Initialize(pack));
        Assert.Equal([1], parser.ResourceBytes("a")!);
    }

    [Theory]
    [InlineData(13, false)]
    [InlineData(25, false)]
    [InlineData(26, true)]
    public void A_container_must_be_longer_than_its_tables(int length, bool accepted)
    {
        // Zeros are appended so that Take can reach each length. The limit lies at 25, the 13
        // bytes before the rows plus the 12 of one row; 26 is the first length accepted.
        var pack = QZRPackageWriter.Pack([]).Concat(new byte[20]).Take(length).ToArray();
        using var parser = new QZRPackageParser();
        Assert.Equal(accepted, parser.Initialize(pack));
    }

    [Fact]
    public void A_container_that_lies_about_sizes_costs_no_memory()
    {
        var plain = QZRPackageWriter.Pack([("a", new byte[10])], compress: false);
        var packed = QZRPackageWriter.Pack([("a", new byte[10])]);
        foreach (var pack in new[] { plain, packed })
        {
            // Overwrites the third field of the first row, eight bytes in, with the largest size
            // allowed. A check against the limit alone would let it through, though the entry
            // holds only ten bytes.
            BitConverter.TryWriteBytes(pack.AsSpan(13 + 8), Payload.MaxBytes);
            using var parser = new QZRPackageParser();
            Assert.True(parser.Initialize(pack));
            // The counter covers this thread alone, so tests running in parallel do not disturb
            // it. The bound fails a reader that reserves memory by the stated size before looking
            // at the data.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Assert.Throws<InvalidDataException>(() => parser.ResourceBytes("a"));
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
        }
    }

    [Fact]
    public void An_entry_that_unpacks_to_more_than_the_limit_is_refused()
    {
        using var parser = new QZRPackageParser();
        // Opening succeeds because the entry is not unpacked yet; the limit takes effect when it
        // is read.
        Assert.True(parser.Initialize(QZRPackageWriter.Pack([("a", new byte[Payload.MaxBytes + 1])])));
        Assert.Throws<InvalidDataException>(() => parser.ResourceBytes("a"));
    }

    [Fact]
    public void No_bytes_whatsoever_crash_the_reader()
    {
        // The fixed seed makes each run damage the packs in the same way, so a failure can be
        // repeated.
        var random = new Random(7);
        var originals = new[] { QZRPackageWriter.Pack(Entries), QZRPackageWriter.Pack(Entries, compress: false) };
        var (read, refused) = (0, 0);
        for (var round = 0; round < 6000; round++)
        {
            var original = originals[round % 2];
            // Slicing an array copies it, so the originals stay intact. Every third round also
            // cuts the pack at a random length, possibly to nothing.
            var pack = original[..(round % 3 == 0 ? random.Next(original.Length) : original.Length)];
            // Replaces the content with noise, in odd rounds from byte 4 on. Round 15, for
            // example, cuts the uncompressed pack and keeps only its first four bytes; Math.Min
            // covers packs shorter than that.
            if (round % 5 == 0)
                random.NextBytes(pack.AsSpan(Math.Min(pack.Length, 4 * (round % 2))));
            // Changes up to five bytes among the first 80. The 13 leading bytes and three rows end
            // at 49, so most hits fall on the tables.
            for (var i = random.Next(6); i > 0 && pack.Length > 0; i--)
                pack[random.Next(Math.Min(pack.Length, 80))] = (byte)random.Next(256);

            using var parser = new QZRPackageParser();
            var opened = parser.Initialize(pack);
            foreach (var (name, _) in Entries)
            {
                try
                {
                    var bytes = parser.ResourceBytes(name);
                    // A container that was refused must answer null. Exceptions other than
                    // InvalidDataException are not caught and fail the test.
                    Assert.True(opened || bytes is null);
                    read++;
                }
                catch (InvalidDataException)
                {
                    refused++;
                }
            }
        }
        // Guards the test itself: of 18,000 lookups enough must end each way, or the damage would
        // be too mild or too severe to prove anything.
        Assert.True(read > 1000 && refused > 100, $"{read} read, {refused} refused");
    }

    [Fact]
    public void Names_cannot_lead_out_of_the_folder()
    {
        using var folder = new TempFolder();
        var data = new DataFolder(folder.Path);
        Assert.Equal(folder.File(Path.Join("events", "42.qzr")), data.GetPath("events/42.qzr"));
        // Names that resolve to the folder itself, such as "a/..", are refused like those that
        // climb out of it.
        foreach (var name in new[] { "../other", "a/../../other", ".", "..", "", "a/.." })
            Assert.Throws<ArgumentException>(() => data.GetPath(name));
    }
}
