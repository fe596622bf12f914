namespace Skelmoor;

/// <summary>The sounds of buttons, windows and rewards, loaded while sound is on. Other sets also use its public sources.</summary>
public sealed class SoundsCommon(SceneObject home) : SoundSet
{
    readonly AudioSource sourceShowMenu = Source(home);
    readonly AudioSource sourceRewardExplosion = Source(home);
    readonly AudioSource sourceRewardCounting = Source(home);
    readonly AudioSource sourceTest = Source(home);
    readonly AudioSource sourcePooh = Source(home);

    readonly SoundClip[] soundsButtonTap = Clips();
    readonly SoundClip[] soundsMenuShow = Clips();
    readonly SoundClip soundRewardExplosion = Clip();
    readonly SoundClip[] soundsRewardGained = Clips();
    readonly SoundClip[] soundsRewardCounting = Clips();
    readonly SoundClip soundTestBZZ = Clip();
    readonly SoundClip soundBusDoorsOpen = Clip();
    readonly SoundClip soundBusDoorsClose = Clip();
    readonly SoundClip soundPooh = Clip();
    readonly SoundClip soundJingle = Clip();

    public AudioSource SourceLoot { get; } = Source(home);
    public AudioSource SourceGuiAddit { get; } = Source(home);
    public AudioSource SourcePack { get; } = Source(home);
    public AudioSource SourceMusicLoop { get; } = Source(home);

    public void ButtonTap() => PlayAny(soundsButtonTap, SourceLoot);

    public void MenuShow() => PlayAny(soundsMenuShow, sourceShowMenu);

    public void RewardExplosion() => Play(soundRewardExplosion, sourceRewardExplosion);

    public void RewardGained() => PlayAny(soundsRewardGained, SourceGuiAddit);

    public void PlayRewardMenuCounting() => PlayAny(soundsRewardCounting, sourceRewardCounting);

    /// <summary>Plays a test sound, which the game itself never uses.</summary>
    public void PlayTestBZZ() => Play(soundTestBZZ, sourceTest);

    public void PlayBusDoors(AudioSource source, bool areDoorsOpen) => Play(areDoorsOpen ? soundBusDoorsOpen : soundBusDoorsClose, source);

    /// <summary>Plays the jingle that opens a radio advert.</summary>
    public void PlayJingle() => Play(soundJingle, SourcePack);

    /// <summary>Plays the bang of confetti.</summary>
    public void PlayPooh() => Play(soundPooh, sourcePooh);
}
