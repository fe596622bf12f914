namespace Skelmoor;

/// <summary>The sounds of buttons, windows and rewards, loaded while sound is on. Other sets also use its public sources.</summary>
public sealed class SoundsCommon(SceneObject owner) : SoundSet
{
    readonly AudioSource sourceShowMenu = AddSource(owner);
    readonly AudioSource sourceRewardExplosion = AddSource(owner);
    readonly AudioSource sourceRewardCounting = AddSource(owner);
    readonly AudioSource sourceTest = AddSource(owner);
    readonly AudioSource sourcePooh = AddSource(owner);

    readonly SoundClip[] soundsButtonTap = LoadTakesByFieldName();
    readonly SoundClip[] soundsMenuShow = LoadTakesByFieldName();
    readonly SoundClip soundRewardExplosion = LoadByFieldName();
    readonly SoundClip[] soundsRewardGained = LoadTakesByFieldName();
    readonly SoundClip[] soundsRewardCounting = LoadTakesByFieldName();
    readonly SoundClip soundTestBZZ = LoadByFieldName();
    readonly SoundClip soundBusDoorsOpen = LoadByFieldName();
    readonly SoundClip soundBusDoorsClose = LoadByFieldName();
    readonly SoundClip soundPooh = LoadByFieldName();
    readonly SoundClip soundJingle = LoadByFieldName();

    /// <summary>The source for loot, but also for clicks and some screens.</summary>
    public AudioSource SourceLoot { get; } = AddSource(owner);

    /// <summary>An additional source for sounds of the interface.</summary>
    public AudioSource SourceGuiAddit { get; } = AddSource(owner);

    /// <summary>The source for boxes with rewards, and for the jingle of adverts.</summary>
    public AudioSource SourcePack { get; } = AddSource(owner);
    public AudioSource SourceMusicLoop { get; } = AddSource(owner);

    public void ButtonTap() => PlayRandom(soundsButtonTap, SourceLoot);

    /// <summary>Plays the sound of a screen that opens, closes or turns a page.</summary>
    public void MenuShow() => PlayRandom(soundsMenuShow, sourceShowMenu);

    public void RewardExplosion() => Play(soundRewardExplosion, sourceRewardExplosion);

    public void RewardGained() => PlayRandom(soundsRewardGained, SourceGuiAddit);

    public void PlayRewardMenuCounting() => PlayRandom(soundsRewardCounting, sourceRewardCounting);

    /// <summary>Plays a test sound, which the game itself never uses.</summary>
    public void PlayTestBZZ() => Play(soundTestBZZ, sourceTest);

    public void PlayBusDoors(AudioSource source, bool areDoorsOpen) => Play(areDoorsOpen ? soundBusDoorsOpen : soundBusDoorsClose, source);

    /// <summary>Plays the jingle that opens a radio advert.</summary>
    public void PlayJingle() => Play(soundJingle, SourcePack);

    /// <summary>Plays the bang of confetti.</summary>
    public void PlayPooh() => Play(soundPooh, sourcePooh);
}
