using System.Globalization;

namespace Skelmoor.Tests;

/// <summary>State that must not carry over to the next battle when the player leaves one.</summary>
public sealed class LeavingTests : WatchedBattleTest
{
    static void LeaveBattle()
    {
        Scene.Register("nowhere", () => { });
        Scene.Load("nowhere");
        Seconds(1);
    }

    /// <returns>all units at the end, with their positions and states</returns>
    static string PlayFight()
    {
        Begin(start: "3z_naked z_cop", main: "1 z_naked 2 z_dog", deck: [CreatureType.h_naked, CreatureType.h_farmer]);
        for (int i = 0; i < 4; i++)
            Put(i % 2 == 0 ? CreatureType.h_naked : CreatureType.h_farmer, -100, 20 + 15 * i);

        Seconds(25);
        return string.Join('\n', Battle.UnitRegister.Units.Select(it => string.Create(
            CultureInfo.InvariantCulture, $"{it.CreatureType} {it.XZ} {it.Creature?.HealthPoints.Current}")));
    }

    [Fact]
    public void A_battle_that_is_left_during_a_hit_does_not_change_the_next_one()
    {
        string first = PlayFight();
        var victim = Put(CreatureType.z_naked, 0);
        FxLoot.Create(victim.XYZ, BattleLoot.InBattleItemType.Coins, 1);
        Battle.AoeTemplates.Spawn(Aoe.Template.MolotovExplosion, victim.XYZ, victim.SpawnInfo);
        Steps(5);
        AttackManager.DoAttack(dealer: null, victim, 1, DamageType.Melee, dmgDirX: 1, options => options.ForcePush = 10);
        LeaveBattle();
        Assert.Equal(first, PlayFight());
    }

    [Fact]
    public void Sounds_pause_with_a_battle_but_not_after_it()
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        var sounds = new SceneObject("sounds").Add<SoundManager>();
        Begin();
        Battle.PauseBattle("menu");
        Assert.True(sounds.IsBattlePaused);
        LeaveBattle();
        Assert.False(sounds.IsBattlePaused);
    }
}
