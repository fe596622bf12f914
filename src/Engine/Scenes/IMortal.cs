using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>Anything that can be destroyed while others still hold it: scene objects, components, and interfaces of these.</summary>
public interface IMortal
{
    bool Destroyed { get; }

    /// <summary>It goes at the end of this step or frame, alone or with what it belongs to.</summary>
    bool Doomed { get; }
}

public static class Mortal
{
    /// <summary>The question to ask before you use a thing that may be gone.</summary>
    public static bool Exists([NotNullWhen(true)] this IMortal? it) => it is { Destroyed: false };

    /// <summary>The question to ask before you keep a thing in place of a new one: what is on its way out still exists.</summary>
    public static bool Lasts([NotNullWhen(true)] this IMortal? it) => it is { Destroyed: false, Doomed: false };
}
