using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>Plug-ins that note every call and answer what a test tells them to; an exception among the answers is thrown.</summary>
sealed class FakePlugins : IPlugins
{
    readonly HashSet<string> missing;

    public FakePlugins(string version = "4.5.0", params string[] missing)
    {
        Answers["GetModuleVersion"] = version;
        this.missing = [.. missing];
    }

    public Dictionary<string, object?> Answers { get; } = [];

    /// <summary>Answers whatever <see cref="Answers"/> doesn't name.</summary>
    public IPlugins? Fallback { get; set; }

    /// <summary>Methods with their arguments, like "EnableBanner()".</summary>
    public List<string> Calls { get; } = [];

    /// <summary>All arguments of all calls.</summary>
    public List<object?> Given { get; } = [];

    /// <summary>The classes that were opened, in order.</summary>
    public List<string> Opened { get; } = [];

    /// <summary>Where the app wants its messages.</summary>
    public JavaMessageHandler? App => Given.OfType<JavaMessageHandler>().LastOrDefault();

    /// <summary>Starts a stage whose plug-ins these are.</summary>
    public HeadlessHost Start() => new(start: _ => LumoNativeAndroid.Plugins = this);

    public IPluginClass Open(string className)
    {
        if (missing.Contains(className)) throw new TypeLoadException(className);
        Opened.Add(className);
        return new Class(this, Fallback?.Open(className));
    }

    sealed class Class(FakePlugins plugins, IPluginClass? fallback) : IPluginClass
    {
        public object? Call(string method, params object?[] arguments)
        {
            plugins.Given.AddRange(arguments);
            plugins.Calls.Add($"{method}({string.Join(", ", arguments.Where(a => a is string or ValueType))})");
            if (!plugins.Answers.TryGetValue(method, out var answer)) return fallback?.Call(method, arguments);
            return answer is Exception error ? throw error : answer;
        }
    }
}
