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

    public void PlayDemoMeleeImpact() => PlayCommon(soundDemoMeleeImpact, common => common.SourceGuiAddit);

    public void PlayDemoMeleeLarge() => PlayCommon(soundDemoMeleeLarge, common => common.SourceGuiAddit);

    public void PlayDemoMeleeMedium() => PlayCommon(soundDemoMeleeMedium, common => common.SourceGuiAddit);

    public void PlayDemoMeleeShort() => PlayCommon(soundDemoMeleeShort, common => common.SourceGuiAddit);

    public void PlayDemoJailer() => PlayCommon(soundDemoJailer, common => common.SourceGuiAddit);

    public void PlayDemoFlamethrower() => PlayCommon(soundDemoFlamethrower, common => common.SourceGuiAddit);

    public void PlayDemoSaw() => PlayCommon(soundDemoSaw, common => common.SourceGuiAddit);

    public void PlayDemoMedkitMedicFall() => PlayCommon(soundDemoMedkitMedicFall, common => common.SourceGuiAddit);

    public void PlayDemoMedkitFall() => PlayCommon(soundDemoMedkitFall, common => common.SourceGuiAddit);

    public void PlayDemoMolotov() => PlayCommon(soundDemoMolotov, common => common.SourceGuiAddit);

    public void PlayDemoMechFall() => PlayCommon(soundDemoMechFall, common => common.SourceGuiAddit);

    public void PlayDemoWelding() => PlayCommon(soundDemoWelding, common => common.SourceGuiAddit);
}
