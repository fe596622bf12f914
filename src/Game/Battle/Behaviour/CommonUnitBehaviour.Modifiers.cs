namespace Skelmoor;

/// <summary>How willing somebody is, and what takes his will: fear, a blow that threw him back, the storm.</summary>
public abstract partial class CommonUnitBehaviour
{
    /// <summary>In percent: how often he goes on at once.</summary>
    public int Agility => Math.Clamp(creature.Agility, 0, 100);

    /// <summary>In percent: how often he strikes without hesitating.</summary>
    public int Aggression => Math.Clamp(creature.Aggression, 0, 100);

    public virtual bool Debuffable => true;
    public int MoralePosition => (int)XZ.X;
    public int MoraleInitial => creature.Template.MoraleV2.InitialMoral;
    public int MoraleAura => creature.Template.MoraleV2.BDMoral;
    public int MoraleAuraLeft => MoveDirectionX < 1 ? creature.Template.MoraleV2.MoralDistanceForward : creature.Template.MoraleV2.MoralDistanceBack;
    public int MoraleAuraRight => MoveDirectionX >= 0 ? creature.Template.MoraleV2.MoralDistanceForward : creature.Template.MoraleV2.MoralDistanceBack;

    public void ApplyMoraleDebuff(bool applyDebuff) => OnMoralDebuffApplied(applyDebuff);

    protected virtual void OnMoralDebuffApplied(bool debuffApplied) { }

    /// <summary>The poisoned look.</summary>
    public void ApplyPoisonEffect() => BattleUnit.SetShieldEffects(true);

    void KillStormPull() { }
}
