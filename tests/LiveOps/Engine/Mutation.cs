/*
 * Damages JSON texts and packs for tests that feed a reader broken input. OfPack picks one record
 * and hands it to OfJson, which changes one value in the parsed tree; both sometimes turn to
 * Scramble, which works on raw bytes and so can break the syntax itself. All choices come from the
 * caller's Random, so the same seed and input give the same damage.
 */
using System.Text;
using System.Text.Json.Nodes;
using Corvane.Core;

namespace Corvane.Tests;

/// <summary>Makes one random mistake in what a server sends.</summary>
static class Mutation
{
    /// <summary>
    /// Each entry must itself be valid JSON, because OfJson parses it before putting it in place.
    /// </summary>
    static readonly string[] Values =
    [
        "null", "0", "-1", "1", "2", "99", "2147483647", "-2147483648", "1e30", "0.5", "true", "[]", "{}", "[null]", "\"\"", "\"x\"", "\"{0} {7} {\"",
        "\"../../x\"", "\"2147483647\"", "\"0001-01-01T00:00:00Z\"", "\"9999-12-31T23:59:59Z\"",
    ];

    /// <summary>Damages one record of a pack, or the bytes of the whole container.</summary>
    public static byte[] OfPack((string Name, byte[] Bytes)[] entries, Random random)
    {
        if (random.Next(5) == 0) return Scramble(QZRPackageWriter.Pack(entries), random);
        // Only records that start like a JSON object qualify, and only the first three. At least
        // one must exist, and no entry may be empty, or the indexing throws.
        var records = entries.Where(entry => entry.Bytes[0] == '{').Take(3).ToArray();
        var chosen = records[random.Next(records.Length)].Name;
        return QZRPackageWriter.Pack(entries.Select(entry => entry.Name == chosen ? (chosen, OfJson(entry.Bytes, random)) : entry), compress: false);
    }

    /// <summary>Replaces, removes or repeats one value of a JSON text, or damages its bytes.</summary>
    public static byte[] OfJson(byte[] json, Random random)
    {
        if (random.Next(10) == 0) return Scramble(json, random);
        var root = JsonNode.Parse(json)!;
        // The root is left out, so a chosen node has a parent. JSON nulls are null references
        // here, and OfType drops them. The array is complete before the tree is changed.
        var nodes = Below(root).ToArray();
        var node = nodes[random.Next(nodes.Length)];
        // A roll of 0 removes the value and 1 repeats it if it sits in an array. The rest replace
        // it, including a roll of 1 on an object's member, which cannot be repeated under its
        // name.
        switch (random.Next(5), node.Parent)
        {
            case (0, JsonObject members):
                members.Remove(node.GetPropertyName());
                break;
            case (0, JsonArray items):
                items.Remove(node);
                break;
            case (1, JsonArray items):
                // A node can have only one parent, so a copy is added.
                items.Add(node.DeepClone());
                break;
            default:
                node.ReplaceWith(JsonNode.Parse(Values[random.Next(Values.Length)]));
                break;
        }
        return Encoding.UTF8.GetBytes(root.ToJsonString());

        static IEnumerable<JsonNode> Below(JsonNode parent) =>
            ((parent as JsonObject)?.Select(member => member.Value) ?? parent as JsonArray ?? []).OfType<JsonNode>().SelectMany(child => Below(child).Prepend(child));
    }

    static byte[] Scramble(byte[] bytes, Random random)
    {
        // A third of the calls cut the end off, possibly down to nothing.
        if (random.Next(3) == 0) return bytes[..random.Next(bytes.Length)];
        byte[] changed = [.. bytes];
        // Half of the changes fall in the first 64 bytes, where a header would be hit too rarely
        // in a long file. The new byte can equal the old one.
        changed[random.Next(random.Next(2) == 0 ? Math.Min(64, bytes.Length) : bytes.Length)] = (byte)random.Next(256);
        return changed;
    }
}
