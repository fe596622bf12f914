namespace Skelmoor;

/// <summary>Sounds of a battle's events: vehicles, finds, waves and the end.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip soundBusMoving = LoadClip();
    readonly SoundClip soundBusSlows = LoadClip();
    readonly SoundClip soundVanKick = LoadClip();
    readonly SoundClip soundUseMedkit = LoadClip();
    readonly SoundClip soundBuff = LoadClip();
    readonly SoundClip soundSynergyBlink = LoadClip();
    readonly SoundClip soundFinalWaveStart = LoadClip();
    readonly SoundClip soundHeartbeat = LoadClip();
    readonly SoundClip soundStar = LoadClip();
    readonly SoundClip soundPVPStarWithoutWin = LoadClip();
    readonly SoundClip[] soundsSheriffTalk = LoadClips();
    readonly SoundClip soundLoot = LoadClip();
    readonly SoundClip soundBattleLoose = LoadClip();
    readonly SoundClip soundCrows = LoadClip();
    readonly SoundClip soundPVPReward = LoadClip();
    readonly SoundClip soundPVPStartGong = LoadClip();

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
