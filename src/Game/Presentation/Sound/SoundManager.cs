namespace Skelmoor;

/// <summary>
/// Plays all sound effects. Callers request a set by type and say what to play: <c>SoundManager.TryPlayOn&lt;SoundsBattle&gt;(it =>
/// it.BarrelHit())</c>. This does nothing while sound is off or blocked, or in fights without a window, where there is no manager.
/// </summary>
public sealed partial class SoundManager : Component, IFrameHandler
{
    /// <summary>The sound sets, each with a bundle of that name.</summary>
    public enum SoundBundle
    {
        None, SoundsBattle, SoundsBusUpgrade, SoundsCommon, SoundsMap, SoundsRoulette, SoundsZombiepedia, SoundsRain, SoundsSandstorm,
        SoundsPlace,
    }

    /// <summary>Maps a set's type to its bundle.</summary>
    static class BundleLookup<T>
    {
        public static readonly SoundBundle Key = EnumUtils.Parse<SoundBundle>(typeof(T).Name);
    }

    /// <summary>Volumes in decibels.</summary>
    public const float MixerMuteVolume = MixerGroup.Silence;
    public const float MixerNormalVolume = 0;

    /// <summary>Minimum seconds before a source may repeat the same sound.</summary>
    public const double MinRepeatSeconds = 0.04;

    /// <summary>
    /// Sounds shorter than this, in seconds, play to their end after their object is destroyed: a shot does, an engine doesn't.
    /// </summary>
    const double MaxDetachedSeconds = 3;

    public static readonly MixerGroup MasterSoundGroup = new("Master", AudioPlayer.MasterGroup);
    public static readonly MixerGroup BattleSoundGroup = new("Battle", MasterSoundGroup);

    /// <summary>The group of <see cref="SoundsPlace"/>.</summary>
    public static readonly MixerGroup AmbientSoundGroup = new("Place", BattleSoundGroup);

    readonly Dictionary<SoundBundle, SoundSet> bundleToInstance = [];

    /// <summary>Starts each sound requested with <see cref="PlayAmbient"/>, by its bundle.</summary>
    readonly Dictionary<SoundBundle, Action> ambientSounds = [];

    /// <summary>The indices from which <see cref="GetRandomArrayElement"/> picks. Reused, so that it doesn't allocate memory.</summary>
    readonly List<int> possibleSounds = [];
    LinearFade? currentMasterFade;
    int suspendSoundsCounter;

    public static SoundManager? Instance { get; private set; }

    public AssetBundleLoader<SoundBundle, Template> SoundBundles { get; } = new("sounds");

    public static bool IsSoundOn => Settings.Instance.LocalSave.IsSoundOn;

    /// <summary>Whether <see cref="SoundsCommon.SourceGuiAddit"/> is playing. The start of a mission waits for its end.</summary>
    public bool CommonGuiAdditPlaying =>
        bundleToInstance.GetValueOrDefault(SoundBundle.SoundsCommon) is SoundsCommon { SourceGuiAddit.IsPlaying: true };

