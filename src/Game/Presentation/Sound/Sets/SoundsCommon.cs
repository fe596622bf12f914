namespace Skelmoor;

/// <summary>The sounds of buttons, windows and rewards, there as long as sound is on; and sources that other sets borrow.</summary>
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

    /// <summary>For trying the loudspeaker; the game has no occasion for it.</summary>
    public void PlayTestBZZ() => Play(soundTestBZZ, sourceTest);

    public void PlayBusDoors(AudioSource source, bool areDoorsOpen) => Play(areDoorsOpen ? soundBusDoorsOpen : soundBusDoorsClose, source);

    /// <summary>An advert on the wireless begins.</summary>
    public void PlayJingle() => Play(soundJingle, SourcePack);

    /// <summary>Confetti.</summary>
    public void PlayPooh() => Play(soundPooh, sourcePooh);
}
