using System.Runtime.CompilerServices;

namespace Skelmoor;

/// <summary>
/// Sounds that are loaded together. A set has a field for each clip, with the same name as the file, and a method for each occasion. Its
/// audio sources are created before the set itself.
/// </summary>
public abstract class SoundSet : Component
{
    const int MaxSimultaneous = 3;
    const float PitchRange = 0.04f;

    public static SoundManager Manager => SoundManager.Instance!;

    /// <summary>Reads the clip with the field's name.</summary>
    protected static SoundClip LoadByFieldName([CallerMemberName] string field = "") => SoundFiles.Get(field);

    /// <summary>Reads all takes of the sound with the field's name.</summary>
    protected static SoundClip[] LoadTakesByFieldName([CallerMemberName] string field = "") => SoundFiles.GetTakes(field);

    protected static AudioSource AddSource(SceneObject owner) => owner.Add(new AudioSource { Group = SoundManager.MasterSoundGroup });

    /// <summary>Adds a source that is silent during a battle's pause and becomes quiet after the battle.</summary>
    protected static AudioSource AddBattleSource(SceneObject owner) =>
        owner.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });

    /// <summary>Creates a list of the takes with the field's name, with its own sources.</summary>
    /// <param name="source">creates one source</param>
    /// <param name="pitchRange">maximum random deviation from the clip's pitch</param>
    protected static SoundList CreateList(SceneObject owner, Func<SceneObject, AudioSource> source, int sources,
        SoundList.OverflowBehaviour overflow, float pitchRange = 0, [CallerMemberName] string field = "") =>
        CreateList(new SceneObject(field, owner), LoadTakesByFieldName(field), source, sources, overflow, pitchRange);

    /// <param name="owner">an object without other audio sources</param>
    protected static SoundList CreateList(SceneObject owner, SoundClip[] clips, Func<SceneObject, AudioSource> source, int sources,
        SoundList.OverflowBehaviour overflow, float pitchRange)
    {
        for (int i = 0; i < sources; i++)
            source(owner);

        return owner.Add(new SoundList
        {
            Clips = clips,
            Overflow = overflow,
            HasRandomPitch = pitchRange > 0,
            MinPitch = 1 - pitchRange,
            MaxPitch = 1 + pitchRange,
        });
    }

    protected static void Play(SoundClip? clip, AudioSource source, bool loop = false, bool checkAlreadyPlaying = false) =>
        Manager.PlaySound(source, clip, loop, checkAlreadyPlaying);

    /// <summary>
    /// Plays a random take other than the last one, with a slightly random pitch. Does nothing if several are already playing or one has
    /// only just started, because another would hardly be heard.
    /// </summary>
    protected static void PlayRandom(SoundClip[] takes, AudioSource source, bool checkAlreadyPlaying = false)
    {
        bool hasJustBegun = source.IsPlaying && source.Time < SoundManager.MinRepeatSeconds && takes.Contains(source.Clip);
        if (source.RingingCount >= MaxSimultaneous || hasJustBegun)
            return;

        int next = ChooseOther(Array.IndexOf(takes, source.Clip), takes.Length);
        source.Pitch = 1 + PitchRange * (2 * GameRandom.Shared.NextSingle() - 1);
        Play(takes[next], source, checkAlreadyPlaying: checkAlreadyPlaying);

        // The new sound keeps its pitch, but the source may play others.
        source.Pitch = 1;
    }

    /// <summary>Returns a random index other than the last one, unless there is no other.</summary>
    /// <param name="last">-1 if there is none</param>
    static int ChooseOther(int last, int count)
    {
        if (last < 0 || count == 1)
            return GameRandom.Shared.Next(count);

        int stepsAhead = 1 + GameRandom.Shared.Next(count - 1);
        return (last + stepsAhead) % count;
    }

    /// <summary>Plays a sound on a source shared by all sets.</summary>
    protected static void PlayCommon(SoundClip? clip, Func<SoundsCommon, AudioSource> source) =>
        SoundManager.TryPlayOn<SoundsCommon>(common => Play(clip, source(common)));
}
