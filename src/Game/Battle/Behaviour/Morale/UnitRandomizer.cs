namespace Skelmoor;

/// <summary>
/// Varies a unit's speed, agility, aggression and chance of critical hits a little, and sometimes makes it an elite human or an enraged
/// zombie. Also stores the rage that the player gets when the unit dies.
/// </summary>
public sealed class UnitRandomizer
{
    public enum Bonus
    {
        None, Elite, Rage,

        /// <summary>Prevents a random bonus. Instead of random changes, the unit gets the elite's speed, agility and aggression.</summary>
        Disable,
    }

    const float SpeedVariation = 0.1f, EliteSpeedBonus = 0.2f;
    const int StatVariation = 5, EliteStatBonus = 5;
    const float CritChanceVariation = 0.1f;
    const float RageDamageFactor = 1.2f;
    const float TextOffsetY = 30, TextOffsetZ = 10;

    UnitRandomizer(CommonUnitBehaviour unit) => Unit = unit;

    public CommonUnitBehaviour Unit { get; }
    public CreatureInstance Creature => Unit.Creature;
    public Bonus CurrentBonus { get; private set; }

    /// <summary>Paid to the player when the unit dies.</summary>
    public int DeathRage { get; set; }

    static Dice Dice => GameController.Instance.Dice;

    /// <summary>
    /// Whether enemies can be enraged. They are stronger and pay extra rage, so they come only if the player can spend it: if a unit that
    /// costs rage is in the deck of this battle, or has ever been in his own.
    /// </summary>
    static bool CanEnemiesRage
    {
        get
        {
            var deck = GameController.Settings.Deck ?? [];
            return UnitsManager.Instance.WasAnyBattleUnitRageable || deck.Any(CostsRage);
        }
    }

    static bool CostsRage(CreatureType unit) => UnitsManager.Instance.GetCreature(unit)?.Cost.Rage > 0;

    /// <param name="bonus">None leaves it to chance</param>
    public static UnitRandomizer Create(CommonUnitBehaviour unit, Bonus bonus)
    {
        if (unit == null)
            throw new ArgumentNullException(nameof(unit), "Failed to create UnitRandomizeController for unit == null");

        var randomizer = new UnitRandomizer(unit);
        if (UnitsManager.IsAnyHumanPerson(unit.CreatureType))
        {
            bool becomesElite = bonus == Bonus.None && GameController.Instance.BattleMode.CanHumansBeElite
                && BattleParams.Instance.EliteHumanChance > Dice.Percent();
            randomizer.CurrentBonus = becomesElite ? Bonus.Elite : bonus;
        }
        else if (UnitsManager.IsEvilUnit(unit.CreatureType))
        {
            bool becomesEnraged = bonus == Bonus.None && CanEnemiesRage && unit is not TutorialZombieBehaviour
                && Dice.Percent() < BattleParams.Instance.BonusZombieRageChance;
            randomizer.CurrentBonus = becomesEnraged ? Bonus.Rage : bonus;

            int extra = randomizer.CurrentBonus == Bonus.Rage ? BattleParams.Instance.BonusZombieRage : 0;
            randomizer.DeathRage = randomizer.Creature.Template.Cost.Rage + extra;
        }

        randomizer.Apply();
        return randomizer;
    }

    /// <summary>Applies random changes and the bonus to the unit's current stats. Calls add up.</summary>
    public void Apply()
    {
        if (!Enum.IsDefined(CurrentBonus))
            throw new InvalidOperationException("Can't apply unit bonus for: " + CurrentBonus);

        // Any bonus, even Disable, makes the unit as fast, agile and aggressive as the elite.
        bool hasBonus = CurrentBonus != Bonus.None;
        Creature.Speed.SetRandomSpeedDelta(GetRandomizedMoveSpeedDelta(Creature.Speed.DefaultSpeed, hasBonus));
        Creature.Agility = Math.Clamp(Creature.Agility + GetRandomAgilityModifier(hasBonus), 1, 100);
        Creature.Aggression = Math.Clamp(Creature.Aggression + GetRandomAggressionModifier(hasBonus), 1, 100);

        var damage = Creature.MeleeDamage;
        if (damage.CritChance > 0)
            damage.CritChance = Math.Clamp(damage.CritChance + GetRandomCritChanceModifier(Unit.CreatureType), 0, 1);

        if (CurrentBonus == Bonus.Elite)
            GameController.Instance.TutorialManager.OnEliteHumanUnitSpawned();
        else if (CurrentBonus == Bonus.Rage)
            damage.Value = (int)MathF.Round(damage.Value * RageDamageFactor, MidpointRounding.ToEven);
    }

