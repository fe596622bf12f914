namespace Skelmoor.Engine;

/// <summary>Hashes a text to a number that is the same in every run and on every machine, which the runtime's own hash is not.</summary>
public static class StableHash
{
    public static int Of(string text)
    {
        uint hash = 2166136261;
        foreach (char letter in text)
            hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }
}
