/*
 * Passes developer lines to one shared EngineLog if the calling code is compiled with the symbol.
 * A dropped call takes the evaluation of its arguments with it, so an argument must not do work
 * that the program needs.
 */
using System.Diagnostics;

namespace Corvane.Core;

/// <summary>Lines for developers. The compiler drops every call unless the symbol EDEBUG is defined, which no shipped build does.</summary>
public static class EDebug
{
    /// <summary>
    /// Attribute arguments must be constants, so this cannot be a static field.
    /// </summary>
    const string Symbol = "EDEBUG";

    static readonly EngineLog Output = new();

    [Conditional(Symbol)]
    public static void Log(object message) => Output.Log(message);

    [Conditional(Symbol)]
    public static void LogWarning(object message) => Output.LogWarning(message);

    [Conditional(Symbol)]
    public static void LogError(object message) => Output.LogError(message);

    [Conditional(Symbol)]
    public static void LogException(Exception exception) => Output.LogException(exception);

    /// <summary>
    /// The tag is only put in front: "net" and "open" give "net open".
    /// </summary>
    [Conditional(Symbol)]
    public static void LogD(string tag, object message) => Output.Log($"{tag} {message}");

    [Conditional(Symbol)]
    public static void LogW(string tag, object message) => Output.LogWarning($"{tag} {message}");

    [Conditional(Symbol)]
    public static void LogE(string tag, object message) => Output.LogError($"{tag} {message}");
}
