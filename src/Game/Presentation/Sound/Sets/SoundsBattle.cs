namespace Skelmoor;

/// <summary>The sounds of a fight. Single units have their own source; crowds share those of the set.</summary>
public sealed partial class SoundsBattle(SceneObject owner) : SoundSet
{
    readonly AudioSource sourceUseMedkit = AddBattleSource(owner);
    readonly AudioSource sourceBuff = AddBattleSource(owner);
    readonly AudioSource sourceZombieDeath = AddBattleSource(owner);
    readonly AudioSource sourceBigZombieDeath = AddBattleSource(owner);
    readonly AudioSource sourceRising = AddBattleSource(owner);
    readonly AudioSource sourceHumanDeath = AddBattleSource(owner);
    readonly AudioSource sourceZombieAttack = AddBattleSource(owner);
    readonly AudioSource sourceHumanAttack = AddBattleSource(owner);
    readonly AudioSource sourceBarrel = AddBattleSource(owner);
    readonly AudioSource sourceVanKick = AddBattleSource(owner);
    readonly AudioSource sourceBattleEffects = AddBattleSource(owner);
    readonly AudioSource sourceFinalWave = AddBattleSource(owner);

    // Not battle sources, because these are also heard during a pause and after the end.
    readonly AudioSource sourcePrintText = AddSource(owner);
    readonly AudioSource[] sourcesStars = [AddSource(owner), AddSource(owner), AddSource(owner)];

    readonly SoundList soundsMeleeAttacksHumans =
        CreateList(owner, AddBattleSource, sources: 4, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.06f);
    readonly SoundList soundsObjectHit =
        CreateList(owner, AddBattleSource, sources: 3, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.06f);
    readonly SoundClip[] soundsBarricadeHit = LoadTakesByFieldName();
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