    public static float GetRandomizedMoveSpeedDelta(float speed, bool isElite)
    {
        if (isElite)
            return EliteSpeedBonus * speed;

        return BattleParams.Instance.RandomMoveSpeed ? Dice.Range(-SpeedVariation, SpeedVariation) * speed : 0;
    }

    public static float GetRandomizedMoveSpeed(float speed, bool isElite) => speed + GetRandomizedMoveSpeedDelta(speed, isElite);

    public static int GetRandomAgilityModifier(bool isElite) => GetStatModifier(BattleParams.Instance.RandomAgility, isElite);

    public static int GetRandomAggressionModifier(bool isElite) => GetStatModifier(BattleParams.Instance.RandomAggression, isElite);

    /// <summary>Returns a random change of the chance of critical hits: 0 for zombies and bandits.</summary>
    public static float GetRandomCritChanceModifier(CreatureType creature) =>
        BattleParams.Instance.RandomCritChance && UnitsManager.IsAnyHumanPerson(creature)
            ? Dice.Range(-CritChanceVariation, CritChanceVariation) : 0;

    static int GetStatModifier(bool isRandom, bool isElite)
    {
        if (isElite)
            return EliteStatBonus;

        return isRandom ? Dice.Next(-StatVariation, StatVariation) : 0;
    }

    /// <summary>Gives the unit another bonus, and shows it.</summary>
    public void ChangeCurrentBonus(Bonus bonus)
    {
        if (bonus == CurrentBonus)
            return;

        CurrentBonus = bonus;
        Apply();
        UpdateVisualBonusEffect();
    }

    /// <summary>Shows the unit's bonus. Called when the unit has finished rising, when its bonus changes, and when it dies.</summary>
    public void UpdateVisualBonusEffect()
    {
        if (!Unit.Exists() || !Unit.BattleUnit.Exists())
            return;

        var shown = Unit.IsDead ? Bonus.None : CurrentBonus;
        Unit.BattleUnit.SetBonusRageEffects(shown == Bonus.Rage);

        if (shown == Bonus.Elite)
            Unit.BattleUnit.StartMoraleIndication(FearAndRageAnimation.AnimationType.Elite);
        else
            Unit.BattleUnit.StopMoraleIndication(FearAndRageAnimation.AnimationType.Elite);
    }

    /// <summary>
    /// Gives the player this unit's rage, unless an enemy or a neutral unit killed it, or the minigun is firing, which is paid for with
    /// rage.
    /// </summary>
    public void GiveRageOnDeath()
    {
        if (DeathRage == 0 || Unit.FatalDamageDealerTeam is UnitTeam.Right or UnitTeam.Neutral)
            return;
        if (!GameController.Instance.BattleMode.GrantsRageForKills
            || XRayManager.Instance.ActiveSpecial == XRayManager.SpecialsType.Minigun)
            return;

        var water = GameController.Instance.LeftTeam.WaterManagerOrNull;
        int gainedRage = water?.AddResource(WaterManager.Resource.Rage, DeathRage) ?? 0;
        AnimateDeathRage(gainedRage);
    }

    /// <summary>Shows how much rage the unit paid, if it was enraged itself.</summary>
    public void AnimateDeathRage(int rageCount)
    {
        if (CurrentBonus != Bonus.Rage)
            return;

        // In front of the unit, so that no crowd hides the text, but at the same height on the screen.
        var offset = new Vector3(0, TextOffsetY + ApplySpriteOffsetY.Get(TextOffsetZ), -TextOffsetZ);
        GameController.Instance.BattleEffects.ShowEarnedRage(Unit.XYZ + offset, rageCount);
    }
}
