namespace Skelmoor;

/// <summary>
/// Plays sounds of one kind that follow each other quickly, such as blows. They are shuffled: each is played once before any repeats, and
/// never twice in a row. All audio sources on the same object take turns.
/// </summary>
public sealed class SoundList : Component
{
    /// <summary>What to do if every source is busy: play nothing, use a random source, or use the one that has played longest.</summary>
    public enum OverflowBehaviour { IgnoreRequest, UseRandom, UseWithMaxTime }

    public delegate void PlaySoundCallback(AudioSource source, SoundClip clip, bool loop, bool checkAlreadyPlaying);

    /// <summary>The clips that are still to come in this round.</summary>
    readonly List<SoundClip> availableClips = [];
    List<AudioSource> sources = [];
    PlaySoundCallback playCallback = null!;
    SoundClip? lastPlayedClip;

    /// <summary>The last clip of the previous round, excluded from the new round's first choice.</summary>
    SoundClip? availableClipToRestore;

    /// <summary>
    /// Raised at each sound, for developer tools, with a mark for each clip: "P" is playing, "+" is still to come in this round, "-" isn't.
    /// </summary>
    public static event Action<SoundList, string>? Played;

    public SoundClip[] Clips { get; init; } = [];
    public OverflowBehaviour Overflow { get; init; }

    /// <summary>Whether each sound gets a random pitch between the two limits.</summary>
    public bool HasRandomPitch { get; init; }
    public float MinPitch { get; init; } = 1;
    public float MaxPitch { get; init; } = 1;

    public void Init(PlaySoundCallback playSoundCallback)
    {
        if (Clips.Length == 0)
            throw new InvalidOperationException($"SoundList has no audio clips: {Object}");

        sources = Object.GetInChildren<AudioSource>(includeInactive: true);
        if (sources.Count == 0)
            throw new InvalidOperationException($"SoundList has no audio sources: {Object}");

        playCallback = playSoundCallback;
        availableClips.Clear();
        ResetAvailable();
    }

    /// <param name="overrideClip">played instead of a random one</param>
    public void PlaySound(SoundClip? overrideClip = null)
    {
        if (ChooseSource() is not { } source)
            return;

        var clip = overrideClip ?? TakeRandomClip();
        if (HasRandomPitch)
            source.Pitch = float.Lerp(MinPitch, MaxPitch, GameRandom.Shared.NextSingle());

        lastPlayedClip = clip;
        playCallback(source, clip, loop: false, checkAlreadyPlaying: false);
        Played?.Invoke(this, string.Join(' ', Clips.Select(it => GetMark(it, playingClip: clip))));
    }

    string GetMark(SoundClip clip, SoundClip playingClip)
    {
        if (clip == playingClip)
            return "P";

        return availableClips.Contains(clip) ? "+" : "-";
    }

    AudioSource? ChooseSource()
    {
        if (sources.Find(source => !source.IsPlaying) is { } free)
            return free;

        return Overflow switch
        {
            OverflowBehaviour.IgnoreRequest => null,
            OverflowBehaviour.UseRandom => sources.GetRandomElement(),
            OverflowBehaviour.UseWithMaxTime => sources.MaxBy(source => source.Time),
            _ => throw new NotImplementedException("OverflowBehaviour not implemented: " + Overflow),
        };
    }

    SoundClip TakeRandomClip()
    {
        if (availableClips.Count == 0)
            ResetAvailable();

        int index = GameRandom.Shared.Next(availableClips.Count);
        var clip = availableClips[index];
        availableClips.RemoveAt(index);

        if (availableClipToRestore != null)
        {
            availableClips.Add(availableClipToRestore);
            availableClipToRestore = null;
        }

        return clip;
    }

    /// <summary>Starts a new round with all clips.</summary>
    public void ResetAvailable()
    {
        availableClips.AddRange(Clips);
        if (lastPlayedClip != null && availableClips.Count > 1 && availableClips.Remove(lastPlayedClip))
            availableClipToRestore = lastPlayedClip;
    }
}
