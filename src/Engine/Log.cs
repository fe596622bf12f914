namespace Skelmoor.Engine;

public enum LogType { Log, Warning, Error, Assert, Exception }

/// <summary>Passes the game's log messages to listeners such as the console and the crash window.</summary>
public static class Log
{
    /// <summary>Raised for each message, on the thread that logs it.</summary>
    public static event Action<LogType, string, Exception?> Received = delegate { };

    public static void Info(string text) => Received(LogType.Log, text, null);

    public static void Warning(string text) => Received(LogType.Warning, text, null);

    public static void Error(string text) => Received(LogType.Error, text, null);

    /// <summary>Logs an unexpected error. The game ends soon after it. Log expected failures as warnings.</summary>
    public static void Exception(Exception error) => Received(LogType.Exception, error.Message, error);

    /// <summary>Calls a hook or all handlers of an event. Exceptions are logged, and the remaining handlers are still called.</summary>
    public static void SafeInvoke(Action handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception error)
            {
                Exception(error);
            }
        }
    }

    public static void SafeInvoke<T>(Action<T>? handlers, T argument)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(argument);
            }
            catch (Exception error)
            {
                Exception(error);
            }
        }
    }
}
