using System.Reflection;

namespace Skelmoor.Workbench;

/// <summary>
/// Finds destroyed objects that static fields still refer to. A few in one place are allowed, since a field may keep its last object until
/// the next one.
/// </summary>
sealed class LeakFinder
{
    const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    const int MaxAllowed = 8;

    static readonly Dictionary<Type, FieldInfo[]> fieldsByType = [];

    /// <summary>
    /// How each object was found: the object that refers to it, and the field there, such as ".parent". A static field, such as
    /// "Game.Instance", has no holder, and the elements of an array have no field.
    /// </summary>
    readonly Dictionary<object, (object? Holder, string Field)> references = new(ReferenceEqualityComparer.Instance);
    readonly Queue<object> pending = new();

    LeakFinder()
    {
        Assembly[] assemblies = [typeof(Frame).Assembly, typeof(Services.DataFolder).Assembly, typeof(Game).Assembly];
        // an open generic type has no static values
        var types = assemblies.SelectMany(it => it.GetTypes()).Where(it => !it.ContainsGenericParameters);
        foreach (var field in types.SelectMany(it => it.GetFields(Declared | BindingFlags.Static)))
        {
            if (!field.IsLiteral && CanHold(field.FieldType))
                Visit(field.GetValue(null), holder: null, $"{field.DeclaringType!.Name}.{field.Name}");
        }

        while (pending.TryDequeue(out var next))
            Follow(next);
    }

    /// <summary>Returns each path that refers to too many destroyed objects, with their number and an example.</summary>
    public static IEnumerable<string> Find()
    {
        GC.Collect();
        var finder = new LeakFinder();
        var destroyed = finder.references.Keys.Where(it => IsDestroyed(it) && !finder.IsHeldByDestroyed(it));
        var tooMany = destroyed.GroupBy(finder.GetPath).Where(it => it.Count() > MaxAllowed)
            .OrderByDescending(it => it.Count());
        return tooMany.Select(it => $"{it.Count()} by {it.Key}, such as {it.First().GetType().Name} \"{it.First()}\"");
    }

    static bool IsDestroyed(object it) => it is IDestroyable { Destroyed: true };

    bool IsHeldByDestroyed(object it)
    {
        for (object? holder = references[it].Holder; holder != null; holder = references[holder].Holder)
        {
            if (IsDestroyed(holder))
                return true;
        }

        return false;
    }

    string GetPath(object it)
    {
        var steps = new List<string>();
        object? current = it;
        while (current != null)
        {
            var (holder, field) = references[current];
            if (field != "")
                steps.Add(holder == null ? field : holder.GetType().Name + field);

            current = holder;
        }

        steps.Reverse();
        return string.Join(" > ", steps);
    }

    /// <summary>Whether a field of this type may lead to other objects.</summary>
    static bool CanHold(Type type) => !type.IsPrimitive && !type.IsEnum && !type.IsPointer && !type.IsByRefLike && type != typeof(string);

    void Visit(object? value, object? holder, string field)
    {
        bool isOfRuntime = value is Type or MemberInfo or Assembly or Module or Thread;
        if (value == null || isOfRuntime || !CanHold(value.GetType()) || IsFromWorkbench(value))
            return;

        if (value is ValueType)
            FollowFields(value, holder, field);
        else if (references.TryAdd(value, (holder, field)))
            pending.Enqueue(value);
    }

    /// <summary>Whether this object belongs to the workbench, whose references aren't a fault of the game.</summary>
    static bool IsFromWorkbench(object value) => value.GetType().Assembly == typeof(LeakFinder).Assembly;

    void Follow(object it)
    {
        if (it is not Array array)
        {
            FollowFields(it, it, "");
            return;
        }

        if (!CanHold(array.GetType().GetElementType()!))
            return;

        foreach (object? element in array)
            Visit(element, it, "");
    }

    void FollowFields(object it, object? holder, string before)
    {
        foreach (var field in GetFields(it.GetType()))
            Visit(field.GetValue(it), holder, $"{before}.{field.Name}");
    }

    /// <summary>
    /// Returns the fields of a type and its base types, except those of threads and reflection, which lead into the runtime.
    /// </summary>
    static FieldInfo[] GetFields(Type type)
    {
        if (fieldsByType.TryGetValue(type, out var known))
            return known;

        var all = new List<FieldInfo>();
        for (var current = type; current != null && !LeadsIntoRuntime(current); current = current.BaseType)
            all.AddRange(current.GetFields(Declared | BindingFlags.Instance).Where(it => CanHold(it.FieldType)));

        FieldInfo[] fields = [.. all];
        fieldsByType[type] = fields;
        return fields;
    }

    static bool LeadsIntoRuntime(Type type) => type.Namespace is "System.Reflection" or "System.Threading";
}
