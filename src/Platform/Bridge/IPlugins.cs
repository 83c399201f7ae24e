namespace Corvane.Platform;

/// <summary>The maker's plug-ins: classes whose static methods are called by name.</summary>
public interface IPlugins
{
    /// <summary>Opens a class by its full name; throws when no plug-in has it.</summary>
    IPluginClass Open(string className);
}

/// <summary>One class of a plug-in.</summary>
public interface IPluginClass
{
    /// <summary>Calls a method; returns null when it has no result.</summary>
    object? Call(string method, params object?[] arguments);
}
