using System.Collections.Concurrent;
using System.Text.Json;

namespace Skelmoor.Bake;

/// <summary>A clip as the game reads it, with data for the baker.</summary>
/// <param name="BaseName">the clip from which this one inherits</param>
public sealed record ClipSource(string File, string Name, string? BaseName, float Seconds, BakedClip BakedClip)
{
    /// <summary>"Death" for the clip "Death.burst".</summary>
    public string State => Name.Split('.')[0];

    /// <summary>The number of blows, shots or drops. The game expects a certain number.</summary>
    public int Events => BakedClip.Events.Count(it => !it.IsEndOfMovement);
}

/// <summary>All clips of one rig: the shared ones, and those of single figures.</summary>
public sealed class ClipLibrary
{
    /// <summary>The most clips in a chain of inheritance. A longer one must be a circle.</summary>
    const int MaxChainLength = 8;

    static readonly Dictionary<string, KeyEase> eases = new()
    {
        ["line"] = KeyEase.Linear,
        ["in"] = KeyEase.In,
        ["out"] = KeyEase.Out,
        ["hold"] = KeyEase.Hold,
    };

    static readonly string[] knownProperties = ["like", "time", "loop", "stride", "again", "cut", "events", "tracks"];

    readonly Sources sources;
    readonly Rig rig;

    /// <summary>The clips as written, by name.</summary>
    readonly Dictionary<string, (string File, JsonElement Data)> definitions = [];

    /// <summary>The clips that were read so far; null for one that is invalid.</summary>
    readonly ConcurrentDictionary<string, ClipSource?> loadedClips = [];

    bool areFilesValid = true;

    public ClipLibrary(Sources sources, Rig rig)
    {
        this.sources = sources;
        this.rig = rig;

        if (sources.Has(SharedFile))
            Collect(SharedFile);

        foreach (string ownFile in sources.GetFiles($"art/clips/{rig.Name}", "*.json"))
            Collect(ownFile);

        // finds faults even in clips that no figure plays yet
        foreach (string name in definitions.Keys)
            Find(name);
    }

    /// <summary>The file with the clips that all figures of the rig may play. The other files are for single figures.</summary>
    public string SharedFile => $"art/clips/{rig.Name}.json";

    public IEnumerable<string> Names => definitions.Keys;

    /// <summary>Whether all clips could be read. If not, a missing clip may be one of the unreadable ones.</summary>
    public bool IsComplete => areFilesValid && loadedClips.Values.All(clip => clip != null);

    /// <summary>Returns a clip; null if it doesn't exist or can't be read.</summary>
    public ClipSource? Find(string name) => definitions.ContainsKey(name) ? loadedClips.GetOrAdd(name, TryRead) : null;

    void Collect(string file)
    {
        bool isValid = sources.ReadJson(file, clips =>
        {
            foreach (var clip in clips.EnumerateObject())
            {
                if (!definitions.TryAdd(clip.Name, (file, clip.Value)))
                    sources.Faults.Add(file, $"duplicate clip {clip.Name}");
            }
        });
        if (!isValid)
            areFilesValid = false;
    }

    ClipSource? TryRead(string name)
    {
        try
        {
            return Read(name);
        }
        catch (Exception error) when (Sources.IsStructureError(error))
        {
            sources.Faults.Add(definitions[name].File, $"{name}: unexpected structure: {error.Message}");
            return null;
        }
    }

