/*
 * Lets the packer run a small shell script as the outside tool and reads back what reached it. One
 * test goes through three cases in turn: no tool, a tool that succeeds and a tool that fails.
 */
using Corvane.Core;
using Corvane.Workshop.Packs;

namespace Corvane.Tests;

public class PackerTests
{
    [Fact]
    public void The_outside_tool_gets_whole_paths_and_tells_why_it_failed()
    {
        // The tool below is a shell script with Unix file modes, which Windows can't run.
        if (OperatingSystem.IsWindows()) return;
        using var folder = new TempFolder();
        // Both names hold a space, so a path split into two arguments would fail the test.
        var (data, tools) = (folder.File("my data"), folder.File("qzrpacker 1.0"));
        Directory.CreateDirectory(Path.Join(data, "sub"));
        Directory.CreateDirectory(tools);
        File.WriteAllText(Path.Join(data, "sub", "cup.pvr"), "");
        // A file that merely contains the tool's name must not be taken for the tool.
        File.WriteAllText(Path.Join(tools, "notes on qzrpacker.txt"), "");
        var packer = new QZRDataPacker(new EngineJsonProvider());
        Assert.False(packer.PackData(tools, data, folder.Path, out var message));
        Assert.Equal("Can't Find QzrPacker", message);

        var tool = Path.Join(tools, "qzrpacker");
        // The sixth argument has to be an existing file, the resource list, and the fourth the
        // output folder; the copy keeps the list for the comparison below.
        File.WriteAllText(tool, """
            #!/bin/sh
            test -f "$6" && cp "$6" "$4/list" && exit 0
            """);
        File.SetUnixFileMode(tool, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        Assert.True(packer.PackData(tools, data, folder.Path, out message), message);
        Assert.Equal(
            """{"package_name":"my data","compress":true,"categories":[{"category":"","count":0},{"category":"sub","count":1}],"resources":[{"name":"sub/cup","path":"/sub/cup.pvr"}]}""",
            File.ReadAllText(folder.File("list")));
        // The folder "none" doesn't exist, so cp fails and its exit code 1 has to show up in the
        // message.
        Assert.False(packer.PackData(tools, data, folder.File("none"), out message));
        Assert.Contains("1", message);
    }
}
