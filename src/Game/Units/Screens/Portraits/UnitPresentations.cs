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
        [Effect.MeleeShort] = OnMap(static it => it.PlayDemoMeleeShort()),
        [Effect.MeleeMedium] = OnMap(static it => it.PlayDemoMeleeMedium()),
        [Effect.MeleeLarge] = OnMap(static it => it.PlayDemoMeleeLarge()),
        [Effect.MeleeImpact] = OnMap(static it => it.PlayDemoMeleeImpact()),
        [Effect.MeleeJailer] = OnMap(static it => it.PlayDemoJailer()),
        [Effect.Saw] = OnMap(static it => it.PlayDemoSaw()),
        [Effect.Welding] = OnMap(static it => it.PlayDemoWelding()),
        [Effect.MedicFall] = OnMap(static it => it.PlayDemoMedkitMedicFall()),
        [Effect.MedkitFall] = OnMap(static it => it.PlayDemoMedkitFall()),
        [Effect.Medkit] = InBattle(static it => it.UseMedkit()),
        [Effect.MechFall] = OnMap(static it => it.PlayDemoMechFall()),
        [Effect.TurretDetect] = TurretDetect,
        [Effect.Molotov] = OnMap(static it => it.PlayDemoMolotov()),
        [Effect.Nitrogen] = InBattle(static it => it.NitrogenExplosion()),
        [Effect.Barrel] = InBattle(static it => it.BarrelHit()),
    };

    static Action OnMap(Action<SoundsMap> play) => () => SoundManager.TryPlayOn(play);

    static Action InBattle(Action<SoundsBattle> play) => () => SoundManager.TryPlayOn(play);

    static void TurretDetect() => SoundManager.TryPlayOn<SoundsCommon>(
        static common => SoundManager.TryPlayOn<SoundsBattle>(battle => battle.PlayTurretDetect(common.SourceGuiAddit)));

    static CreatureTemplate TemplateOf(CreatureType type) => UnitsManager.TemplateOf(UnitsManager.GetRealType(type));

    static CreatureCard CardOf(CreatureType type) => UnitsManager.NatureOf(type).Card;

    /// <summary>Returns the main action with its opening and ending.</summary>
    public static IEnumerable<Step> Greeting(CreatureType type)
    {
        if (UnitsManager.IsHumanItem(type))
            return MainAction(type);
        bool isArmed = TemplateOf(type).IsRanged;
        var card = CardOf(type);
        Step[] opening = card.Opening ?? [new(isArmed ? "Aim" : "Idle", 0.2f)];
        Step[] ending = card.Ending ?? (isArmed ? [new("Reload")] : []);
        return [.. opening, .. MainAction(type), .. ending];
    }

    public static IEnumerable<Step> MainAction(CreatureType type)
    {
        if (CardOf(type).Action is { } own)
            return own;
        if (UnitsManager.IsHumanItem(type))
            return [new("Spawn")];
        var template = TemplateOf(type);
        if (!template.IsRanged)
            return [new("MeleeCritical")];
        int shots = template.FightCategory == CreatureTemplate.CreatureFightCategory.Sniper ? 1 : 2;
        return Enumerable.Repeat(new Step("Fire"), shots);
    }

    /// <summary>Shows the effect or plays the sound at the start of a clip.</summary>
    public static void ShowEffect(Effect effect, UnitAnimatedImage who)
    {
        if (effect == Effect.Coin)
            FxEarnedResourceText.ShowBeside(who.Object, new Vector2(19, 30), BattleLoot.InBattleItemType.Coins, 1);
        else if (who.NeedSounds)
            sounds.GetValueOrDefault(effect)?.Invoke();
    }

    /// <summary>Plays the sound of a shot, a blow or a landing.</summary>
    public static void PlaySoundOfEvent(SkinnedCreature who, int state, AudioSource source)
    {
        var weapon = WeaponOf(who);
        if (Is("Fire") && weapon == Weapon.WeaponType.Flamethrower)
            SoundManager.TryPlayOn<SoundsMap>(static it => it.PlayDemoFlamethrower());
        else if (weapon != null && (Is("Fire") || Is("Action")))
            SoundManager.TryPlayOn<SoundsBattle>(it => it.WeaponShoot(source, weapon.Value));
        else if (Is("Spawn") || Is("Melee") || Is("MeleeCritical"))
            sounds.GetValueOrDefault(CardOf(who.CreatureType).Hit)?.Invoke();

        bool Is(string clip) => state == Animator.Hash(clip);
    }

    /// <returns>null for units without a weapon</returns>
    static Weapon.WeaponType? WeaponOf(SkinnedCreature who) => UnitsManager.WeaponOfSkin(who) ?? TemplateOf(who.CreatureType).Weapon?.Type;
}
