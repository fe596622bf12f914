namespace Skelmoor.Engine;

public enum LogType { Log, Warning, Error, Assert, Exception }

/// <summary>Where every line of the game goes. Whoever wants to know of them (the console, the crash window) listens.</summary>
public static class Log
{
    /// <summary>Raised on the thread that logs.</summary>
    public static event Action<LogType, string, Exception?> Received = delegate { };

    public static void Line(string text) => Received(LogType.Log, text, null);

    public static void Warning(string text) => Received(LogType.Warning, text, null);

    public static void Error(string text) => Received(LogType.Error, text, null);

    /// <summary>An error that nobody expected. Expected failures are warnings: an exception ends the game.</summary>
    public static void Exception(Exception error) => Received(LogType.Exception, error.Message, error);

    /// <summary>Runs a hook, or all handlers of an event, so that an error stops that call alone.</summary>
    public static void Guard(Action calls)
    {
        foreach (var call in Delegate.EnumerateInvocationList(calls))
        {
            try
            {
                call();
            }
            catch (Exception error)
            {
                Exception(error);
            }
        }
    }

    public static void Guard<T>(Action<T>? calls, T about)
    {
        foreach (var call in Delegate.EnumerateInvocationList(calls))
        {
            try
            {
                call(about);
            }
            catch (Exception error)
            {
                Exception(error);
            }
        }
    }
}
