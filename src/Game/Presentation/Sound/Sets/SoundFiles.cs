namespace Skelmoor;

/// <summary>Finds sound clips by name; different takes of one sound are numbered.</summary>
static class SoundFiles
{
    /// <summary>Reads a clip. If it is missing, logs that and returns silence.</summary>
    public static SoundClip Get(string name)
    {
        string file = GetPath(name);
        if (Assets.HasFile(file))
            return Read(file);

        Log.Info("Sound not found: " + name);
        return new SoundClip([], channels: 1, Mixer.SampleRate);
    }

    /// <summary>Reads all takes of a sound, numbered from 1. A sound without numbers has a single take.</summary>
    public static SoundClip[] GetTakes(string name)
    {
        var takes = new List<SoundClip>();
        while (Assets.HasFile(GetNextPath()))
            takes.Add(Read(GetNextPath()));

        return takes.Count > 0 ? [.. takes] : [Get(name)];

        string GetNextPath() => GetPath($"{name}#{takes.Count + 1}");
    }

    static string GetPath(string name) => $"sounds/{name}.qoa";

    static SoundClip Read(string file) => Qoa.Decode(Assets.ReadBytes(file), Path.GetFileNameWithoutExtension(file));
}
