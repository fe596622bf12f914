namespace Skelmoor;

/// <summary>The sounds of the daily wheel.</summary>
public sealed class SoundsRoulette(SceneObject home) : SoundSet
{
    readonly AudioSource sourceRoll = Source(home);
    readonly SoundList soundsRouletteClicks = List(home, Source, 3, SoundList.OverflowBehaviour.UseWithMaxTime);
    readonly SoundClip soundRouletteStart = Clip();
    readonly SoundClip soundRouletteRoll = Clip();
    readonly SoundClip soundRouletteWin = Clip();
    readonly SoundClip soundRouletteLight = Clip();

    protected override void OnCreate() => soundsRouletteClicks.Init(Manager.PlaySound);

    public void PlayRouletteStart() => PlayCommon(soundRouletteStart, static common => common.SourceGuiAddit);

    public void PlayRouletteRoll() => Play(soundRouletteRoll, sourceRoll);

    public void PlayRouletteWin() => PlayCommon(soundRouletteWin, static common => common.SourceGuiAddit);

    public void PlayRouletteLight() => PlayCommon(soundRouletteLight, static common => common.SourceGuiAddit);

    public void PlayRouletteLeverClick() => soundsRouletteClicks.PlaySound();
}
