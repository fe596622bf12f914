using static Skelmoor.Aoe.Effect;

namespace Skelmoor;

/// <summary>Creates areas on the road: explosions, burning ground, frost. They are children of its object.</summary>
public sealed class AoeStorage_Templates : Component
{
    static readonly Vector2 smallExplosionSize = new(18, 12), grenadeSize = new(25, 17);
    static readonly Aoe.Effect[] blast = [Visual_SmallExplosionAnimation, Visual_DustExplosion, Visual_RoadCrack];
    static readonly Aoe.Effect[] burningBlast =
        [Visual_SmallExplosionAnimation, Visual_FireZoneSmall, Visual_DustExplosion, Visual_RoadCrack];

    Dictionary<Aoe.Template, AoeTemplate>? templates;

    static Dictionary<Aoe.Template, AoeTemplate> Load()
    {
        var effects = new AoeStorage_Effects();
        Vector2 barrel = GetSize(CreatureType.item_red_barrel);
        const float burning = FireManager.DefaultZoneBurningTime;
        return new()
        {
            [Aoe.Template.RedBarrelExplosion] =
                CreateTemplate(barrel, burning, [DamageOnce_RedBarrel, Igniter_RedBarrel, ZoneFireDamage_RedBarrel, .. burningBlast]),
            [Aoe.Template.RedBarrelExplosionZeroLvl] =
                CreateTemplate(barrel, burning,
                    [DamageOnce_RedBarrelZeroLvl, Igniter_RedBarrelZeroLvl, ZoneFireDamage_RedBarrelZeroLvl, .. burningBlast]),
            [Aoe.Template.MolotovExplosion] =
                CreateTemplate(GetSize(CreatureType.item_molotov), lifeTime: 3,
                    [Igniter_Molotov, ZoneFireDamage_Molotov, Visual_FireZoneMedium]),
            [Aoe.Template.SmallFireExplosion] =
                CreateTemplate(smallExplosionSize, burning,
                    [DamageOnce_SmallExplosion, Igniter_SmallExplosion, ZoneFireDamage_SmallExplosion, .. burningBlast]),
            [Aoe.Template.FirefighterExplosion] =
                CreateTemplate(smallExplosionSize, burning,
                    [DamageOnce_FirefighterExplosion, Igniter_SmallExplosion, ZoneFireDamage_SmallExplosion, .. burningBlast]),
            [Aoe.Template.GrenadeExplosion] = CreateTemplate(grenadeSize, lifeTime: 8, [DamageOnce_Grenade, .. blast]),
            [Aoe.Template.PumpkinExplosion] = CreateTemplate(new Vector2(20, 16), lifeTime: 1, [PumpkinExplosion]),
            [Aoe.Template.QueenSpecialGrenadeExplosion] =
                CreateTemplate(grenadeSize, burning,
                    [DamageOnce_Grenade, .. blast, Igniter_Molotov, ZoneFireDamage_RedBarrel, Visual_FireZoneSmall]),
            [Aoe.Template.Freeze] =
                CreateTemplate(GetSize(CreatureType.item_nitrogen), lifeTime: 9, [Visual_SnowRoad, Freeze_Nitrogen, Visual_Snow])
                    with { VisualLifeTime = 6, VisualFadeTime = 3 },
            [Aoe.Template.NecromancerZone] =
                CreateTemplate(new Vector2(35, 25), AoeTemplate.UntilRemoved, [Spawner_Necromancer]) with { IsTrackingUnits = false },
            [Aoe.Template.SimpleDust] = CreateTemplate(Vector2.Zero, lifeTime: 1, [Visual_DustExplosion]) with { IsTrackingUnits = false },
        };

        AoeTemplate CreateTemplate(Vector2 halfSize, float lifeTime, IEnumerable<Aoe.Effect> types) =>
            new(halfSize, lifeTime, IsTrackingUnits: true, [.. types.Select(effects.GetSubscriber)]);
    }

    static Vector2 GetSize(CreatureType item)
    {
        var template = UnitsManager.GetTemplate(item);
        return new Vector2(template.AoeRadius, template.AoeHalfRadiusZ);
    }

    /// <param name="cause">how the unit or item that caused the area was spawned</param>
    public AoeObject Spawn(Aoe.Template template, Vector3 position, Spawner.SpawnInfo cause)
    {
        templates ??= Load();
        var kind = templates[template];
        var area = new SceneObject("AOE_" + template, Object) { WorldPosition = position }.Add<AoeObject>();
        area.Init(kind, cause);
        return area;
    }
}
