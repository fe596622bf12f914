using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How a unit dies, turns into another, and rises again.</summary>
public abstract partial class CommonUnitBehaviour
{
    static readonly int hashBurn = ClipData.Hash("Burn");

    /// <summary>Whether fire kills the unit without burning it to ashes.</summary>
    public bool DenyFireDisintegration { get; set; }

    /// <summary>Returns the scale of the dying body: it faces where the last blow came from.</summary>
    public virtual Vector2 GetDieAnimationScaleX() => new(-FatalDamageDirectionX, 1);

    /// <summary>Which way the feet of the fallen body point: 1 or -1.</summary>
    public int PositionDirectionOffsetOnDeath =>
        CorpseManager.UnitIgnoresFatalDamageDirection(VisualType) ? -MoveDirectionX : -FatalDamageDirectionX;

    /// <summary>Called at the death clip's event.</summary>
    protected virtual void OnDieAnimEvent() { }

    protected virtual void OnDieAnimationComplete() { }

    /// <summary>Called when the unit begins to rise from a corpse.</summary>
    protected virtual void ResurrectActions() { }

    /// <summary>
    /// Takes the dead unit out of the fight: pays its rage, removes it from the register, and blows it up if its kind may explode. Every
    /// override has to call this. The classes of people and zombies then run <see cref="CoDie"/>.
    /// </summary>
    protected virtual void Die()
    {
        bool burnsToAshes = FatalDamageType == DamageType.Fire && !DenyFireDisintegration && !Disintegrated;
        if (burnsToAshes)
        {
            MarkDisintegrated();
            BattleUnit.SetBurningDisintegation();
        }

        Randomizer.GiveRageOnDeath();

        // Removes the signs of the bonus, because the unit is dead.
        Randomizer.UpdateVisualBonusEffect();

        if (BattleUnit.Exists())
        {
            BattleUnit.StopAllMoraleIndications();
            BattleUnit.SetShieldEffects(false);
            BattleUnit.DestroyCollider();
        }

        var explosion = creature.Template.Traits.SmallExplosionInfo;
        bool explodes = explosion != null && explosion.Chance > GameController.Instance.Dice.Percent();
        // Before the events, whose listeners check whether the unit can rise again.
        if (explodes)
            MarkDisintegrated();

        Events.Instance.RaiseUnitKilled(this);
        GameController.Instance.GetTeam(Team).RaiseUnitDied(this);
        GameController.Instance.UnitRegister.UnregisterUnit(this);

        if (explodes)
            SmallExplosionDeath();
    }

    /// <summary>Spawns the explosion of the unit's row. The caller has made sure that no corpse will be left.</summary>
    protected void SmallExplosionDeath()
    {
        var explosion = creature.Template.Traits.SmallExplosionInfo!;
        var position = XYZ + new Vector3(explosion.OffsetX * FatalDamageDirectionX, 0, 0);
        var cause = new Spawner.SpawnInfo { Spawner = SpawnInfo.Spawner, Options = SpawnInfo.Options, SpawnedByUnit = CreatureType };
        GameController.Instance.AoeTemplates.Spawn(explosion.Template, position, cause);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.SmallExplosion(BattleUnit.AudioSource));

        if (!DenyFireDisintegration && explosion.BurningDisintegration)
            BattleUnit.SetBurningDisintegation();
    }

    /// <summary>Turns the unit into another kind by chance, or plays its death clip, in fixed steps.</summary>
    /// <param name="clipDeath">0 if the figure has none</param>
    protected IEnumerator<float> CoDie(int clipDeath)
    {
        if (!Disintegrated && TryConvert())
            yield break;

        if (clipDeath == 0)
        {
            RaiseDied();
            yield break;
        }

        GameController.Instance.UnitRegister.RegisterDyingUnit(this);
        if (BattleUnit.IsBurningAway)
            yield return Timing.WaitFor(CoBurn(BattleUnit.GetClip(hashBurn)));

        BattleUnit.SpriteScale = GetDieAnimationScaleX();
        BattleUnit.PlayClip(clipDeath, OnDieAnimEvent);
        BattleEffects.VaryFall(BattleUnit.Animator);

        do
            yield return Timing.WaitForFrame;
        while (!BattleUnit.IsClipEnded);

        OnDieAnimationComplete();
        BattleUnit.ClearEventDelegate(clipDeath);
        RaiseDied();
    }

    IEnumerator<float> CoBurn(int clip)
    {
        if (clip == 0)
            yield break;

        FireManager.ShowFlames(this);
        BattleUnit.PlayClip(clip);

        do
            yield return Timing.WaitForFrame;
        while (!BattleUnit.IsClipEnded);
    }

    /// <summary>Replaces the dead unit with a living one of another kind, by chance.</summary>
    bool TryConvert()
    {
        var next = BattleParams.Instance.DeadConversion.TryConvert(creature.Template.UnitId, GameController.Instance.Dice);
        if (next == CreatureType.None)
            return false;

        ConvertTo(next, offsetZ: 0);
        return true;
    }

    /// <summary>Replaces this unit with another kind at the same place.</summary>
    public void ConvertTo(CreatureType visualType, float offsetZ)
    {
        MarkDisintegrated();

        var team = GameController.Instance.GetTeam(Spawner.GetSpawnTeamForUnit(visualType, Team));
        team.Spawner.SpawnUnit(new Spawner.Options(visualType, XZ.X, XZ.Y + offsetZ, SpawnInfo.Options.Level)
        {
            SpawnLookDirectionX = MoveDirectionX,
            ResurrectFrom = new CorpseManager.ResurrectFromInfo(new SkinnedCreature(CreatureType, Skin: 0)),
            ResurrectCounter = SpawnInfo.Options.ResurrectCounter,
        });

        RaiseDied();
        Destroy();
    }

    /// <summary>Makes the unit rise from a corpse, in fixed steps. It can't be hurt for a while.</summary>
    protected IEnumerator<float> ProcessResurrect(int resClip)
    {
        float immortalSeconds = BattleParams.Instance.ImmortalTimeAfterResurrectSeconds;
        if (immortalSeconds > 0)
            immortalResurrectTimeEnd = Clock.Fixed + immortalSeconds;

        int direction = SpawnInfo.Options.SpawnLookDirectionX;
        BattleUnit.PlayClip(resClip);
        SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.PlayRising());
        BattleUnit.SpriteScale = new Vector2(direction, 1);

        do
            yield return Timing.WaitForFrame;
        while (!IsDead && !BattleUnit.IsClipEnded);

        GameController.Instance.CorpseManager.SpawnDecal(CorpseManager.Decal.Spawn, this, direction);

        // The clip may leave the figure a little beside its position, which now catches up.
        XZ -= new Vector2(creature.Template.SpawnShift * direction, 0);
        ClearTarget();
    }
}
