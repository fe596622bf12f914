namespace Skelmoor.Engine;

/// <summary>
/// Sends events to objects. Every component of the object that handles the event kind receives it, but none on its ancestors. Destroyed
/// and inactive objects receive nothing.
/// </summary>
public static class EventDispatcher
{
    /// <summary>A stack of handlers to call. Handlers of a nested event are added at the end.</summary>
    static readonly List<Component> handlerStack = [];

    /// <summary>Sends the event to this object only.</summary>
    /// <returns>whether it handles that kind</returns>
    public static bool Send<T>(this SceneObject? to, EventFunction<T> kind, EventData data) where T : class
    {
        if (!to.Exists() || !to.ActiveInTree)
            return false;

        int first = handlerStack.Count;
        foreach (var component in to.Components)
        {
            if (component is T && component.IsActiveInScene)
                handlerStack.Add(component);
        }

        int end = handlerStack.Count;
        for (int i = first; i < end; i++)
            Call(handlerStack[i], kind, data);

        handlerStack.RemoveRange(first, end - first);
        return end > first;
    }

    static void Call<T>(Component component, EventFunction<T> function, EventData data) where T : class
    {
        try
        {
            if (component.EnsureStarted() && component is T handler)
                function(handler, data);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Sends the event to the first object that handles it, starting with this one and going up.</summary>
    /// <returns>that object</returns>
    public static SceneObject? SendUp<T>(this SceneObject? from, EventFunction<T> kind, EventData data) where T : class
    {
        var to = from.FindHandler<T>();
        to.Send(kind, data);
        return to;
    }

    /// <summary>Returns the first object that handles this event kind, starting with this one and going up; null if none does.</summary>
    public static SceneObject? FindHandler<T>(this SceneObject? from) where T : class
    {
        var current = from;
        while (current != null && !current.Handles<T>())
            current = current.ParentOrNull;

        return current;
    }

    public static bool Handles<T>(this SceneObject? it) where T : class
    {
        if (!it.Exists() || !it.ActiveInTree)
            return false;

        foreach (var component in it.Components)
        {
            if (component is T && component.IsActiveInScene)
                return true;
        }

        return false;
    }
}
