namespace Skelmoor;

/// <summary>Keeps elements that a list no longer shows, for the next one that it needs. They wait below the pool's object.</summary>
public class ObjectPool<T> : Component where T : Component
{
    readonly Stack<T> pool = [];

    /// <summary>Makes an object with the component.</summary>
    public required Template Template { get; init; }

    protected override void OnCreate()
    {
        // The pool lies among the rows of the list that it serves.
        if (Object.Get<LayoutElement>() == null)
            Object.Add(new LayoutElement { IgnoresLayout = true });
    }

    /// <summary>Returns an active element, kept or new. The caller places it.</summary>
    public T Get()
    {
        if (!pool.TryPop(out var element))
            element = Template.Make().Require<T>();
        element.Object.Active = true;
        return element;
    }

    public virtual void ReturnObject(T element)
    {
        if (pool.Contains(element))
        {
            Log.Error("Trying to destroy object that is already released to pool.");
            return;
        }
        element.Object.Active = false;
        element.Object.SetParent(Object, keepWorld: false);
        pool.Push(element);
    }
}