    protected override void OnCreate()
    {
        if (Instance.Exists())
        {
            Object.Destroy();
            return;
        }

        Instance = this;
        Object.Persistent = true;
        SetMasterVolume(MixerNormalVolume);
        ResetBattleSounds();
    }

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
    }

    public void Init()
    {
        Object.Active = true;
        if (!IsSoundOn)
            return;

        Load<SoundsCommon>();
        PlayAmbientSounds();
    }

    void PlayAmbientSounds()
    {
        foreach (var play in ambientSounds.Values)
            play();
    }

    /// <summary>Whether sound is switched on and no advert is playing.</summary>
    public bool CanPlaySound() => IsSoundOn && suspendSoundsCounter < 1;

    /// <summary>Calls the action with the set of that type, loading it if needed. Does nothing while sound is off or blocked.</summary>
    public static void TryPlayOn<T>(Action<T> playAction) where T : SoundSet
    {
        if (TryGetSoundManager<T>() is { } set)
            playAction(set);
    }

    /// <summary>Returns the set of that type, loading it if needed; null while sound is off or blocked.</summary>
    public static T? TryGetSoundManager<T>() where T : SoundSet =>
        Instance is { } manager && manager.CanPlaySound() ? manager.Load<T>() : null;

    /// <summary>
    /// Starts a sound that continues until its set is unloaded, such as rain. The action is called now, and again whenever sound is
    /// switched on or unblocked, so it must not restart a playing source.
    /// </summary>
    public static void PlayAmbient<T>(Action<T> play) where T : SoundSet
    {
        Instance?.ambientSounds[BundleLookup<T>.Key] = () => TryPlayOn(play);
        TryPlayOn(play);
    }

    T Load<T>() where T : SoundSet
    {
        var bundle = BundleLookup<T>.Key;
        if (!CanPlaySound())
            Log.Warning("Loading sound bundle but can't play sound now: " + bundle);

        if (bundleToInstance.TryGetValue(bundle, out var loaded) && loaded.IsValid())
            return (T)loaded;

        var set = SoundBundles.LoadBundle(bundle).Create(Object).Require<T>();
        set.Object.Add(new SoundStorageDestroy(bundle, set, bundleToInstance, SoundBundles));
        bundleToInstance[bundle] = set;

        return set;
    }

    public void UnLoad(SoundBundle bundle)
    {
        ambientSounds.Remove(bundle);
        if (bundleToInstance.TryGetValue(bundle, out var set))
            set.Object.Destroy();
    }

    /// <summary>Unloads all sets after sound was switched off.</summary>
    public void UnloadAll()
    {
        foreach (var set in bundleToInstance.Values.ToArray())
            set.Object.Destroy();
    }

    /// <summary>Plays a clip on a source. The source's previous sound rings out at the same time.</summary>
    /// <param name="checkAlreadyPlaying">whether to do nothing if the source is already playing</param>
    public void PlaySound(AudioSource source, SoundClip? clip, bool loop, bool checkAlreadyPlaying)
    {
        if (!CanPlaySound() || checkAlreadyPlaying && source.IsPlaying)
            return;

        // Two identical sounds at once would only be louder.
        if (clip != null && source.IsPlaying && source.Clip == clip && source.Time < MinRepeatSeconds)
            return;

        if (string.IsNullOrEmpty(source.Group?.Name))
            Log.Warning($"AudioSource {source.Object} has no output mixer group");

        source.RingOut();
        source.OutlivesObject = !loop && clip?.Length < MaxDetachedSeconds;
        source.Clip = clip;
        source.Volume = 1;
        source.Loop = loop;
        ApplyPan(source);
        source.Play();
    }

    /// <param name="forcePlaying">whether to take the first source if none is free</param>
    public void PlayOnFreeAudioSource(IReadOnlyList<AudioSource> audioSources, SoundClip? audioClip, bool forcePlaying)
    {
        var chosenSource = audioSources.FirstOrDefault(source => !source.IsPlaying);
        if (chosenSource == null && forcePlaying)
            chosenSource = audioSources[0];
        if (chosenSource != null)
            PlaySound(chosenSource, audioClip, loop: false, checkAlreadyPlaying: false);
    }

    /// <summary>Returns a random sound other than the last one, unless there is no other.</summary>
    /// <param name="lastPlayedSoundIndex">kept by the caller; -1 at first</param>
    public SoundClip? GetRandomArrayElement(IReadOnlyList<SoundClip> soundList, ref int lastPlayedSoundIndex)
    {
        possibleSounds.Clear();
        for (int i = 0; i < soundList.Count; i++)
        {
            if (i != lastPlayedSoundIndex || soundList.Count == 1)
                possibleSounds.Add(i);
        }

        if (possibleSounds.Count == 0)
            return null;

        lastPlayedSoundIndex = possibleSounds.GetRandomElement();
        return soundList[lastPlayedSoundIndex];
    }

    public static void StopPlaying(AudioSource source) => source.Stop();

    public static void SetBattleMixerGroupToSource(AudioSource source) => source.Group = BattleSoundGroup;

    public static void SetMasterMixerGroupToSource(AudioSource source) => source.Group = MasterSoundGroup;

    /// <summary>
    /// Blocks new sounds, for example during an advert, until <see cref="DecreaseSuspendSoundsCounter"/> has been called equally often.
    /// </summary>
    public void IncreaseSuspendSoundsCounter() => suspendSoundsCounter++;

    /// <summary>Ends one block of new sounds. They play again once no block is left.</summary>
    public void DecreaseSuspendSoundsCounter()
    {
        if (suspendSoundsCounter == 0)
            throw new InvalidOperationException("SoundManager, suspendSoundsCounter is 0");

        suspendSoundsCounter--;
        if (CanPlaySound())
            PlayAmbientSounds();
    }

    public void SetMasterVolume(float v) => MasterSoundGroup.Decibels = v;

    public void FadeInMaster(float duration) => ApplyMasterFadeSettings(new(duration, MixerMuteVolume, MixerNormalVolume));

    public void FadeOutMaster(float duration) => ApplyMasterFadeSettings(new(duration, MixerNormalVolume, MixerMuteVolume));

    /// <param name="fadeSettings">in decibels; null stops the current fade</param>
    public void ApplyMasterFadeSettings(AudioPlayer.FadeSettings? fadeSettings)
    {
        currentMasterFade = fadeSettings == null ? null : new LinearFade(fadeSettings);
        UpdateMasterFade();
    }

    public void OnFrame()
    {
        Mixer.IsMuted = !IsSoundOn && !Settings.Instance.LocalSave.IsMusicOn;
        UpdateMasterFade();
        UpdatePans();
    }

    void UpdateMasterFade()
    {
        if (currentMasterFade is not { } fade)
            return;

        if (fade.IsFinished)
            currentMasterFade = null;

        SetMasterVolume(fade.Value);
    }
}