    ClipSource? Read(string name)
    {
        var (file, data) = definitions[name];

        void Report(string reason) => sources.Faults.Add(file, $"{name}: {reason}");

        foreach (string unknown in data.EnumerateObject().Select(it => it.Name).Except(knownProperties))
            Report($"unknown property \"{unknown}\"");

        if (FindChain(data, Report) is not { } chain)
            return null;

        string? baseName = chain.Count > 1 ? data.GetProperty("like").GetString() : null;
        // the faults of the other clip are reported under its own name
        if (baseName != null && Find(baseName) == null)
            return null;

        float seconds = FindInChain("time")?.GetSingle() ?? 0;
        if (seconds <= 0)
        {
            Report("the time must be above 0");
            return null;
        }

        var tracks = ReadTracks(chain, Report);
        var events = FindInChain("events")?.EnumerateArray().Select(it => ReadEvent(it, Report)).ToArray() ?? [];
        var bakedClip = new BakedClip(
            $"{rig.Name}/{name}",
            Loop: FindInChain("loop")?.GetBoolean() ?? false,
            Stride: FindInChain("stride")?.GetSingle() ?? 0,
            LoopStart: FindInChain("again")?.GetSingle(),
            IsClippedAtGround: FindInChain("cut")?.GetBoolean() ?? false,
            events,
            tracks);
        return new ClipSource(file, name, baseName, seconds, bakedClip);

        // a clip inherits what it doesn't define itself
        JsonElement? FindInChain(string property)
        {
            foreach (var clip in chain)
            {
                if (clip.TryGetProperty(property, out var value))
                    return value;
            }

            return null;
        }
    }

    /// <summary>Returns a clip and those from which it inherits, the nearest first; null if one of them is missing.</summary>
    List<JsonElement>? FindChain(JsonElement data, Action<string> report)
    {
        var chain = new List<JsonElement> { data };
        while (chain[^1].TryGetProperty("like", out var like))
        {
            if (!definitions.TryGetValue(like.GetString()!, out var other) || chain.Count == MaxChainLength)
            {
                if (areFilesValid)
                    report($"\"like\" refers to \"{like.GetString()}\", which doesn't exist or is based on this clip");

                return null;
            }

            chain.Add(other.Data);
        }

        return chain;
    }

    /// <summary>Reads the tracks of a chain. Each comes from the first clip that has it.</summary>
    Dictionary<string, BakedKey[]> ReadTracks(List<JsonElement> chain, Action<string> report)
    {
        var tracks = new SortedDictionary<string, BakedKey[]>(StringComparer.Ordinal);
        foreach (var layer in chain)
        {
            if (layer.TryGetProperty("tracks", out var own))
            {
                foreach (var track in own.EnumerateObject().Where(track => !tracks.ContainsKey(track.Name)))
                    tracks[track.Name] = ReadTrack(track.Name, track.Value, report);
            }

            // the other clips' faults are reported under their own names
            report = delegate { };
        }

        return new Dictionary<string, BakedKey[]>(tracks);
    }

    // such as [0.4, "freeze"]
    static BakedEvent ReadEvent(JsonElement data, Action<string> report)
    {
        string kind = data[1].GetString()!;
        if (kind is not ("event" or "freeze"))
            report($"unknown event \"{kind}\"");

        return new BakedEvent(data[0].GetSingle(), kind == "freeze");
    }

    // such as "head.r": [[0, 3], [0.5, 0, "line"], [1, 3]]
    BakedKey[] ReadTrack(string name, JsonElement data, Action<string> report)
    {
        string[] parts = name.Split('.');
        string part = parts[0];
        string channel = parts[^1];
        // a rig without bones is that of an object, whose parts FigureBaker checks
        bool isInRig = rig.Bones.Length == 0 || part == "root" || rig.Bones.Any(bone => bone.Id == part);
        if (parts.Length != 2 || !Channel.IsKnown(channel))
            report($"unknown channel \"{name}\"");
        else if (!isInRig)
            report($"moves {part}, which the rig {rig.Name} doesn't have");

        var keys = new List<BakedKey>();
        foreach (var key in data.EnumerateArray())
        {
            string? easeName = key.GetArrayLength() > 2 ? key[2].GetString() : null;
            var ease = KeyEase.Smooth;
            if (easeName != null && !eases.TryGetValue(easeName, out ease))
                report($"unknown ease \"{easeName}\" in {name}");

            float time = key[0].GetSingle();
            bool isAfterLast = keys.Count == 0 || time > keys[^1].Time;
            if (!isAfterLast || time is < 0 or > 1)
                report($"the times of {name} must increase from 0 to 1");

            float value = Channel.Convert(channel, key[1].GetSingle());
            keys.Add(new BakedKey(time, value, ease));
        }

        return [.. keys];
    }
}
