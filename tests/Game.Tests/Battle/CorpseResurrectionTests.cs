namespace Skelmoor.Tests;

public sealed class CorpseResurrectionTests : BattleTest
{
    static CommonBehaviour? FindNewest(CreatureType type) =>
        Battle.UnitRegister.Units.LastOrDefault(it => it.CreatureType == type) as CommonBehaviour;

    static void Kill(ICommonBehaviour unit, DamageType damageType = DamageType.Melee) =>
        AttackManager.DoAttack(dealer: null, unit, 99_999, damageType, dmgDirX: 1);

    [Fact]
    public void A_dead_person_rises_after_a_while_as_a_zombie_but_only_once()
    {
        Begin();

        var person = Put(CreatureType.h_naked, 0, z: 30);
        Kill(person);
        Seconds(4);

        var corpse = Assert.Single(Battle.CorpseManager.Corpses);
        Assert.Null(FindNewest(CreatureType.z_naked));
        Assert.False(Battle.CorpseManager.HaveCorpsesWaitingResurrectToSameTeam(UnitTeam.Left));

        Seconds(9);

        var risenUnit = FindNewest(CreatureType.z_naked)!;
        Assert.Equal(UnitTeam.Right, risenUnit.Team);
        Assert.Equal(1, risenUnit.SpawnInfo.Options.ResurrectCounter);
        Assert.Equal("h_naked", risenUnit.SpawnInfo.Options.ResurrectFrom!.UnitKey);
        Assert.Empty(Battle.CorpseManager.Corpses);
        Assert.False(corpse.Exists());

        // a unit rises only once
        Kill(risenUnit);
        Seconds(14);
        Assert.Null(FindNewest(CreatureType.z_naked));
    }

    /// <summary>Each unit of a chain rises as the next one; None means that it stays dead.</summary>
    [Theory]
    [InlineData(false, CreatureType.h_glenn, CreatureType.h_glenn2, CreatureType.z_puke, CreatureType.None)]
    [InlineData(true, CreatureType.h_glenn, CreatureType.h_glenn1, CreatureType.h_glenn2, CreatureType.z_puke, CreatureType.None)]
    [InlineData(false, CreatureType.h_guard, CreatureType.z_undead, CreatureType.z_undead, CreatureType.z_undead, CreatureType.z_undead,
        CreatureType.z_undead, CreatureType.None)]
    [InlineData(false, CreatureType.h_hero, CreatureType.z_soldier, CreatureType.None)]
    [InlineData(false, CreatureType.z_soldier, CreatureType.z_soldier, CreatureType.None)]
    [InlineData(false, CreatureType.z_prisoner, CreatureType.z_preAlien, CreatureType.None)]
    [InlineData(true, CreatureType.h_cop, CreatureType.z_cop, CreatureType.None)]
    [InlineData(false, CreatureType.b_crazy, CreatureType.None)]
    [InlineData(false, CreatureType.h_bill, CreatureType.None)]
    public void Chains_of_risings_come_to_an_end(bool hasPower, params CreatureType[] chain)
    {
        for (int i = 0; i < chain.Length - 1; i++)
        {
            var options = new Spawner.Options(chain[i], 0, 0, level: 0) { ResurrectCounter = i };
            var info = new Spawner.SpawnInfo { Spawner = new ZombieSpawner(), Options = options };
            var rule = CorpseManager.GetResurrectingInfo(chain[i], new PowersProvider(hasPower));
            Assert.Equal(chain[i + 1], CorpseManager.GetRespawnVisualType(info, rule));
        }
    }

    [Theory]
    [InlineData(CreatureType.h_cop, CreatureType.z_cop, 1)]
    [InlineData(CreatureType.h_cop, CreatureType.z_cop, -1)]
    [InlineData(CreatureType.z_soldier, CreatureType.z_soldier, 1)]
    public void A_unit_rises_where_it_fell_and_faces_the_way_its_head_lay(CreatureType killedType, CreatureType risenType, int dmgDirX)
    {
        Begin();
        AttackManager.DoAttack(dealer: null, Put(killedType, 40, z: 30), 99_999, DamageType.Poison, dmgDirX: dmgDirX);
        Seconds(3);

        var corpse = Assert.Single(Battle.CorpseManager.Corpses);
        var position = corpse.Object.WorldPosition;
        int head = Math.Sign(corpse.VisualOffset);
        Until(() => !corpse.Exists(), seconds: 10);

        var risenUnit = (CommonUnitBehaviour)FindNewest(risenType)!;
        Assert.Equal((position, head), (risenUnit.XYZ, (int)risenUnit.BattleUnit.SpriteScale.X));
    }

    sealed class PowersProvider(bool bought) : CreatureUpgradesProvider
    {
        public override int GetSkin(CreatureType realUnitId) => 0;
        public override int GetLevel(CreatureType unitId) => 0;
        public override bool HasLevelData(CreatureType unitId) => false;
        public override float GetItemParameterValue(
            CreatureType itemId, BattleItemUpgradeManager.UpgradeType type, Spawner.SpawnInfo info) => 0;
        public override bool IsSpecialPowerBought(CreatureType creatureType) => bought;
        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) =>
            UnitUpgradeManager.BonusBattle.EmptyBonusBattle;
    }

    [Fact]
    public void A_unit_that_burnt_or_may_not_rise_stays_dead()
    {
        Begin();
        Battle.CorpseManager.LockZombieResurrection(UnitTeam.Left, this);

        int deniedCount = 0;
        Battle.CorpseManager.ZombieResurrectionDenied += (_, _) => deniedCount++;
        Kill(Put(CreatureType.h_naked, 0));
        Seconds(3);
        Assert.Equal(1, deniedCount);
        Battle.CorpseManager.UnlockZombieResurrection(UnitTeam.Left, this);

        Kill(Put(CreatureType.h_naked, 50), DamageType.Fire);
        Kill(Put(CreatureType.h_naked, 100));
        Seconds(3);
        Assert.Equal(2, Battle.CorpseManager.Corpses.Count);
        Battle.CorpseManager.Burn(Battle.CorpseManager.Corpses[1]);
        Seconds(14);
        Assert.Empty(Battle.CorpseManager.Corpses);
        Assert.Null(FindNewest(CreatureType.z_naked));
    }
}
