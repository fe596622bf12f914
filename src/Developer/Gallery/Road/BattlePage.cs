namespace Skelmoor.Debugging;

/// <summary>A page with the battle of a mission. Its result isn't recorded.</summary>
abstract class BattlePage : GalleryPage
{
    protected BattleStage StartBattle(int missionId, IReadOnlyList<CreatureType> deck)
    {
        LoadConfig();
        GameController.Settings.Mode = GameController.Mode.Campaign;
        GameController.Settings.Mission = MissionsStorage.Instance.GetMission(missionId);
        GameController.Settings.Deck = deck;
        Root.Add<GameController>();

        // the battle has its own camera
        Camera.Enabled = false;
        return Root.Add<BattleStage>();
    }

    /// <summary>Gives the player these units, so that their cards are shown without a lock.</summary>
    protected static void GiveUnits(IEnumerable<CreatureType> units)
    {
        LoadDefaults(BattleItemUpgradeManager.Instance);
        foreach (var unit in units)
            UnitsManager.Instance.SetUnitOwned(unit);
    }

    /// <summary>Puts a unit on the road, on its usual side.</summary>
    protected static CommonUnitBehaviour SpawnUnit(CreatureType type, float x, float z = GameController.RoadMiddleZ)
    {
        var team = GameController.Instance.GetTeam(Spawner.GetSpawnTeamForUnit(type, UnitTeam.None));
        return team.Spawner.SpawnUnit(new Spawner.Options(type, x, z, level: 0))!;
    }

    /// <summary>Removes all units, stops new enemies, and repairs the barricade.</summary>
    protected static void StopWavesAndClearRoad()
    {
        var battle = GameController.Instance;
        battle.RightTeam.Spawner.Stop();

        foreach (var unit in battle.UnitRegister.Units.OfType<CommonUnitBehaviour>().ToList())
            unit.Destroy();

        battle.ZombieBase.Heal(battle.ZombieBase.HealthPoints.Max);
    }

    /// <summary>Picks the mission's random reward. This is only automatic in recorded battles.</summary>
    protected static void RollReward()
    {
        var mission = GameController.Settings.Mission;
        var missions = MissionsStorage.Instance;
        if (missions.GetMissionData(mission.Id) == null)
            LoadDefaults(missions);

        var loot = GameController.Instance.BattleLoot;
        loot.CalcActualMissionReward(mission);
        loot.ActualMissionItemsReward!.SaveItemIndicesToGiveAfterMission();
    }

    /// <summary>Destroys a base in one hit.</summary>
    protected static void DestroyBase(CommonBaseBehaviour teamBase) =>
        AttackManager.DoAttackPastShield(teamBase, teamBase, teamBase.HealthPoints.Total, DamageType.Melee, dmgDirX: 1);
}
