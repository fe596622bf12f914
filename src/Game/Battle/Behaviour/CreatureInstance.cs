namespace Skelmoor;

/// <summary>A unit's current stats: at first those of its template, plus the bonus of its level.</summary>
public sealed class CreatureInstance
{
    const int DeveloperHealth = 1_000_000;
    const float DefaultCritMultiplier = 2;

    /// <summary>The bonus of the unit's level, already included in the stats below.</summary>
    public UnitUpgradeManager.BonusBattle Bonus { get; }
    public CreatureTemplate Template { get; }
    public HealthPoints HealthPoints { get; set; }
    public int Morale { get; }
    public Damage MeleeDamage { get; set; }
    public Weapon? Weapon { get; set; }
    public CreatureSpeed Speed { get; } = new();

    /// <summary>The chance that the unit goes on without a pause, in percent.</summary>
    public int Agility { get; set; }

    /// <summary>The chance that the unit strikes without hesitating, in percent.</summary>
    public int Aggression { get; set; }
    public PushInfo PushInfo { get; set; }
    public DamageResist DamageResist { get; set; }
    public Spawner.SpawnInfo SpawnInfo { get; }
    public float CritMultiplier { get; set; } = DefaultCritMultiplier;

    public CreatureInstance(CreatureTemplate template, Spawner.SpawnInfo spawnInfo)
    {
        SpawnInfo = spawnInfo;
        Template = template;
        Bonus = spawnInfo.Spawner.UnitUpgradesProvider.GetBonus(template, spawnInfo);

        bool hasShield = UnitAbilitiesManager.HasShield(template);
        // Units without a shield of their own can be given one of the default size during the battle.
        HealthPoints = new HealthPoints(GetMaxHealth(), hasShield ? template.MaxShield : BattleParams.Instance.ShieldSize);
        if (hasShield)
            HealthPoints.RestoreFullShield();

        Morale = template.MoraleV2.InitialMoral;
        MeleeDamage = template.MeleeDamage.Clone();
        MeleeDamage.Value += Bonus.MeleeDamage;
        MeleeDamage.CritChance += Bonus.MeleeDamageCritChance;
        Weapon = template.Weapon?.Clone();
        if (Weapon != null)
            Weapon.Damage.Value += Bonus.RangedDamage;

        Speed.SetDefaultSpeed(template, Bonus);
        Agility = template.Agility + Bonus.Agility;
        Aggression = template.Aggression;
        PushInfo = template.PushInfoTemplate.Clone();
        DamageResist = template.DamageResistConfig.Clone();
    }

    int GetMaxHealth()
    {
        if (Settings.Instance.LocalSave.MillionHP)
            return DeveloperHealth;

        // The mission sets the health of a boss who takes the place of a base.
        if (Template.Traits.ReplacesBase && GameController.Settings.MissionOrNull is { } mission)
            return (int)mission.HP;

        return Template.MaxHP + Bonus.Health;
    }
}
