namespace Skelmoor.Engine;

/// <summary>An object in the scene: a position in the tree, an active state, and components that define its behaviour.</summary>
public sealed partial class SceneObject : IDestroyable
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    SceneObject? parent;
    bool active;
    bool destroying;

    public SceneObject(string name, SceneObject? parent = null, bool active = true)
    {
        Name = name;
        this.active = active;
        this.parent = parent;
        Canvas = parent?.Canvas;
        Family.Add(this);
        parent?.RectOrNull?.InvalidateLayout();
        RefreshActive();
    }

    public string Name { get; set; }

    /// <summary>The object and its siblings: its parent's children, or the scene's roots.</summary>
    List<SceneObject> Family => parent?.children ?? Scene.RootList;

    /// <summary>Determines which cameras show the object and which triggers it touches.</summary>
    public int Layer { get; set; }

    public bool Destroyed { get; private set; }
    public bool Destroying => destroying || parent is { Destroying: true };

    /// <summary>Whether this object and all its ancestors are active.</summary>
    public bool ActiveInTree { get; private set; }

    /// <summary>The parent object. Throws for roots, which have none.</summary>
    public SceneObject Parent => parent ?? throw new InvalidOperationException($"'{Name}' has no parent.");

    public SceneObject? ParentOrNull => parent;

    /// <summary>The canvas that draws the object: the nearest one on it or above it. Null in the world.</summary>
    public Canvas? Canvas { get; private set; }

    /// <summary>The camera that shows an interface object. Throws for objects without a canvas.</summary>
    public Camera CanvasCamera => Canvas?.Camera ?? throw new InvalidOperationException($"No camera shows '{Name}'.");

    public IReadOnlyList<SceneObject> Children => children;
    internal List<Component> Components => components;

    /// <summary>The object's own setting. Deactivating it also deactivates everything below it.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value)
                return;

            active = value;
            parent?.RectOrNull?.InvalidateLayout();
            RefreshActive();
        }
    }

    void RefreshActive()
    {
        bool isActive = active && !destroying && (parent == null || parent.ActiveInTree);
        if (isActive == ActiveInTree)
            return;

        ActiveInTree = isActive;

        // The hooks may change both lists or reactivate the object.
        foreach (var component in components.ToArray())
            component.Refresh();

        foreach (var child in children.ToArray())
            child.RefreshActive();
    }

    /// <summary>Adds a component. If the object is active, the create and enable hooks run within this call.</summary>
    public T Add<T>() where T : Component, new() => Add(new T());

    public T Add<T>(T component) where T : Component
    {
        component.Object = this;
        components.Add(component);

        if (component is Rect rect)
            RectOrNull = rect;
        else if (component is Canvas canvas)
            SetCanvas(canvas);

        component.Refresh();
        return component;
    }

    internal void Detach(Component component)
    {
        components.Remove(component);

        if (component == RectOrNull)
            RectOrNull = null;
        else if (component == Canvas)
            SetCanvas(parent?.Canvas);
    }

    void SetCanvas(Canvas? canvas)
    {
        if (Canvas == canvas)
            return;

        Canvas = canvas;
        foreach (var child in children)
        {
            bool hasOwnCanvas = child.Canvas?.Object == child;
            if (!hasOwnCanvas)
                child.SetCanvas(canvas);
        }
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T wanted && !component.Destroyed)
                return wanted;
        }

        return null;
    }

    /// <summary>Returns a component that the object must have. Throws if it doesn't.</summary>
    public T Require<T>() where T : class => Get<T>() ?? throw new InvalidOperationException($"'{Name}' has no {typeof(T).Name}.");

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Finds a component on this object or its nearest ancestor that has one.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var current = this; current != null; current = current.parent)
        {
            if (current.Get<T>() is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Finds all components of this type on this object and below it, parents first.</summary>
    public List<T> GetInChildren<T>(bool includeInactive = false) where T : class
    {
        var results = new List<T>();
        Collect(results, includeInactive);
        return results;
    }

    void Collect<T>(List<T> results, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInTree)
            return;

        foreach (var component in components)
        {
            if (component is T wanted && !component.Destroyed)
                results.Add(wanted);
        }

        foreach (var child in children)
            child.Collect(results, includeInactive);
    }

    /// <summary>Finds a direct child by name, ignoring those about to be destroyed.</summary>
    public SceneObject? FindChild(string name) => children.Find(child => !child.destroying && child.Name == name);

    /// <summary>Index among the parent's children, which determines the order of layout and, at equal depth, of drawing.</summary>
    public int SiblingIndex
    {
        get => Family.IndexOf(this);
        set
        {
            if (Family.Remove(this))
                Family.Insert(Math.Clamp(value, 0, Family.Count), this);

            parent?.RectOrNull?.InvalidateLayout();
        }
    }

    /// <summary>Whether the other object is this one or a descendant.</summary>
    public bool Contains(SceneObject? other)
    {
        while (other != null && other != this)
            other = other.parent;

        return other != null;
    }

    /// <param name="to">the new parent; null makes the object a root</param>
    /// <param name="keepWorld">whether the object keeps its world position; otherwise it keeps its local position</param>
    public void SetParent(SceneObject? to, bool keepWorld = true)
    {
        if (Destroyed)
            return;

        var (world, depth) = keepWorld ? (World, WorldDepth) : default;

        Family.Remove(this);
        parent?.RectOrNull?.InvalidateLayout();
        parent = to;
        Family.Add(this);
        parent?.RectOrNull?.InvalidateLayout();

        bool hasOwnCanvas = Canvas?.Object == this;
        if (!hasOwnCanvas)
            SetCanvas(to?.Canvas);

        InvalidateWorld();
        if (keepWorld)
            SetWorld(world, depth);

        RefreshActive();
    }

    /// <summary>Whether the object survives loading another scene. Only applies to roots.</summary>
    public bool Persistent { get; set; }

    /// <summary>
    /// Deactivates the object permanently. It is destroyed at the end of the fixed step or frame, with everything below it.
    /// </summary>
    public void Destroy()
    {
        if (destroying)
            return;

        destroying = true;
        Active = false;
        Scene.QueueDestroy(this);
    }

    /// <summary>Destroys the object after a delay in fixed time.</summary>
    public void DestroyAfter(double seconds) => Scene.DestroyLater(this, Clock.Fixed + seconds);

    public void DestroyChildren()
    {
        // Backwards, because a hook that this calls may move its object to another parent.
        for (int i = children.Count - 1; i >= 0; i--)
            children[i].Destroy();
    }

    /// <summary>Ends all components, here and below, and removes the object from the tree.</summary>
    internal void DestroyNow()
    {
        if (Destroyed)
            return;

        foreach (var component in components.ToArray())
            component.End();

        while (children.Count > 0)
            children[^1].DestroyNow();

        Destroyed = true;
        Family.Remove(this);
    }

    public override string ToString() => Name;
}
