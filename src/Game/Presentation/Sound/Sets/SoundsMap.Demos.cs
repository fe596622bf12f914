/*
 * Plays the sounds of the skill scenes, one method for each clip. PlayCommon gets a function that
 * picks SourceGuiAddit from SoundsCommon, because SoundsMap has no audio source of its own. That
 * source also serves the map's messages, the garage and the wheel, so the scenes have no channel
 * to themselves.
 */
namespace Skelmoor;

/// <summary>Sounds of the small scenes in which people show their skills on their cards.</summary>
public sealed partial class SoundsMap
{
    /// <summary>
    /// These are instance fields, so they load with each SoundsMap, whether or not a scene is
    /// shown.
    /// </summary>
    readonly SoundClip soundDemoMeleeImpact = LoadByFieldName();
    readonly SoundClip soundDemoMeleeLarge = LoadByFieldName();
    readonly SoundClip soundDemoMeleeMedium = LoadByFieldName();
    readonly SoundClip soundDemoMeleeShort = LoadByFieldName();
    readonly SoundClip soundDemoJailer = LoadByFieldName();
    readonly SoundClip soundDemoFlamethrower = LoadByFieldName();
    readonly SoundClip soundDemoSaw = LoadByFieldName();
    readonly SoundClip soundDemoMedkitMedicFall = LoadByFieldName();
    readonly SoundClip soundDemoMedkitFall = LoadByFieldName();
    readonly SoundClip soundDemoMolotov = LoadByFieldName();
    readonly SoundClip soundDemoMechFall = LoadByFieldName();
    readonly SoundClip soundDemoWelding = LoadByFieldName();

    public void PlayDemoMeleeImpact() => PlayCommon(soundDemoMeleeImpact, common => common.SourceGuiAddit);

    public void PlayDemoMeleeLarge() => PlayCommon(soundDemoMeleeLarge, common => common.SourceGuiAddit);

    public void PlayDemoMeleeMedium() => PlayCommon(soundDemoMeleeMedium, common => common.SourceGuiAddit);

    public void PlayDemoMeleeShort() => PlayCommon(soundDemoMeleeShort, common => common.SourceGuiAddit);

    public void PlayDemoJailer() => PlayCommon(soundDemoJailer, common => common.SourceGuiAddit);

    /// <summary>
    /// The caller passes no source that it could stop later, unlike with PlayFlamethrower in
    /// SoundsBattle.
    /// </summary>
    public void PlayDemoFlamethrower() => PlayCommon(soundDemoFlamethrower, common => common.SourceGuiAddit);

    public void PlayDemoSaw() => PlayCommon(soundDemoSaw, common => common.SourceGuiAddit);

    public void PlayDemoMedkitMedicFall() => PlayCommon(soundDemoMedkitMedicFall, common => common.SourceGuiAddit);

    public void PlayDemoMedkitFall() => PlayCommon(soundDemoMedkitFall, common => common.SourceGuiAddit);

    public void PlayDemoMolotov() => PlayCommon(soundDemoMolotov, common => common.SourceGuiAddit);

    public void PlayDemoMechFall() => PlayCommon(soundDemoMechFall, common => common.SourceGuiAddit);

    /// <summary>
    /// SoundsBattle has a field of the same name for PlayWelding, which skips a source that is
    /// playing; this call makes no such request.
    /// </summary>
    public void PlayDemoWelding() => PlayCommon(soundDemoWelding, common => common.SourceGuiAddit);
}
