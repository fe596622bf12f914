namespace Skelmoor;

/// <summary>
/// No two of a kind are quite alike: he differs a little in speed, mind and luck, and now and then is an elite human or one of the Sodden in
/// a rage. It also keeps the rage that his death gives to the player.
/// </summary>
public sealed class UnitRandomizer
{
    public enum Bonus
    {
        None, Elite, Rage,

        /// <summary>He gets no other.</summary>
        Disable,
    }

    const float RandomSpeedShare = 0.1f, EliteSpeedShare = 0.2f;
    const int RandomMind = 5, EliteMind = 5;
    const float RandomCritChance = 0.1f;
    const float RageDamage = 1.2f;
    const float TextHeight = 30, TextNearer = 10;

    readonly CommonUnitBehaviour unit;

    UnitRandomizer(CommonUnitBehaviour unit) => this.unit = unit;

    public Bonus CurrentBonus { get; private set; }

    /// <summary>Paid to the player when he dies.</summary>
    public int DeathRage { get; set; }

    static Dice Dice => GameController.Instance.Dice;

    /// <param name="bonus">None leaves it to chance</param>
    public static UnitRandomizer Create(CommonUnitBehaviour unit, Bonus bonus)
    {
        var randomizer = new UnitRandomizer(unit);
        if (UnitsManager.IsAnyHumanPerson(unit.CreatureType))
        {
            bool mayChange = bonus == Bonus.None && !GameController.Settings.HasPvpRightTeam;
            bool becomesElite = mayChange && BattleParams.Instance.EliteHumanChance > Dice.Percent();
            randomizer.CurrentBonus = becomesElite ? Bonus.Elite : bonus;
        }
        else if (UnitsManager.IsEvilUnit(unit.CreatureType))
        {
            bool mayChange = bonus == Bonus.None && UnitsManager.Instance.IsAnyBattleUnitRageable();
            bool becomesWild = mayChange && Dice.Percent() < BattleParams.Instance.BonusZombieRageChance;
            randomizer.CurrentBonus = becomesWild ? Bonus.Rage : bonus;
            int extra = randomizer.CurrentBonus == Bonus.Rage ? BattleParams.Instance.BonusZombieRage : 0;
            randomizer.DeathRage = unit.Creature!.Template.Cost.Rage + extra;
        }
        randomizer.Apply();
        return randomizer;
    }

    /// <summary>Comes on top of what he is by now, each time.</summary>
    void Apply()
    {
        var creature = unit.Creature!;
        var damage = creature.MeleeDamage;
        bool isElite = CurrentBonus != Bonus.None;
        creature.Speed.SetRandomSpeedDelta(GetRandomizedMoveSpeedDelta(creature.Speed.DefaultSpeed, isElite));
        creature.Agility = Math.Clamp(creature.Agility + GetMindModifier(BattleParams.Instance.RandomAgility, isElite), 1, 100);
        creature.Aggression = Math.Clamp(creature.Aggression + GetMindModifier(BattleParams.Instance.RandomAggression, isElite), 1, 100);
        if (damage.CritChance > 0 && BattleParams.Instance.RandomCritChance && UnitsManager.IsAnyHumanPerson(unit.CreatureType))
            damage.CritChance = Math.Clamp(damage.CritChance + Dice.Range(-RandomCritChance, RandomCritChance), 0, 1);
        if (CurrentBonus == Bonus.Rage)
            damage.Value = (int)MathF.Round(damage.Value * RageDamage, MidpointRounding.ToEven);
    }

    public static float GetRandomizedMoveSpeedDelta(float speed, bool isElite)
    {
        if (isElite)
            return EliteSpeedShare * speed;
        return BattleParams.Instance.RandomMoveSpeed ? Dice.Range(-RandomSpeedShare, RandomSpeedShare) * speed : 0;
    }

    public static float GetRandomizedMoveSpeed(float speed, bool isElite) => speed + GetRandomizedMoveSpeedDelta(speed, isElite);

    static int GetMindModifier(bool isRandom, bool isElite)
    {
        if (isElite)
            return EliteMind;
        return isRandom ? Dice.Next(-RandomMind, RandomMind) : 0;
    }

    /// <summary>Whoever changes it calls <see cref="UpdateVisualBonusEffect"/>, too.</summary>
    public void ChangeCurrentBonus(Bonus bonus)
    {
        if (bonus == CurrentBonus)
            return;
        CurrentBonus = bonus;
        Apply();
    }

    public void UpdateVisualBonusEffect()
    {
        if (!unit.Exists() || !unit.BattleUnit.Exists())
            return;
        var shown = unit.IsDead ? Bonus.None : CurrentBonus;
        unit.BattleUnit.SetBonusRageEffects(shown == Bonus.Rage);
        if (shown == Bonus.Elite)
            unit.BattleUnit.StartMoraleIndication(FearAndRageAnimation.AnimationType.Elite);
        else
            unit.BattleUnit.StopMoraleIndication(FearAndRageAnimation.AnimationType.Elite);
    }

    /// <summary>Only for those whom the player's side killed, or nobody.</summary>
    public void GiveRageOnDeath()
    {
        bool isOthers = unit.FatalDamageDealerTeam is UnitTeam.Right or UnitTeam.Neutral;
        if (DeathRage == 0 || isOthers || GameController.Settings.Mode == GameController.Mode.PvP)
            return;
        GameController.Instance.LeftTeam.WaterManager?.AddResource(WaterManager.Resource.Rage, DeathRage);
        if (CurrentBonus == Bonus.Rage)
            GameController.Instance.BattleEffects.ShowEarnedRage(unit.XYZ + new Vector3(0, TextHeight, -TextNearer), DeathRage);
    }
}
