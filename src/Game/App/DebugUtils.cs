using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Skelmoor;

/// <summary>Writes log lines with their frame and method. Does nothing in players' games.</summary>
public static class DebugUtils
{
    /// <summary>Prevents inlining, because <see cref="Trace(int, object[])"/> counts stack frames.</summary>
    const MethodImplOptions KeepStackFrame = MethodImplOptions.NoInlining | MethodImplOptions.NoOptimization;

    [MethodImpl(KeepStackFrame)]
    public static void Log(params object?[]? messages)
    {
        if (!Game.IsProduction)
            Engine.Log.Info(Trace(frameIndex: 2, messages));
    }

    /// <summary>Returns the frame number, the calling method and the messages in one line.</summary>
    [MethodImpl(KeepStackFrame)]
    public static string Trace(params object?[]? messages) => Trace(frameIndex: 2, messages);

    /// <param name="frameIndex">how far up the stack the named method is; 0 is this one</param>
    [MethodImpl(KeepStackFrame)]
    public static string Trace(int frameIndex, params object?[]? messages)
    {
        var method = new StackTrace().GetFrame(frameIndex)?.GetMethod();
        string caller = method == null ? "<Undefined type>.<Undefined method>" : $"{method.DeclaringType?.FullName}.{method.Name}";
        var texts = (messages ?? ["<NULL>"]).Select(it => it ?? "null");
        return $"[{Game.Ticks}] {caller} {string.Join(' ', texts)}";
    }
}
