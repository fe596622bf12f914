using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;

namespace Skelmoor.Debugging;

/// <summary>
/// Saves the values of all static fields of some types, and of all objects that they reference. The values are restored in place, so
/// references stay valid, and no list of things to reset is needed.
/// </summary>
sealed class StaticSnapshot
{
    const BindingFlags DeclaredMembers = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly List<(FieldInfo Field, object? Owner, object? Value)> fields = [];
    readonly List<(Array Array, Array Copy)> arrays = [];
    readonly HashSet<object> visited = new(ReferenceEqualityComparer.Instance);

    public StaticSnapshot(IEnumerable<Type> types)
    {
        var typesWithState =
            types.Where(type => !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute))).ToList();
        // all constructors first, because one may register with another type
        foreach (var type in typesWithState)
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);

        foreach (var field in typesWithState.SelectMany(type => type.GetFields(DeclaredMembers | BindingFlags.Static)))
        {
            if (!field.IsLiteral)
                SaveField(field, owner: null);
        }
    }

    public void Restore()
    {
        foreach (var (field, owner, value) in fields)
            field.SetValue(owner, value);

        foreach (var (array, copy) in arrays)
            Array.Copy(copy, array, copy.Length);
    }

    void SaveField(FieldInfo field, object? owner)
    {
        object? value = field.GetValue(owner);
        // a value type is restored together with the field that contains it
        if (!field.IsInitOnly && owner is not ValueType)
            fields.Add((field, owner, value));

        SaveReferences(value);
    }

    void SaveReferences(object? value)
    {
        if (value == null || !IsState(value) || !visited.Add(value))
            return;

        if (value is Array array)
        {
            arrays.Add((array, (Array)array.Clone()));
            foreach (object? element in array)
                SaveReferences(element);

            return;
        }

        if (value is Delegate handlers)
        {
            foreach (var handler in handlers.GetInvocationList())
                SaveReferences(handler.Target);

            return;
        }

        for (var type = value.GetType(); type != null; type = type.BaseType)
        {
            foreach (var field in type.GetFields(DeclaredMembers | BindingFlags.Instance))
                SaveField(field, value);
        }
    }

    /// <summary>
    /// Whether this is or may contain an object of ours. Threads, files and graphics memory can't be restored; sounds never change.
    /// </summary>
    static bool IsState(object value)
    {
        var type = value.GetType();
        if (type.IsPrimitive || type.IsEnum || value is Texture or SoundClip)
            return false;

        // a Random keeps its state in an object of a nested type
        if (value is Array or Delegate or ITuple or StringBuilder or Random || type.DeclaringType == typeof(Random))
            return true;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Lazy<>))
            return true;

        string namespaceName = type.Namespace ?? "";
        return namespaceName.StartsWith(nameof(Skelmoor), StringComparison.Ordinal)
            || namespaceName.StartsWith("System.Collections", StringComparison.Ordinal)
            || namespaceName == "System.Text.Json.Nodes";
    }
}
