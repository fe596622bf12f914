using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Skelmoor;

/// <summary>Writes log lines that say in which frame and method they were written. Players' games write none.</summary>
public static class DebugUtils
{
    /// <summary>Keeps a method on the stack, for <see cref="Trace(int, object[])"/> counts its callers there.</summary>
    const MethodImplOptions StaysOnStack = MethodImplOptions.NoInlining | MethodImplOptions.NoOptimization;

    [MethodImpl(StaysOnStack)]
    public static void Log(params object?[]? messages)
    {
        if (!Game.IsProduction)
            Engine.Log.Line(Trace(2, messages));
    }

    /// <summary>Returns the frame's number, the calling method and the messages in one line.</summary>
    [MethodImpl(StaysOnStack)]
    public static string Trace(params object?[]? messages) => Trace(2, messages);

    /// <param name="frameIndex">how far up the stack the method to name is; 0 is this one</param>
    [MethodImpl(StaysOnStack)]
    public static string Trace(int frameIndex, params object?[]? messages)
    {
        var method = new StackTrace().GetFrame(frameIndex)?.GetMethod();
        string place = method == null ? "<Undefined type>.<Undefined method>" : $"{method.DeclaringType?.FullName}.{method.Name}";
        return $"[{Game.Ticks}] {place} {string.Join(' ', (messages ?? ["<NULL>"]).Select(static it => it ?? "null"))}";
    }
}
