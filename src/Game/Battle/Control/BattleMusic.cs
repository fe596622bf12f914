namespace Skelmoor;

/// <summary>Plays the mode's music, and switches to that of the last wave early if the barricade is about to fall.</summary>
sealed class BattleMusic : Component
{
    const float LastStandPercent = 30, ChangeSeconds = 0.4f;

    readonly GameController battle = GameController.Instance;

    HealthPoints? Barricade => battle.BattleMode.EndsWithRightBase ? battle.RightTeam.Base?.HealthPoints : null;

    protected override void OnStart()
    {
        // An intro starts in the first step and plays its own music.
        if (battle.BattleMode.Music is { } music)
            AudioPlayer.Instance.PlayMusic(music);
        Barricade?.Changed += LookForLastStand;
    }

    protected override void OnDestroy() => Barricade?.Changed -= LookForLastStand;

    void LookForLastStand()
    {
        if (Barricade is not { CurrentInPercent: <= LastStandPercent } barricade)
            return;
        barricade.Changed -= LookForLastStand;
        if (!battle.WasFinalWave && battle.BattleState == GameController.BattleStateEnum.InProgress)
            AudioPlayer.Instance.ChangeTo(AudioPlayer.MusicTrack.FinalWave, ChangeSeconds);
    }
}
