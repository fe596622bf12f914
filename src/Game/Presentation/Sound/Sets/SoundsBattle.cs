namespace Skelmoor;

/// <summary>The sounds of a fight. Single units have their own source; crowds share those of the set.</summary>
public sealed partial class SoundsBattle(SceneObject home) : SoundSet
{
    readonly AudioSource sourceUseMedkit = AddBattleSource(home);
    readonly AudioSource sourceBuff = AddBattleSource(home);
    readonly AudioSource sourceZombieDeath = AddBattleSource(home);
    readonly AudioSource sourceBigZombieDeath = AddBattleSource(home);
    readonly AudioSource sourceRising = AddBattleSource(home);
    readonly AudioSource sourceHumanDeath = AddBattleSource(home);
    readonly AudioSource sourceZombieAttack = AddBattleSource(home);
    readonly AudioSource sourceHumanAttack = AddBattleSource(home);
    readonly AudioSource sourceBarrel = AddBattleSource(home);
    readonly AudioSource sourceVanKick = AddBattleSource(home);
    readonly AudioSource sourceBattleEffects = AddBattleSource(home);
    readonly AudioSource sourceFinalWave = AddBattleSource(home);

    // Not battle sources, because these are also heard during a pause and after the end.
    readonly AudioSource sourcePrintText = AddSource(home);
    readonly AudioSource[] sourcesStars = [AddSource(home), AddSource(home), AddSource(home)];

    readonly SoundList soundsMeleeAttacksHumans =
        List(home, AddBattleSource, 4, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.06f);
    readonly SoundList soundsObjectHit = List(home, AddBattleSource, 3, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.06f);
    readonly SoundClip[] soundsBarricadeHit = LoadClips();
    int lastBarricadeHitSoundPlayed = -1;

    protected override void OnCreate()
    {
        soundsMeleeAttacksHumans.Init(Manager.PlaySound);
        soundsObjectHit.Init(Manager.PlaySound);
        soundsCheerMan.Init(Manager.PlaySound);
        soundsCheerWoman.Init(Manager.PlaySound);
        soundsRunning.Init(Manager.PlaySound);
    }

    /// <summary>Plays a blow against a base on one of its sources, unless all are busy.</summary>
    public void BarricadeAttacked(IReadOnlyList<AudioSource> audioSources)
    {
        var clip = Manager.GetRandomArrayElement(soundsBarricadeHit, ref lastBarricadeHitSoundPlayed);
        Manager.PlayOnFreeAudioSource(audioSources, clip, forcePlaying: false);
    }

    public void ObjectHit() => soundsObjectHit.PlaySound();
}
