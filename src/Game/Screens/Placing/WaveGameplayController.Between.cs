using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Between two waves the screen goes dark, the road is cleared, and the survivors return to their cells.</summary>
public sealed partial class WaveGameplayController
{
    /// <summary>How far units may run after a wave. Beyond the end of the road they would be lost.</summary>
    const float MaxSurvivorX = 340;

    Tweener? scrolling;

    IEnumerable<CommonHumanBehaviour> Survivors => team.TeamUnits.OfType<CommonHumanBehaviour>().Where(it => !it.IsDead);

    IEnumerator<float> CoEndWave()
    {
        WaveEnded();
        if (!battle.IsInProgress)
            yield break;

        float secondsBeforeFade = parameters.DelayBeforeFade;
        if (!AreAllDead(UnitTeam.Right))
            secondsBeforeFade += parameters.AdditionalDelayBeforeFade;

        battle.LootRegister.CollectAll(instant: false);
        yield return Timing.WaitFor(CoKeepSurvivorsOnRoad(secondsBeforeFade));
        overlay.FadeTo(darkness: 1, parameters.FadeDuration);
        yield return Timing.WaitFor(CoKeepSurvivorsOnRoad(parameters.FadeDuration));

        battle.BuffActionsManager.DeactivateCurrentBuff();
        CurrentWave++;
        ClearRoad();

        var setup = CoNewWaveSetup?.Invoke();
        while (setup != null && setup.MoveNext())
        {
            KeepSurvivorsOnRoad();
            yield return setup.Current;
        }

        if (!battle.IsInProgress)
            yield break;

        // The player can scroll again, unless the event lets the camera glide back to the start first.
        MoveScroller(from: 0, to: 0, duration: 0.01f);
        NewWaveSetup();
        ResetUnits();
        overlay.FadeTo(darkness: 0, parameters.UnfadeDuration);
        yield return Timing.WaitFor(CoSetUpWave());
    }

    IEnumerator<float> CoKeepSurvivorsOnRoad(float seconds)
    {
        double end = Clock.Fixed + seconds;
        while (!Clock.HasReached(end))
        {
            KeepSurvivorsOnRoad();
            yield return Timing.WaitForFrame;
        }
    }

    void KeepSurvivorsOnRoad()
    {
        foreach (var person in Survivors.Where(it => it.XZ.X > MaxSurvivorX))
            person.XZ = person.XZ with { X = MaxSurvivorX };
    }

    /// <summary>
    /// Places survivors and enemies, and then lets the player place units. The enemies come after the van has stopped, so that no unit
    /// shoots too early.
    /// </summary>
    IEnumerator<float> CoSetUpWave()
    {
        double end = Clock.Fixed + parameters.UnitStepDuration;
        while (!Clock.HasReached(end))
        {
            PlaceUnitsOnCells(secondsAway: end - Clock.Fixed);
            yield return Timing.WaitForFrame;
        }

        spawnEnemies();
        yield return Timing.WaitForFrame;
        yield return Timing.WaitForFrame;
        PlaceUnitsOnCells();
        // Poison may have killed somebody on the way to his cell. Somebody who will rise again returns to it after the wave.
        if (!battle.WillAnyUnitRise(team.Team))
            FreeCellsOfDead();

        battle.LootRegister.CollectAll(instant: true);

        // otherwise the enemies would wait until the player hires somebody
        battle.UnitRegister.HumanUnitHired = true;
        if (battle.IsInProgress)
            SetStrategyMode(true);
    }

    /// <summary>
    /// Removes all units but the survivors, all bodies and all effects. Those that are just fading would otherwise stay half-transparent
    /// while units are being placed.
    /// </summary>
    void ClearRoad()
    {
        var register = battle.UnitRegister;
        var others = register.Units.Where(it => it.Type != UnitType.Base && !IsOwnPerson(it));
        var deadBodies = battle.Object.GetInChildren<BattleUnit>().Where(it => it.Behaviour is { IsDead: true });
        var leftOver = others.OfType<Component>().Concat(deadBodies).Concat(register.Medkits);
        foreach (var component in leftOver.ToArray().Where(it => it.Exists()))
            component.Object.Destroy();

        battle.CorpseManager.FadeAllCorpses(fade: false);
        battle.CorpseManager.GetCorpsesHolder().DestroyChildren();
        battle.AoeTemplates.Object.DestroyChildren();

        var groundEffects = battle.StackedEffects.Object;
        groundEffects.DestroyChildren();
        foreach (var effect in battle.BattleEffects.EffectsParent.Children.Where(it => it != groundEffects).ToArray())
            effect.Destroy();

        battle.BuffActionsManager.ClearEnhancedTeamEffects();

        bool IsOwnPerson(ICommonBehaviour unit) => unit.Team == team.Team && unit is CommonHumanBehaviour;
    }

    /// <summary>Puts the survivors back on their cells, and clears the cells of the dead.</summary>
    void ResetUnits()
    {
        FreeCellsOfDead();
        foreach (var person in Survivors)
        {
            person.ResetMoveAwayFromBusWay();
            person.Mover.LookAtDirection(right: true);
        }

        PlaceUnitsOnCells();
    }

    void FreeCellsOfDead()
    {
        foreach (var cell in Cells.Cells.Where(cell => !GetUnitsOn(cell).Any()))
            cell.SetUnit(SkinnedCreature.None);
    }

    /// <summary>
    /// Returns the survivors who belong on this cell. They are identified by type, which is unique per card, because the unit may have
    /// died and risen again, or may have a partner.
    /// </summary>
    IEnumerable<CommonHumanBehaviour> GetUnitsOn(BattleUnitCell cell) => Survivors.Where(it => it.CreatureType == cell.Unit.CreatureType);

    /// <param name="secondsAway">seconds until the units reach their cells</param>
    void PlaceUnitsOnCells(double secondsAway = 0)
    {
        foreach (var cell in Cells.Cells)
            PlaceUnitsOn(cell, secondsAway);
    }

    public void PlaceUnitsOn(BattleUnitCell cell, double secondsAway = 0)
    {
        const float partnerDistance = 10;
        foreach (var (i, person) in GetUnitsOn(cell).Index())
        {
            float distanceToWalk = (float)secondsAway * person.Creature.Speed.MoverSpeed;
            person.XZ = parameters.GetUnitPositionForSpawn(cell.Index) - new Vector2(partnerDistance * i + distanceToWalk, 0);
            // the crowd of the last wave may have shifted the picture
            person.BattleUnit.VisualOffset = Vector2.Zero;
        }
    }
}
