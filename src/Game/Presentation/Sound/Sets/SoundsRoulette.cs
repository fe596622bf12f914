/*
 * Plays the wheel's sounds: the roll on its own source, the lever's clicks through a list with
 * three, and the rest on SourceGuiAddit, so the roll and the clicks don't compete with the
 * interface.
 */
namespace Skelmoor;

/// <summary>The sounds of the daily wheel.</summary>
public sealed class SoundsRoulette(SceneObject owner) : SoundSet
{
    readonly AudioSource sourceRoll = AddSource(owner);
    /// <summary>
    /// If all three sources are busy, the next click takes the one that has played longest.
    /// </summary>
    readonly SoundList soundsRouletteClicks = CreateList(owner, AddSource, sources: 3, SoundList.OverflowBehaviour.UseWithMaxTime);
    readonly SoundClip soundRouletteStart = LoadByFieldName();
    readonly SoundClip soundRouletteRoll = LoadByFieldName();
    readonly SoundClip soundRouletteWin = LoadByFieldName();
    readonly SoundClip soundRouletteLight = LoadByFieldName();

    /// <summary>
    /// Until Init the list has no sources, so a click would be silent.
    /// </summary>
    protected override void OnCreate() => soundsRouletteClicks.Init(Manager.PlaySound);

    public void PlayRouletteStart() => PlayCommon(soundRouletteStart, common => common.SourceGuiAddit);

    public void PlayRouletteRoll() => Play(soundRouletteRoll, sourceRoll);

    public void PlayRouletteWin() => PlayCommon(soundRouletteWin, common => common.SourceGuiAddit);

    public void PlayRouletteLight() => PlayCommon(soundRouletteLight, common => common.SourceGuiAddit);

    public void PlayRouletteLeverClick() => soundsRouletteClicks.PlaySound();
}
