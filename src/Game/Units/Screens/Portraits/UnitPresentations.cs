using static Skelmoor.CreatureCard;

namespace Skelmoor;

/// <summary>
/// Provides the clips and sounds that units show in a <see cref="UnitAnimatedImage"/>. By default they stand or aim, then strike or shoot.
/// Clips that a figure lacks are skipped there.
/// </summary>
static class UnitPresentations
{
    static readonly Dictionary<Effect, Action> sounds = new()
    {
        [Effect.MeleeShort] = MapSound(it => it.PlayDemoMeleeShort()),
        [Effect.MeleeMedium] = MapSound(it => it.PlayDemoMeleeMedium()),
        [Effect.MeleeLarge] = MapSound(it => it.PlayDemoMeleeLarge()),
        [Effect.MeleeImpact] = MapSound(it => it.PlayDemoMeleeImpact()),
        [Effect.MeleeJailer] = MapSound(it => it.PlayDemoJailer()),
        [Effect.Saw] = MapSound(it => it.PlayDemoSaw()),
        [Effect.Welding] = MapSound(it => it.PlayDemoWelding()),
        [Effect.MedicFall] = MapSound(it => it.PlayDemoMedkitMedicFall()),
        [Effect.MedkitFall] = MapSound(it => it.PlayDemoMedkitFall()),
        [Effect.Medkit] = BattleSound(it => it.UseMedkit()),
        [Effect.MechFall] = MapSound(it => it.PlayDemoMechFall()),
        [Effect.TurretDetect] = PlayTurretDetect,
        [Effect.Molotov] = MapSound(it => it.PlayDemoMolotov()),
        [Effect.Nitrogen] = BattleSound(it => it.NitrogenExplosion()),
        [Effect.Barrel] = BattleSound(it => it.BarrelHit()),
    };

    static Action MapSound(Action<SoundsMap> play) => () => SoundManager.TryPlayOn(play);

    static Action BattleSound(Action<SoundsBattle> play) => () => SoundManager.TryPlayOn(play);

    static void PlayTurretDetect() => SoundManager.TryPlayOn<SoundsCommon>(
        common => SoundManager.TryPlayOn<SoundsBattle>(battle => battle.PlayTurretDetect(common.SourceGuiAddit)));

    static CreatureTemplate GetTemplate(CreatureType type) => UnitsManager.GetTemplate(UnitsManager.GetRealType(type));

    static CreatureCard GetCard(CreatureType type) => UnitsManager.GetTraits(type).Card;

    /// <summary>Returns the main action with its opening and ending.</summary>
    public static IEnumerable<Step> GetGreeting(CreatureType type)
    {
        if (UnitsManager.IsHumanItem(type))
            return GetMainAction(type);

        bool isRanged = GetTemplate(type).IsRanged;
        var card = GetCard(type);
        Step[] opening = card.Opening ?? [new(isRanged ? "Aim" : "Idle", 0.2f)];
        Step[] ending = card.Ending ?? (isRanged ? [new("Reload")] : []);
        return [.. opening, .. GetMainAction(type), .. ending];
    }

    public static IEnumerable<Step> GetMainAction(CreatureType type)
    {
        if (GetCard(type).Action is { } ownSteps)
            return ownSteps;
        if (UnitsManager.IsHumanItem(type))
            return [new("Spawn")];

        var template = GetTemplate(type);
        if (!template.IsRanged)
            return [new("MeleeCritical")];

        int shotCount = template.FightCategory == CreatureTemplate.CreatureFightCategory.Sniper ? 1 : 2;
        return Enumerable.Repeat(new Step("Fire"), shotCount);
    }

    /// <summary>Shows the effect or plays the sound at the start of a clip.</summary>
    public static void ShowEffect(Effect effect, UnitAnimatedImage image)
    {
        if (effect == Effect.Coin)
            FxEarnedResourceText.ShowBeside(image.Object, new Vector2(19, 30), BattleLoot.InBattleItemType.Coins, 1);
        else if (image.NeedSounds)
            sounds.GetValueOrDefault(effect)?.Invoke();
    }

    /// <summary>Plays the sound of a shot, a blow or a landing.</summary>
    public static void PlayEventSound(SkinnedCreature unit, int state, AudioSource source)
    {
        var weapon = GetWeapon(unit);
        if (Is("Fire") && weapon == Weapon.WeaponType.Flamethrower)
            SoundManager.TryPlayOn<SoundsMap>(it => it.PlayDemoFlamethrower());
        else if (weapon != null && (Is("Fire") || Is("Action")))
            SoundManager.TryPlayOn<SoundsBattle>(it => it.WeaponShoot(source, weapon.Value));
        else if (Is("Spawn") || Is("Melee") || Is("MeleeCritical"))
            sounds.GetValueOrDefault(GetCard(unit.CreatureType).HitEffect)?.Invoke();

        bool Is(string clip) => state == Animator.Hash(clip);
    }

    /// <returns>null for units without a weapon</returns>
    static Weapon.WeaponType? GetWeapon(SkinnedCreature unit) =>
        UnitsManager.GetSkinWeapon(unit) ?? GetTemplate(unit.CreatureType).Weapon?.Type;
}
