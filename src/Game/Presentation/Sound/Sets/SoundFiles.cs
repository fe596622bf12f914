namespace Skelmoor;

/// <summary>Finds the clips among the assets by their names; several takes of one sound have a number each.</summary>
static class SoundFiles
{
    /// <summary>Reads a clip. If it is missing, logs that and returns silence.</summary>
    public static SoundClip Get(string name)
    {
        string file = PathOf(name);
        if (Assets.Has(file))
            return Read(file);
        Log.Line("Sound not found: " + name);
        return new SoundClip([], 1, Mixer.Rate);
    }

    /// <summary>Reads all takes of a sound; their numbers begin at 1. A sound without numbers has a single one.</summary>
    public static SoundClip[] GetTakes(string name)
    {
        var takes = new List<SoundClip>();
        while (PathOf($"{name}#{takes.Count + 1}") is var file && Assets.Has(file))
            takes.Add(Read(file));
        return takes.Count > 0 ? [.. takes] : [Get(name)];
    }

    static string PathOf(string name) => $"sounds/{name}.qoa";

    static SoundClip Read(string file) => Qoa.Decode(Assets.ReadBytes(file), Path.GetFileNameWithoutExtension(file));
}
