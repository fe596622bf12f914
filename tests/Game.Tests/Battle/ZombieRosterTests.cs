namespace Skelmoor.Tests;

/// <summary>Exploding zombies, zombies that rise again, and the dog.</summary>
public sealed class ZombieRosterTests : BattleTest
{
    /// <summary>Adds a unit that survives any hit.</summary>
    static CommonUnitBehaviour PutSturdy(CreatureType type, float x, float z = GameController.RoadMiddleZ)
    {
        var unit = Put(type, x, z);
        unit.Creature.HealthPoints = new HealthPoints(100_000, shieldMax: 0);
        return unit;
    }

    [Theory]
    [InlineData(1, 15, 10)]
    [InlineData(1, 45, 0)]
    [InlineData(2, 45, 5)]
    [InlineData(3, 90, 2)]
    public void A_stronger_explosion_reaches_farther_and_hurts_less(int strength, float distance, int damage)
    {
        Begin();

        var dealer = PutSturdy(CreatureType.z_cop, 100);
        var other = PutSturdy(CreatureType.z_cop, 100 + distance);
        dealer.Object.Require<Footprint>().Remove();

        var ignoredZombie = PutSturdy(CreatureType.z_cop, 100);
        var ignoredTargets = new List<CommonBehaviour>();
        int damageSum = 0;
        // 1000 marks a wrong hit
        other.WasAttacked += (_, _, hit, type, direction, _) => damageSum += type == DamageType.Explosion && direction == 1 ? hit : 1000;
        ignoredZombie.WasAttacked += (_, _, _, _, _, _) => damageSum += 1000;

        DamageExplosion.Create(dealer.XYZ).InitUnitExplosion(new(strength, dealer, 5) { IgnoreTargets = ignoredTargets });
        ignoredTargets.Add(ignoredZombie);
        Seconds(0.3f);

        Assert.Equal(damage, damageSum);
    }

    [Fact]
    public void A_boomer_never_strikes_but_bursts_three_times_and_leaves_no_body()
    {
        Begin();

        var person = PutSturdy(CreatureType.h_naked, 0);
        var boomer = Put(CreatureType.z_boomer, 20);
        var hits = new List<(object? Dealer, DamageType Type)>();
        person.WasAttacked += (dealer, _, _, type, _, _) => hits.Add((dealer, type));
        person.Creature.MeleeDamage.Value = 0;
        Seconds(5);
        Assert.Empty(hits);

        AttackManager.DoAttack(person, boomer, 99_999, DamageType.Melee, dmgDirX: 1);
        Seconds(4);
        Assert.InRange(hits.Count(it => it.Dealer == boomer && it.Type == DamageType.Explosion), 2, 3);
        Assert.Empty(Battle.CorpseManager.Corpses);
    }

    [Fact]
    public void A_piece_of_a_boomer_hurts_each_unit_it_lands_on_once()
    {
        Begin();

        var hits = new List<(int Damage, bool HasDealer)>();
        foreach (var unit in (CommonUnitBehaviour[])[Put(CreatureType.h_naked, -67), Put(CreatureType.z_cop, 67)])
        {
            unit.Creature.Speed.SetCustomSpeed(0);
            unit.WasAttacked += (dealer, _, damage, _, _, _) => hits.Add((damage, dealer != null));
        }

        FxBoomerPart.SpawnPart(new Vector3(0, 0, GameController.RoadMiddleZ));
        Seconds(1);
        Assert.Equal([(10, false)], hits);
    }

    [Fact]
    public void Three_zombies_come_out_of_a_putrid_and_its_blasts_spare_them()
    {
        Begin();
        var putrid = Put(CreatureType.z_putrid, 100);
        Kill(putrid);
        Seconds(1);

        var children = Battle.RightTeam.TeamUnits.Where(it => it.CreatureType == CreatureType.z_rotten).ToArray();
        Assert.Equal(3, children.Length);
        Assert.All(children, it => Assert.True(it.Creature!.HealthPoints.IsMax));
    }

    [Theory]
    [InlineData(CreatureType.z_undead, 1, 0.8f)]
    [InlineData(CreatureType.z_undead, 4, 0.2f)]
    [InlineData(CreatureType.z_undead, 5, 0.01f)]
    [InlineData(CreatureType.z_soldier, 1, 0.5f)]
    public void Zombies_that_rise_again_have_less_health(CreatureType type, int resurrectCount, float share)
    {
        Begin();

        var risenZombie = Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(type, 100, 40, level: 0)
        {
            ResurrectCounter = resurrectCount,
            ResurrectFrom = new CorpseManager.ResurrectFromInfo(new SkinnedCreature(type, Skin: 0)),
        })!;
        var health = risenZombie.Creature.HealthPoints;
        Assert.Equal(Math.Max(1, MathF.Round(share * health.Max)), health.Current);
    }

    [Fact]
    public void A_dog_runs_in_zigzags_and_stays_on_the_road()
    {
        Begin();

        var dog = Put(CreatureType.z_dog, 230);
        var depths = new List<float>();
        for (int i = 0; i < 100 && !dog.IsDead; i++)
        {
            Seconds(0.1f);
            depths.Add(dog.XZ.Y);
        }

        Assert.All(depths, z => Assert.InRange(z, -3, 95));
        Assert.True(depths.Max() - depths.Min() > 40);
    }
}
