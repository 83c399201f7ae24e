/*
 * Checks that CopyFontSize and CopyPosition take over the values of a source when shown, and go on
 * following it only when told to.
 */
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Tests;

public class CopiesTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_takes_place_and_shrunk_size_when_it_is_shown_and_follows_only_if_asked_to(bool follows)
    {
        using var sheet = new Sheet(800, 600);
        var host = sheet.Host;
        var source = host.Do(() => sheet.Root.AddChild("Source").Add(new Caption { Text = "A long line of text", Size = 40, LeastSize = 5 }));
        var copy = host.Do(() => sheet.Root.AddChild("Copy").Add(new Caption { Text = "Short", Size = 40 }));
        // A box this small forces the source's text of size 40 to shrink, so there is a shown size
        // to copy.
        host.Do(() => source.Object.Size = new(200, 20));
        host.Do(() => copy.Object.Add(new CopyFontSize(source, follows)));
        host.Do(() => copy.Object.Add(new CopyPosition(source.Object, copyOnUpdate: follows)));
        host.Advance(0.1);
        Assert.InRange(copy.Size, 5, 20);

        host.Do(() => source.Object.Size = new(60, 10));
        host.Do(() => source.Object.X = 70);
        host.Advance(0.1);
        // The source has changed since the first copy, so without following neither size nor place
        // may match.
        Assert.Equal((follows, follows), (copy.Size == host.Do(() => source.ShownSize), MathF.Abs(copy.Object.X - 70) < 0.01f));
    }
}
