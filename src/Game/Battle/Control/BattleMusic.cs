namespace Skelmoor;

/// <summary>Plays the mode's music, and switches to that of the last wave early if the barricade is about to fall.</summary>
sealed class BattleMusic : Component
{
    const float LastStandPercent = 30, CrossfadeSeconds = 0.4f;

    readonly GameController battle = GameController.Instance;

    HealthPoints? Barricade => battle.BattleMode.IsWonByDestroyingBase ? battle.RightTeam.Base?.HealthPoints : null;

    protected override void OnStart()
    {
        // If the battle opens with an intro, that replaces this music in the first step.
        if (battle.BattleMode.Music is { } music)
            AudioPlayer.Instance.PlayMusic(music);

        Barricade?.Changed += CheckLastStand;
    }

    protected override void OnDestroy() => Barricade?.Changed -= CheckLastStand;

    void CheckLastStand()
    {
        if (Barricade is not { } barricade || barricade.CurrentInPercent > LastStandPercent)
            return;

        // The music changes only once.
        barricade.Changed -= CheckLastStand;
        if (!battle.WasFinalWave && battle.BattleState == GameController.BattleStateEnum.InProgress)
            AudioPlayer.Instance.FadeTo(AudioPlayer.MusicTrack.FinalWave, CrossfadeSeconds);
    }
}
