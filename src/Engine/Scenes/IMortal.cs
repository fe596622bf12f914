using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>Anything that can be destroyed while others still hold it: scene objects, components, and interfaces of these.</summary>
public interface IMortal
{
    bool Destroyed { get; }
}

public static class Mortal
{
    /// <summary>The one question to ask of a thing that may be gone.</summary>
    public static bool Exists([NotNullWhen(true)] this IMortal? it) => it is { Destroyed: false };
}
