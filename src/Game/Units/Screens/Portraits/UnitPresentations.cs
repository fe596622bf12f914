using static Skelmoor.CreatureType;

namespace Skelmoor;

/// <summary>What each unit shows of itself in an <see cref="UnitAnimatedImage"/>, clip by clip. Clips that its figure lacks are left out.</summary>
static class UnitPresentations
{
    /// <param name="Seconds">none plays it once</param>
    /// <param name="Sight">what else shows beside the unit</param>
    public sealed record Step(string Clip, float? Seconds = null, Action? Sound = null, Action<UnitAnimatedImage>? Sight = null);

    /// <summary>Before the main action, for who doesn't simply stand or aim.</summary>
    static readonly Dictionary<CreatureType, Step[]> openings = new()
    {
        [h_welder] = [new("Move")],
        [h_mechanic] = [new("Move2")],
        [h_carol] = [],
        [h_soldierCap] = [new("Special")],
        [h_medic] = [new("Special", Sound: OnMap(static it => it.PlayDemoMedkitMedicFall()))],
        [h_specops] = [new("Spawn")],
        [h_agent002] = [new("Aim", 0.1f)],
    };

    static readonly Dictionary<CreatureType, Step[]> actions = new()
    {
        [h_builder] = [new("Melee")],
        [h_gorvash] = [new("Melee")],
        [h_guard] = [new("Melee")],
        [h_welder] =
        [
            new("MeleeLoopStart"), new("MeleeLoop", Sound: OnMap(static it => it.PlayDemoWelding())), new("MeleeLoop"), new("MeleeLoop"),
        ],
        [h_jailer] = [new("MeleeCritical", Sound: OnMap(static it => it.PlayDemoJailer()))],
        [h_austin] = [new("Melee", Sight: FindCoin), new("Melee", Sight: FindCoin)],
        [h_saw] = [new("Melee", Sound: OnMap(static it => it.PlayDemoSaw()))],
        [h_mechanic] = [new("MeleeSpecial", Sound: OnMap(static it => it.PlayDemoMeleeImpact()))],
        [item_medkit] =
        [
            new("Spawn", Sound: OnMap(static it => it.PlayDemoMedkitFall())), new("Special", Sound: InBattle(static it => it.UseMedkit())),
        ],
        [item_generator] = [new("Spawn", Sound: OnMap(static it => it.PlayDemoMechFall())), new("Action")],
        [item_turret] = [new("Spawn", Sound: OnMap(static it => it.PlayDemoMechFall())), new("Aim", Sound: TurretDetect), new("Action")],
        [item_molotov] = [new("Spawn", Sound: OnMap(static it => it.PlayDemoMolotov()))],
        [item_nitrogen] = [new("Spawn"), new("Action", Sound: InBattle(static it => it.NitrogenExplosion()))],
    };

    static readonly (Action<SoundsMap> Play, CreatureType[] Units)[] blows =
    [
        (static it => it.PlayDemoMeleeMedium(), [h_naked, h_builder, h_gorvash, h_firefighter, h_grenader, h_guard, h_queen]),
        (static it => it.PlayDemoMeleeImpact(), [h_chopper, h_lightSoldier]),
        (static it => it.PlayDemoMeleeShort(), [h_glenn, h_berserker, h_carol, h_turbogirl, h_carlos, h_sonya, h_austin]),
        (static it => it.PlayDemoMeleeLarge(), [h_ballisticShielder]),
    ];

    static Action OnMap(Action<SoundsMap> play) => () => SoundManager.TryPlayOn(play);

    static Action InBattle(Action<SoundsBattle> play) => () => SoundManager.TryPlayOn(play);

    static void TurretDetect() => SoundManager.TryPlayOn<SoundsCommon>(
        static common => SoundManager.TryPlayOn<SoundsBattle>(battle => battle.PlayTurretDetect(common.SourceGuiAddit)));

    static void FindCoin(UnitAnimatedImage who) =>
        FxEarnedResourceText.ShowBeside(who.Object, new Vector2(19, 30), BattleLoot.InBattleItemType.Coins, 1);

    static CreatureTemplate TemplateOf(CreatureType type) => UnitsManager.Instance.GetCreature(UnitsManager.GetRealType(type))!;

    public static IEnumerable<Step> Greeting(CreatureType type)
    {
        if (UnitsManager.IsHumanItem(type))
            return MainAction(type);
        bool isArmed = TemplateOf(type).IsRanged;
        Step[] ending = isArmed ? [new("Reload")] : type == h_chopper ? [new("Special")] : [];
        return [.. openings.GetValueOrDefault(type) ?? [new(isArmed ? "Aim" : "Idle", 0.2f)], .. MainAction(type), .. ending];
    }

    public static IEnumerable<Step> MainAction(CreatureType type)
    {
        if (actions.TryGetValue(type, out var own))
            return own;
        if (UnitsManager.IsHumanItem(type))
            return [new("Spawn")];
        var template = TemplateOf(type);
        return template.IsRanged
            ? Enumerable.Repeat(new Step("Fire"), template.FightCategory == CreatureTemplate.CreatureFightCategory.Sniper ? 1 : 2)
            : [new("MeleeCritical")];
    }

    /// <summary>A shot leaves, a blow lands or a barrel touches the ground.</summary>
    public static void PlaySoundOfEvent(SkinnedCreature who, int state, AudioSource source)
    {
        var type = who.CreatureType;
        if (Is("Fire") && type == h_flamethrower)
            SoundManager.TryPlayOn<SoundsMap>(static it => it.PlayDemoFlamethrower());
        else if (Is("Fire") || Is("Action") && type == item_turret)
            SoundManager.TryPlayOn<SoundsBattle>(it => it.WeaponShoot(source, WeaponOf(who)));
        else if (Is("Spawn") && type is item_barrel or item_red_barrel or item_nitrogen)
            SoundManager.TryPlayOn<SoundsBattle>(static it => it.BarrelHit());
        else if ((Is("Melee") || Is("MeleeCritical")) && Array.Find(blows, it => it.Units.Contains(type)).Play is { } blow)
            SoundManager.TryPlayOn(blow);

        bool Is(string clip) => state == Animator.Hash(clip);
    }

    static Weapon.WeaponType WeaponOf(SkinnedCreature who) =>
        UnitsManager.WeaponOfSkin(who) ?? TemplateOf(who.CreatureType).Weapon?.Type ?? Weapon.WeaponType.Turret;
}
