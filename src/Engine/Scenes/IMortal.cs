using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>Anything that can be destroyed while others still hold it: scene objects, components, and interfaces of these.</summary>
public interface IMortal
{
    bool Destroyed { get; }

    /// <summary>Whether the thing will be destroyed at the end of this step or frame, alone or with what it belongs to.</summary>
    bool Doomed { get; }
}

public static class Mortal
{
    /// <summary>Whether the thing is still there. Ask this before you use one that may be gone.</summary>
    public static bool Exists([NotNullWhen(true)] this IMortal? it) => it is { Destroyed: false };

    /// <summary>
    /// Whether the thing exists and isn't about to be destroyed. Ask this before you keep one in place of making a new one.
    /// </summary>
    public static bool Lasts([NotNullWhen(true)] this IMortal? it) => it is { Destroyed: false, Doomed: false };
}
