namespace Skelmoor;

/// <summary>The sounds of a fight. Single units have their own source; crowds share those of the set.</summary>
public sealed partial class SoundsBattle(SceneObject home) : SoundSet
{
    readonly AudioSource sourceUseMedkit = BattleSource(home);
    readonly AudioSource sourceBuff = BattleSource(home);
    readonly AudioSource sourceZombieDeath = BattleSource(home);
    readonly AudioSource sourceBigZombieDeath = BattleSource(home);
    readonly AudioSource sourceRising = BattleSource(home);
    readonly AudioSource sourceHumanDeath = BattleSource(home);
    readonly AudioSource sourceZombieAttack = BattleSource(home);
    readonly AudioSource sourceHumanAttack = BattleSource(home);
    readonly AudioSource sourceBarrel = BattleSource(home);
    readonly AudioSource sourceVanKick = BattleSource(home);
    readonly AudioSource sourceBattleEffects = BattleSource(home);
    readonly AudioSource sourceFinalWave = BattleSource(home);

    // Not battle sources, because these are also heard during a pause and after the end.
    readonly AudioSource sourcePrintText = Source(home);
    readonly AudioSource[] sourcesStars = [Source(home), Source(home), Source(home)];

    readonly SoundList soundsMeleeAttacksHumans =
        List(home, BattleSource, 4, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.06f);
    readonly SoundList soundsObjectHit = List(home, BattleSource, 3, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.06f);
    readonly SoundClip[] soundsBarricadeHit = Clips();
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
