namespace Skelmoor;

/// <summary>Plays the mode's music, and switches to that of the last wave early if the barricade is about to fall.</summary>
sealed class BattleMusic : Component
{
    const float LastStandPercent = 30, CrossfadeSeconds = 0.4f;

    readonly GameController battle = GameController.Instance;

    HealthPoints? BarricadeHealth => battle.BattleMode.IsWonByDestroyingBase ? battle.RightTeam.Base?.HealthPoints : null;

    protected override void OnStart()
    {
        // If the battle opens with an intro, that replaces this music in the first step.
        if (battle.BattleMode.Music is { } music)
            AudioPlayer.Instance.PlayMusic(music);

        BarricadeHealth?.Changed += CheckLastStand;
    }

    protected override void OnDestroy() => BarricadeHealth?.Changed -= CheckLastStand;

    void CheckLastStand()
    {
        if (BarricadeHealth is not { } health || health.CurrentInPercent > LastStandPercent)
            return;

        // The music changes only once.
        health.Changed -= CheckLastStand;
        if (!battle.WasFinalWave && battle.IsInProgress)
            AudioPlayer.Instance.FadeTo(AudioPlayer.MusicTrack.FinalWave, CrossfadeSeconds);
    }
}
