namespace Skelmoor;

/// <summary>Reuses elements that a list no longer shows. Unused elements are children of the pool's object.</summary>
public class ObjectPool<T> : Component where T : Component
{
    readonly Stack<T> pool = [];

    /// <summary>Creates an object with the component.</summary>
    public required Template Template { get; init; }

    protected override void OnCreate()
    {
        // The pool is among the rows of its list, so the layout must ignore it.
        if (Object.Get<LayoutElement>() == null)
            Object.Add(new LayoutElement { IgnoresLayout = true });
    }

    /// <summary>Returns an active element, reused or new. The caller positions it.</summary>
    public T Get()
    {
        if (!pool.TryPop(out var element))
            element = Template.Create().Require<T>();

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
