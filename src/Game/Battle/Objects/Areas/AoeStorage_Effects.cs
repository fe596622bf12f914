using static Skelmoor.CreatureType;
using UpgradeType = Skelmoor.BattleItemUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>All effects of areas, by name. Created for each battle, during which the player's levels don't change.</summary>
public sealed class AoeStorage_Effects
{
    /// <summary>The damage of explosions and fires that have no upgrades.</summary>
    const int SmallExplosion = 75, FirefighterExplosion = 35, SmallFire = 5;

    readonly Dictionary<Aoe.Effect, AoeEffectEvents> effects;

    public AoeStorage_Effects()
    {
        var barrelBlast = AoeAmount.From(item_red_barrel, UpgradeType.Explosive);
        var barrelFire = AoeAmount.From(item_red_barrel, UpgradeType.FireDamage);
        var molotovFire = AoeAmount.From(item_molotov, UpgradeType.FireDamage);
        var smallFire = new AoeAmount(SmallFire);
        var levelZeroFire = GetLevelZeroValue(UpgradeType.FireDamage);
        effects = new()
        {
            [Aoe.Effect.Igniter_RedBarrel] = new AoeEffect_igniter(barrelFire, item_red_barrel),
            [Aoe.Effect.Igniter_Molotov] = new AoeEffect_igniter(molotovFire, item_molotov),
            [Aoe.Effect.Igniter_SmallExplosion] = new AoeEffect_igniter(smallFire, None),
            [Aoe.Effect.Igniter_RedBarrelZeroLvl] = new AoeEffect_igniter(levelZeroFire, item_red_barrel),
            [Aoe.Effect.DamageOnce_RedBarrel] = new AoeEffect_damageOnce(barrelBlast),
            [Aoe.Effect.DamageOnce_RedBarrelZeroLvl] = new AoeEffect_damageOnce(GetLevelZeroValue(UpgradeType.Explosive)),
            [Aoe.Effect.DamageOnce_SmallExplosion] = new AoeEffect_damageOnce(new AoeAmount(SmallExplosion)),
            [Aoe.Effect.DamageOnce_FirefighterExplosion] = new AoeEffect_damageOnce(new AoeAmount(FirefighterExplosion)),
            [Aoe.Effect.PumpkinExplosion] =
                new AoeEffect_damageOnce(new AoeAmount(WeeklyEventManager.Instance.Config.Halloween.PumpkinDamage)),
            [Aoe.Effect.DamageOnce_Grenade] = new AoeEffect_grenadeDamageOnce(new AoeAmount(BattleParams.Instance.GrenaderGrenadeDamage)),
            [Aoe.Effect.ZoneFireDamage_RedBarrel] = new AoeEffect_zoneFireDamage(barrelFire, item_red_barrel),
            [Aoe.Effect.ZoneFireDamage_RedBarrelZeroLvl] = new AoeEffect_zoneFireDamage(levelZeroFire, item_red_barrel),
            [Aoe.Effect.ZoneFireDamage_Molotov] = new AoeEffect_zoneFireDamage(molotovFire, item_molotov),
            [Aoe.Effect.ZoneFireDamage_SmallExplosion] = new AoeEffect_zoneFireDamage(smallFire, None),
            [Aoe.Effect.Freeze_Nitrogen] = new AoeEffect_freeze(item_nitrogen),
            [Aoe.Effect.Spawner_Necromancer] = new AoeEffect_spawner(z_blackSkeleton, count: 1),
            [Aoe.Effect.Visual_SmallExplosionAnimation] = new AoeEffectVisual(it => Effects.ShowBlast(it.XYZ)),
            [Aoe.Effect.Visual_DustExplosion] = new AoeEffectVisual(it => Effects.SpawnDust(it.XYZ)),
            [Aoe.Effect.Visual_RoadCrack] = new AoeEffectVisual(AoeVisuals.ShowCrack),
            [Aoe.Effect.Visual_FireZoneSmall] = new AoeEffect_fireZone(FireZoneEffect.FireType.Barrel, firesCount: 6),
            [Aoe.Effect.Visual_FireZoneMedium] = new AoeEffect_fireZone(FireZoneEffect.FireType.Bottle, firesCount: 9),
            [Aoe.Effect.Visual_SnowRoad] = new AoeEffectVisual(AoeVisuals.ShowFrost),
            [Aoe.Effect.Visual_Snow] = new AoeEffectVisual(FxSnow.Create),
        };
    }

    static BattleEffects Effects => GameController.Instance.BattleEffects;

    /// <summary>Returns a value for a mission's own barrels, which are the same for every player.</summary>
    static AoeAmount GetLevelZeroValue(UpgradeType type) =>
        new((int)BattleItemUpgradeManager.Instance.GetParameterValue(item_red_barrel, type, itemLevel: 0));

    /// <summary>Returns the effect of this type.</summary>
    public AoeEffectEvents GetSubscriber(Aoe.Effect type) =>
        effects.GetValueOrDefault(type) ?? throw new KeyNotFoundException("AoeEffect not found: " + type);
}
