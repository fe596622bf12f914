namespace Skelmoor.Engine;

/// <summary>Computes a hash of a text that, unlike the runtime's own, is the same in every run and on every machine.</summary>
public static class StableHash
{
    public static int Compute(string text)
    {
        // The algorithm FNV-1a, which defines both numbers.
        uint hash = 2166136261;
        foreach (char character in text)
            hash = (hash ^ character) * 16777619;

        return (int)hash;
    }
}
