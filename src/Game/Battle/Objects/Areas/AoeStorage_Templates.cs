using static Skelmoor.Aoe.Effect;

namespace Skelmoor;

/// <summary>Creates areas on the road: explosions, burning ground, frost. They are children of its object.</summary>
public sealed class AoeStorage_Templates : Component
{
    static readonly Vector2 smallExplosionHalfSize = new(18, 12), grenadeHalfSize = new(25, 17);
    static readonly Aoe.Effect[] blastVisuals = [Visual_SmallExplosionAnimation, Visual_DustExplosion, Visual_RoadCrack];
    static readonly Aoe.Effect[] burningBlastVisuals =
        [Visual_SmallExplosionAnimation, Visual_FireZoneSmall, Visual_DustExplosion, Visual_RoadCrack];

    Dictionary<Aoe.Template, AoeTemplate>? templates;

    static Dictionary<Aoe.Template, AoeTemplate> Load()
    {
        var effects = new AoeStorage_Effects();
        Vector2 barrelHalfSize = GetHalfSize(CreatureType.item_red_barrel);
        const float burnSeconds = FireManager.DefaultZoneBurningTime;
        return new()
        {
            [Aoe.Template.RedBarrelExplosion] =
                CreateTemplate(barrelHalfSize, burnSeconds,
                    [DamageOnce_RedBarrel, Igniter_RedBarrel, ZoneFireDamage_RedBarrel, .. burningBlastVisuals]),
            [Aoe.Template.RedBarrelExplosionZeroLvl] =
                CreateTemplate(barrelHalfSize, burnSeconds,
                    [DamageOnce_RedBarrelZeroLvl, Igniter_RedBarrelZeroLvl, ZoneFireDamage_RedBarrelZeroLvl, .. burningBlastVisuals]),
            [Aoe.Template.MolotovExplosion] =
                CreateTemplate(GetHalfSize(CreatureType.item_molotov), lifeTime: 3,
                    [Igniter_Molotov, ZoneFireDamage_Molotov, Visual_FireZoneMedium]),
            [Aoe.Template.SmallFireExplosion] =
                CreateTemplate(smallExplosionHalfSize, burnSeconds,
                    [DamageOnce_SmallExplosion, Igniter_SmallExplosion, ZoneFireDamage_SmallExplosion, .. burningBlastVisuals]),
            [Aoe.Template.FirefighterExplosion] =
                CreateTemplate(smallExplosionHalfSize, burnSeconds,
                    [DamageOnce_FirefighterExplosion, Igniter_SmallExplosion, ZoneFireDamage_SmallExplosion, .. burningBlastVisuals]),
            [Aoe.Template.GrenadeExplosion] = CreateTemplate(grenadeHalfSize, lifeTime: 8, [DamageOnce_Grenade, .. blastVisuals]),
            [Aoe.Template.PumpkinExplosion] = CreateTemplate(new Vector2(20, 16), lifeTime: 1, [PumpkinExplosion]),
            [Aoe.Template.QueenSpecialGrenadeExplosion] =
                CreateTemplate(grenadeHalfSize, burnSeconds,
                    [DamageOnce_Grenade, .. blastVisuals, Igniter_Molotov, ZoneFireDamage_RedBarrel, Visual_FireZoneSmall]),
            [Aoe.Template.Freeze] =
                CreateTemplate(GetHalfSize(CreatureType.item_nitrogen), lifeTime: 9, [Visual_SnowRoad, Freeze_Nitrogen, Visual_Snow]) with
                {
                    VisualLifeTime = 6,
                    VisualFadeTime = 3,
                },
            [Aoe.Template.NecromancerZone] =
                CreateTemplate(new Vector2(35, 25), AoeTemplate.UntilRemoved, [Spawner_Necromancer]) with { IsTrackingUnits = false },
            [Aoe.Template.SimpleDust] = CreateTemplate(Vector2.Zero, lifeTime: 1, [Visual_DustExplosion]) with { IsTrackingUnits = false },
        };

        AoeTemplate CreateTemplate(Vector2 halfSize, float lifeTime, IEnumerable<Aoe.Effect> types) =>
            new(halfSize, lifeTime, IsTrackingUnits: true, [.. types.Select(effects.GetSubscriber)]);
    }

    static Vector2 GetHalfSize(CreatureType item)
    {
        var template = UnitsManager.GetTemplate(item);
        return new Vector2(template.AoeRadius, template.AoeHalfRadiusZ);
    }

    /// <param name="spawnInfo">how the unit or item that caused the area was spawned</param>
    public AoeObject Spawn(Aoe.Template template, Vector3 position, Spawner.SpawnInfo spawnInfo)
    {
        templates ??= Load();
        var kind = templates[template];
        var area = new SceneObject("AOE_" + template, Object) { WorldPosition = position }.Add<AoeObject>();
        area.Init(kind, spawnInfo);
        return area;
    }
}
