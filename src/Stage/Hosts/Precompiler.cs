using System.Reflection;
using System.Runtime.CompilerServices;

namespace Corvane.Stages;

/// <summary>
/// Compiles a program's methods on a background thread. The runtime would compile each when it is first called,
/// which makes the frame in which a window first opens several frames long.
/// </summary>
public static class Precompiler
{
    const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Starts on an assembly and those of its references whose names begin with the same word.</summary>
    public static Task Start(Assembly program) => Task.Factory.StartNew(() => Compile(program), TaskCreationOptions.LongRunning);

    static void Compile(Assembly program)
    {
        var family = program.GetName().Name!.Split('.')[0] + ".";
        var references = program.GetReferencedAssemblies().Where(name => name.Name!.StartsWith(family, StringComparison.Ordinal)).Select(Assembly.Load);
        var methods = references.Append(program)
            .SelectMany(assembly => assembly.GetTypes())
            .SelectMany(type => type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)));
        foreach (var method in methods.Where(HasCode))
        {
            // A virtual method has no entry point until one is asked for, and without one it would be skipped.
            method.MethodHandle.GetFunctionPointer();
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }

    /// <summary>A generic method has code only once its type arguments are known.</summary>
    static bool HasCode(MethodBase method) => !method.ContainsGenericParameters && method.GetMethodBody() != null;
}
