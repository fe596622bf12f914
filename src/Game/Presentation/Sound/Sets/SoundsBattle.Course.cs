namespace Skelmoor;

/// <summary>Sounds of a battle's events: vehicles, finds, waves and the end.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip soundBusMoving = LoadByFieldName();
    readonly SoundClip soundBusSlows = LoadByFieldName();
    readonly SoundClip soundVanKick = LoadByFieldName();
    readonly SoundClip soundUseMedkit = LoadByFieldName();
    readonly SoundClip soundBuff = LoadByFieldName();
    readonly SoundClip soundSynergyBlink = LoadByFieldName();
    readonly SoundClip soundFinalWaveStart = LoadByFieldName();
    readonly SoundClip soundHeartbeat = LoadByFieldName();
    readonly SoundClip soundStar = LoadByFieldName();
    readonly SoundClip soundPVPStarWithoutWin = LoadByFieldName();
    readonly SoundClip[] soundsSheriffTalk = LoadTakesByFieldName();
    readonly SoundClip soundLoot = LoadByFieldName();
    readonly SoundClip soundBattleLoose = LoadByFieldName();
    readonly SoundClip soundCrows = LoadByFieldName();
    readonly SoundClip soundPVPReward = LoadByFieldName();
    readonly SoundClip soundPVPStartGong = LoadByFieldName();

    public void PlayBusSound(AudioSource source, CommonCar.State busState)
    {
        if (busState == CommonCar.State.Moving)
            Play(soundBusMoving, source);
        else if (busState == CommonCar.State.Slows)
            Play(soundBusSlows, source);
    }

    public void PlayVanKick() => Play(soundVanKick, sourceVanKick);

    public void UseMedkit() => Play(soundUseMedkit, sourceUseMedkit);

    public void BuffBattle() => Play(soundBuff, sourceBuff);

    public void PlaySynergyBlinkSound() => Play(soundSynergyBlink, sourceBattleEffects);

    public void PlayFinalWaveStart() => Play(soundFinalWaveStart, sourceFinalWave);

    /// <summary>Plays one heartbeat, for alarms and the last seconds of a countdown.</summary>
    public void PlayHeartbeat() => Play(soundHeartbeat, sourceFinalWave);

    public void Star() => Manager.PlayOnFreeAudioSource(sourcesStars, soundStar, forcePlaying: false);

    public void PVPStarWithoutWin() => Manager.PlayOnFreeAudioSource(sourcesStars, soundPVPStarWithoutWin, forcePlaying: false);

    /// <summary>Plays the sound of one typed letter.</summary>
    public void PlayPrintTextSound() => PlayRandom(soundsSheriffTalk, sourcePrintText);

    public void DoLoot() => PlayCommon(soundLoot, common => common.SourceLoot);

    public void PlayBattleLose() => PlayCommon(soundBattleLoose, common => common.SourceLoot);

    /// <summary>Plays the cries of crows taking off.</summary>
    public void FinalWave() => PlayCommon(soundCrows, common => common.SourceGuiAddit);

    public void PVPReward() => PlayCommon(soundPVPReward, common => common.SourceGuiAddit);

    public void PVPStartGong() => PlayCommon(soundPVPStartGong, common => common.SourceGuiAddit);
}
