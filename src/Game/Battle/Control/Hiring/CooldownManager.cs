namespace Skelmoor;

/// <summary>Gives each card a cooldown after a hire, in fixed time.</summary>
public sealed partial class CooldownManager
{
    readonly Dictionary<CreatureType, CooldownInfo> cooldownInfos = [];
    readonly float skipSeconds;
    readonly float cooldownMultiplier;

    /// <summary>Whether there are cooldowns. Developers can switch them off.</summary>
    public bool CooldownsEnabled { get; set; } = true;

    /// <summary>Whether the energy drink is active.</summary>
    public bool IsBuffActive { get; private set; }

    /// <param name="skipSeconds">how much of the first cooldown has passed when the battle begins</param>
    /// <param name="cooldownMultiplier">factor on the cooldowns of people</param>
    public CooldownManager(IEnumerable<CreatureType> battleUnits, float skipSeconds, float cooldownMultiplier)
    {
        this.skipSeconds = skipSeconds;
        this.cooldownMultiplier = cooldownMultiplier;

        foreach (var type in battleUnits)
            AddInfo(type, UnitAbilitiesManager.HasHeadStart(UnitsManager.GetTemplate(type)));

        AddInfo(XRayManager.Gunner, isHeadStart: false);
        if (GameController.Instance.BattleMode.GrenadeCooldown is { } seconds)
            cooldownInfos[XRayManager.Grenade] = new CooldownInfo(this, seconds, isHeadStart: false);
    }

    public void AddInfo(CreatureType type, bool isHeadStart)
    {
        if (UnitsManager.Instance.GetCreature(type) is not { } template)
            return;

        cooldownInfos[type] = new CooldownInfo(this, template.GetCooldownSeconds(cooldownMultiplier), isHeadStart);
    }

    /// <summary>Starts the cooldown of all cards without a head start. Used only in the campaign.</summary>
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

    /// <summary>Returns the progress of the cooldown, from 0 to 1.</summary>
    public float GetCooldownRatio(CreatureType type) => cooldownInfos[type].CooldownRatio;

    /// <summary>Starts the card's cooldown.</summary>
    public void UpdateLastCallTime(CreatureType type) => cooldownInfos[type].UpdateLastCallTime(delta: 0);

    public void ForceCooldownEnd(CreatureType type) => cooldownInfos[type].ForceCooldownEnd();

    /// <summary>Applies or removes the buff that changes all cooldowns.</summary>
    public void SetBuffActive(bool active)
    {
        if (active == IsBuffActive)
            return;

        IsBuffActive = active;

        var buffs = BuffManager.Instance;
        if (active)
        {
            float changePercent = buffs.GetOptionValue(BuffManager.Type.EnergyDrink, BuffManager.OptionType.Value);
            ApplyCooldownMult(buffs, 1 + 0.01f * changePercent);
        }
        else
        {
            RemoveCooldownMult(buffs);
        }
    }

    /// <summary>Multiplies the cooldowns of some cards.</summary>
    /// <param name="sender">the boost that this factor belongs to; each has only one</param>
    /// <param name="filter">selects the units; null for all</param>
    public void ApplyCooldownMult(object sender, float mult, Func<CreatureType, bool>? filter = null)
    {
        foreach (var (type, info) in cooldownInfos)
        {
            if (filter == null || filter(type))
                info.ApplyCooldownMult(sender, mult);
        }
    }

    public void RemoveCooldownMult(object sender)
    {
        foreach (var info in cooldownInfos.Values)
            info.RemoveCooldownMult(sender);
    }

    public bool IsCooldownOverForAll(Func<CreatureType, bool> filter) =>
        cooldownInfos.Where(it => filter(it.Key)).All(it => it.Value.IsCooldownOver);
}
