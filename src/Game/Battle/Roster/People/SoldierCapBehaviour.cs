namespace Skelmoor;

/// <summary>
/// From time to time this captain's order makes all others elite. With the special power his own squad also reloads faster and hits
/// harder.
/// </summary>
[BehaviourOf(CreatureType.h_soldierCap)]
public sealed class SoldierCapBehaviour : HumanRangeBehaviour
{
    /// <summary>Makes all people of this unit's side elite, except the unit itself.</summary>
    public static void ApplyEliteBonusToUnitTeam(CommonHumanBehaviour sourceUnit)
    {
        foreach (var human in GetPeople(sourceUnit.Team).Where(it => it != sourceUnit))
            human.Randomizer.ChangeCurrentBonus(UnitRandomizer.Bonus.Elite);
    }

    /// <summary>Whether the shooter belongs to the captain's squad, and doesn't have the special power's bonus yet.</summary>
    static bool CanGetCaptainBonus(HumanRangeBehaviour shooter) =>
        !shooter.HasCaptainBonus && BattleSynergyManager.IsUnitFromSet(UnitSet.Military, shooter);

    static IEnumerable<CommonHumanBehaviour> GetPeople(UnitTeam team) =>
        GameController.Instance.UnitRegister.GetUnits(team).OfType<CommonHumanBehaviour>();

    protected override IEnumerator<float> CoWaitAfterTargetChangedPart1(ICommonBehaviour newTarget, int clipIdle) =>
        CheckIfSpecialIsAvailable() ? CoSpecial() : base.CoWaitAfterTargetChangedPart1(newTarget, clipIdle);

    bool CheckIfSpecialIsAvailable() =>
        GameController.Instance.Dice.Percent() < Creature.Template.SpecialActionProbability && GetPeople(Team).Any(IsHumanCanBeBuffed);

    bool IsHumanCanBeBuffed(CommonHumanBehaviour human)
    {
        if (human == this || human.IsDead)
            return false;

        return human.Randomizer.CurrentBonus == UnitRandomizer.Bonus.None
            || IsSpecialBought && human is HumanRangeBehaviour shooter && CanGetCaptainBonus(shooter);
    }

    IEnumerator<float> CoSpecial()
    {
        SpawnBalloon(UnitReplics.ReplicType.SoldierCapSpecial, ignoreCooldown: true);
        return CoPlayClipOnce(ClipSpecial, SpecialEvent);
    }

    /// <summary>Makes the others of his side elite. The special power also strengthens the shooters of his own squad.</summary>
    void SpecialEvent()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayDrillWhistle(BattleUnit.AudioSource));
        ApplyEliteBonusToUnitTeam(this);

        float boost = BattleParams.Instance.SoldierCapSwatReloadBoost;
        // At a speed of 0 reloading would never end.
        if (!IsSpecialBought || boost <= 0)
            return;

        foreach (var shooter in GetPeople(Team).OfType<HumanRangeBehaviour>().Where(CanGetCaptainBonus))
        {
            shooter.HasCaptainBonus = true;
            shooter.ReloadSpeed *= boost;
            var damage = shooter.Creature.Weapon!.Damage;
            damage.Value = (int)MathF.Round(damage.Value * BattleParams.Instance.SoldierCapSquadDamageFactor);
        }
    }
}
