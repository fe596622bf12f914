using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Skelmoor;

/// <summary>Log lines that say by themselves when and where they were written. Players' games write none.</summary>
public static class DebugUtils
{
    /// <summary>For code that counts its callers: all methods must be on the stack.</summary>
    const MethodImplOptions StaysOnStack = MethodImplOptions.NoInlining | MethodImplOptions.NoOptimization;

    [MethodImpl(StaysOnStack)]
    public static void Log(params object?[]? messages)
    {
        if (!Game.IsProduction)
            Engine.Log.Line(Trace(2, messages));
    }

    /// <summary>The frame, the method that calls, and the messages.</summary>
    [MethodImpl(StaysOnStack)]
    public static string Trace(params object?[]? messages) => Trace(2, messages);

    /// <param name="frameIndex">how far up the stack the method stands; 0 is this one</param>
    [MethodImpl(StaysOnStack)]
    public static string Trace(int frameIndex, params object?[]? messages)
    {
        var method = new StackTrace().GetFrame(frameIndex)?.GetMethod();
        string place = method == null ? "<Undefined type>.<Undefined method>" : $"{method.DeclaringType?.FullName}.{method.Name}";
        return $"[{Game.Ticks}] {place} {string.Join(' ', (messages ?? ["<NULL>"]).Select(static it => it ?? "null"))}";
    }
}
