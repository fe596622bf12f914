namespace Skelmoor;

/// <summary>Sounds of the small scenes in which people show their skills on their cards.</summary>
public sealed partial class SoundsMap
{
    readonly SoundClip soundDemoMeleeImpact = LoadClip();
    readonly SoundClip soundDemoMeleeLarge = LoadClip();
    readonly SoundClip soundDemoMeleeMedium = LoadClip();
    readonly SoundClip soundDemoMeleeShort = LoadClip();
    readonly SoundClip soundDemoJailer = LoadClip();
    readonly SoundClip soundDemoFlamethrower = LoadClip();
    readonly SoundClip soundDemoSaw = LoadClip();
    readonly SoundClip soundDemoMedkitMedicFall = LoadClip();
    readonly SoundClip soundDemoMedkitFall = LoadClip();
    readonly SoundClip soundDemoMolotov = LoadClip();
    readonly SoundClip soundDemoMechFall = LoadClip();
    readonly SoundClip soundDemoWelding = LoadClip();

    public void PlayDemoMeleeImpact() => PlayCommon(soundDemoMeleeImpact, static common => common.SourceGuiAddit);

    public void PlayDemoMeleeLarge() => PlayCommon(soundDemoMeleeLarge, static common => common.SourceGuiAddit);

    public void PlayDemoMeleeMedium() => PlayCommon(soundDemoMeleeMedium, static common => common.SourceGuiAddit);

    public void PlayDemoMeleeShort() => PlayCommon(soundDemoMeleeShort, static common => common.SourceGuiAddit);

    public void PlayDemoJailer() => PlayCommon(soundDemoJailer, static common => common.SourceGuiAddit);

    public void PlayDemoFlamethrower() => PlayCommon(soundDemoFlamethrower, static common => common.SourceGuiAddit);

    public void PlayDemoSaw() => PlayCommon(soundDemoSaw, static common => common.SourceGuiAddit);

    public void PlayDemoMedkitMedicFall() => PlayCommon(soundDemoMedkitMedicFall, static common => common.SourceGuiAddit);

    public void PlayDemoMedkitFall() => PlayCommon(soundDemoMedkitFall, static common => common.SourceGuiAddit);

    public void PlayDemoMolotov() => PlayCommon(soundDemoMolotov, static common => common.SourceGuiAddit);

    public void PlayDemoMechFall() => PlayCommon(soundDemoMechFall, static common => common.SourceGuiAddit);

    public void PlayDemoWelding() => PlayCommon(soundDemoWelding, static common => common.SourceGuiAddit);
}
