using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Runs the tutorials of a campaign battle, one at a time: one may open the battle, and the others wait for their moment in it.
/// </summary>
public sealed class TutorialManager(GameController battle) : IDisposable
{
    /// <summary>The lesson comes when this share of the time until the final wave is over.</summary>
    const double FinalWaveShare = 0.8;

    BattleTutorialStep? current;
    bool inited;
    bool didSpawnEliteHumanUnit;

    /// <summary>The lesson with which the battle began; none if it began without.</summary>
    public BattleTutorialStep? ActivatedTutorialStepOnAwake { get; private set; }

    public bool IsTutorialStepInProgress => current != null;

    /// <summary>She has a balloon on the road or over the bus's bar, and a lesson would cut her short.</summary>
    public bool IsDriverTalking =>
        battle.HudOrNull is { BusAlarm.IsTalking: true } || battle.Object.GetInChildren<TLBalloon>().Any(static it => it.IsVisible);

    /// <summary>The driver has the screen.</summary>
    public bool IsTutorialUIActive
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Log.Line($"TutorialManager.IsTutorialUIActive = {value}");
            if (inited)
                Events.Instance.RaiseTutorialUIActiveChanged();
        }
    }

    /// <summary>Elite units would be one thing too many for a player who is still learning the barrel.</summary>
    public bool AllowsElites => TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.BattleTutorialNameBarrel)
        && ActivatedTutorialStepOnAwake is not TutorialBarrel && !IsTutorialStepInProgress;

    /// <summary>Only for a battle that the player fights himself. Without this call there are no tutorials.</summary>
    public void Init()
    {
        inited = true;
        battle.BattleEnded += Dispose;
    }

    /// <returns>false if none is due; one that starts sends the waves itself</returns>
    public bool ActivateOnMissionStart()
    {
        if (!inited)
            return false;
        BattleTutorialStep[] openings = [new TutorialHireNakedCS(), new TutorialBarrel(), new TutorialMedkit()];
        ActivatedTutorialStepOnAwake = Array.Find(openings, static step => step.CanStart);
        if (ActivatedTutorialStepOnAwake is { } due)
            ActivateStepObject(due);
        return ActivatedTutorialStepOnAwake != null;
    }

    public void OnStart()
    {
        if (!inited)
            return;
        double start = Clock.Fixed;
        Watch(new TutorialMorale(), IsAnyUnitAfraid, delay: 0);
        Watch(new TutorialFinalWave(), () => battle.ZombieSpawner.SecondsFromStartToFinalWave is var end
            && Clock.Fixed - start >= FinalWaveShare * end && Clock.Fixed - start < end, delay: 3);
        if (RestsLongerThanAtFirst)
            Watch(new TutorialRest(), () => battle.HasHiring && battle.HireDesk.HasHired, delay: 3);
        Watch(new TutorialRising(), WillOwnUnitRiseAsEnemy, delay: 0.8f);
        // the card comes one point before it can be paid
        Watch(new TutorialMinigun(),
            () => battle.HudOrNull is { UnitsPanel.MinigunButton: { Object.Active: true } gun } && gun.CanBuyCard(), delay: 0.3f);
        Watch(new TutorialEliteUnit(), () => didSpawnEliteHumanUnit, delay: 1.5f);
    }

    public void OnEliteHumanUnitSpawned() => didSpawnEliteHumanUnit = true;

    static bool RestsLongerThanAtFirst =>
        GameController.Settings.MissionOrNull?.RestShare > MissionsStorage.Instance.FirstMission.RestShare;

    /// <summary>One of the player's dead units will rise on the enemy's side.</summary>
    bool WillOwnUnitRiseAsEnemy()
    {
        foreach (var corpse in battle.CorpseManager.Corpses)
        {
            if (corpse.OldTeam == UnitTeam.Left && UnitsManager.IsZombie(corpse.SpawnVisualType))
                return true;
        }
        return false;
    }

    bool IsAnyUnitAfraid()
    {
        foreach (var unit in battle.UnitRegister.LeftUnits)
        {
            if (unit is CommonHumanBehaviour { Type: UnitType.Human, IsMoraleLow: true })
                return true;
        }
        return false;
    }

    void Watch(BattleTutorialStep step, Func<bool> isDue, float delay)
    {
        if (!step.IsPassed())
            battle.RunRoutineOnSceneObject(CoWatch(step, isDue, delay), Segment.FixedStep);
    }

    /// <summary>If another tutorial has begun during the delay, or the driver has, it waits for that and then as long again.</summary>
    IEnumerator<float> CoWatch(BattleTutorialStep step, Func<bool> isDue, float delay)
    {
        do
        {
            while (IsTutorialStepInProgress || !isDue() || IsDriverTalking)
                yield return Timing.WaitForFrame;
            if (delay > 0)
                yield return Timing.WaitForSeconds(delay);
        }
        while (IsTutorialStepInProgress || IsDriverTalking);
        if (inited && !battle.ExitProcessStarted)
            ActivateStepObject(step);
    }

    void ActivateStepObject(BattleTutorialStep step)
    {
        current = step;
        step.Deactivated += _ => current = null;
        step.Activate();
    }

    public void Dispose()
    {
        inited = false;
        battle.BattleEnded -= Dispose;
        current?.Deactivate();
    }
}
