namespace Skelmoor;

/// <summary>After each hire its card rests for a while, in fixed time.</summary>
public sealed partial class CooldownManager
{
    readonly Dictionary<CreatureType, CooldownInfo> cooldownInfos = [];
    readonly float skipSeconds, restShare;

    /// <summary>For developers: without them all units are always ready.</summary>
    public bool CooldownsEnabled { get; set; } = true;

    /// <summary>The energy drink works.</summary>
    public bool IsBuffActive { get; private set; }

    /// <param name="skipSeconds">the battle begins that late in everybody's first rest</param>
    /// <param name="restShare">of the usual time that people's cards rest</param>
    public CooldownManager(IEnumerable<CreatureType> battleUnits, float skipSeconds, float restShare)
    {
        (this.skipSeconds, this.restShare) = (skipSeconds, restShare);
        foreach (var type in battleUnits)
            AddInfo(type, UnitAbilitiesManager.HasHeadStart(UnitsManager.Instance.GetCreature(type)!));
        AddInfo(XRayManager.Gunner, isHeadStart: false);
        if (GameController.Instance.BattleMode.GrenadeCooldown is { } rest)
            cooldownInfos[XRayManager.Grenade] = new CooldownInfo(this, rest, isHeadStart: false);
    }

    public void AddInfo(CreatureType type, bool isHeadStart)
    {
        if (UnitsManager.Instance.GetCreature(type) is not { } template)
            return;
        cooldownInfos[type] = new CooldownInfo(this, template.GetCooldownSeconds(restShare), isHeadStart);
    }

    /// <summary>Only the campaign begins with a cooldown. Elsewhere all units are ready at once.</summary>
    public void InitCooldowns()
    {
        foreach (var info in cooldownInfos.Values)
        {
            if (info.IsHeadStart)
                info.ForceCooldownEnd();
            else
                info.UpdateLastCallTime(-skipSeconds);
        }
    }

    public CooldownInfo GetCooldownInfo(CreatureType type) => cooldownInfos[type];

    public bool IsCooldownOver(CreatureType type) => cooldownInfos[type].IsCooldownOver;

    /// <summary>1 when the unit is ready.</summary>
    public float GetCooldownRatio(CreatureType type) => cooldownInfos[type].CooldownRatio;

    public void UpdateLastCallTime(CreatureType type) => cooldownInfos[type].UpdateLastCallTime(0);

    public void ForceCooldownEnd(CreatureType type) => cooldownInfos[type].ForceCooldownEnd();

    public void SetBuffActive(bool active)
    {
        if (active == IsBuffActive)
            return;
        IsBuffActive = active;
        var buffs = BuffManager.Instance;
        if (active)
            ApplyCooldownMult(buffs, 1 + 0.01f * buffs.GetOptionValue(BuffManager.Type.EnergyDrink, BuffManager.OptionType.Value));
        else
            RemoveCooldownMult(buffs);
    }

    /// <param name="filter">none takes all</param>
    public void ApplyCooldownMult(object sender, float mult, Func<CreatureType, bool>? filter = null)
    {
        foreach (var (type, info) in cooldownInfos)
        {
            if (filter?.Invoke(type) ?? true)
                info.ApplyCooldownMult(sender, mult);
        }
    }

    public void RemoveCooldownMult(object sender)
    {
        foreach (var info in cooldownInfos.Values)
            info.RemoveCooldownMult(sender);
    }

    public bool IsCooldownOverForAll(Func<CreatureType, bool> filter) =>
        cooldownInfos.All(it => !filter(it.Key) || it.Value.IsCooldownOver);
}
