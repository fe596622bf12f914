using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>Anything that may be destroyed while still referenced: scene objects, components, and interfaces of these.</summary>
public interface IDestroyable
{
    bool Destroyed { get; }

    /// <summary>Whether the object will be destroyed at the end of this step or frame, alone or with its parent.</summary>
    bool Destroying { get; }
}

public static class Destroyable
{
    /// <summary>Whether the object is non-null and not destroyed. Check this before using one that may be gone.</summary>
    public static bool Exists([NotNullWhen(true)] this IDestroyable? it) => it is { Destroyed: false };

    /// <summary>
    /// Whether the object exists and isn't about to be destroyed. Check this before reusing one instead of creating another.
    /// </summary>
    public static bool IsValid([NotNullWhen(true)] this IDestroyable? it) => it is { Destroyed: false, Destroying: false };
}
