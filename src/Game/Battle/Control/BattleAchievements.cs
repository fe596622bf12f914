namespace Skelmoor;

/// <summary>Turns kills in battles into progress of achievements.</summary>
public static class BattleAchievements
{
    public static void Init()
    {
        Events.Instance.ZombieKilledByBarrel += () => AchievementService.Instance.Post(Achievement.BarrelKill, 1);
        Events.Instance.UnitKilled += OnUnitKilled;
    }

    static void OnUnitKilled(CommonUnitBehaviour unit)
    {
        // Only the campaign has missions.
        bool isCampaign = GameController.Instance.BattleMode.Mission != null;
        bool isEnemyZombie = unit.Team == UnitTeam.Right && UnitsManager.IsZombie(unit.CreatureType);
        if (isCampaign && isEnemyZombie)
            AchievementService.Instance.Post(Achievement.Kill100Zombies, 1);
    }
}
