using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>Anything that may be destroyed while still referenced: scene objects, components, and interfaces of these.</summary>
public interface IMortal
{
    bool Destroyed { get; }

    /// <summary>Whether the object will be destroyed at the end of this step or frame, alone or with its parent.</summary>
    bool Doomed { get; }
}

public static class Mortal
{
    /// <summary>Whether the object is non-null and not destroyed. Check this before using one that may be gone.</summary>
    public static bool Exists([NotNullWhen(true)] this IMortal? it) => it is { Destroyed: false };

    /// <summary>
    /// Whether the object exists and isn't about to be destroyed. Check this before reusing one instead of creating another.
    /// </summary>
    public static bool Lasts([NotNullWhen(true)] this IMortal? it) => it is { Destroyed: false, Doomed: false };
}
