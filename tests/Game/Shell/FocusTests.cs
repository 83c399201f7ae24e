/*
 * Checks in which order ApplicationFocusObserver tells its listeners of a lost focus, using named
 * listeners that write to one shared list.
 */
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class FocusTests
{
    [Fact]
    public void The_newest_listener_hears_first_and_each_hears_once()
    {
        using var host = new HeadlessHost();
        var heard = new List<string>();
        var observer = host.Do(() => new SceneObject("Focus").Add(new ApplicationFocusObserver()));
        var first = new Listener("first", heard);
        observer.AddListener(first);
        observer.AddListener(new Listener("second", heard));
        // Adding a known listener again neither makes it hear twice nor moves it ahead of the
        // second, which is still told first.
        observer.AddListener(first);

        host.Advance();
        host.Focus(false);
        host.Advance();

        Assert.Equal(["second False", "first False"], heard);
    }

    sealed class Listener(string name, List<string> heard) : IApplicationFocusListener
    {
        public void OnApplicationFocusChanged(bool hasFocus) => heard.Add($"{name} {hasFocus}");
    }
}
