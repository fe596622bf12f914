using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Runs the tutorials of a campaign battle, one at a time. One may start the battle; the others wait for their conditions.
/// </summary>
public sealed class TutorialManager(GameController battle) : IDisposable
{
    /// <summary>The share of the time before the final wave at which its tutorial starts.</summary>
    const double FinalWaveShare = 0.8;

    BattleTutorialStep? current;

    /// <summary>Whether this battle has tutorials and isn't over.</summary>
    bool inited;

    /// <summary>Whether one of the player's people has become elite in this battle.</summary>
    bool didSpawnEliteHumanUnit;

    /// <summary>The tutorial that started the battle, even if it is over now; null for none.</summary>
    public BattleTutorialStep? ActivatedTutorialStepOnAwake { get; private set; }

    public bool IsTutorialStepInProgress => current != null;

    /// <summary>Whether a tutorial takes away all rage but a little.</summary>
    public bool IsRageLimited => current is TutorialBarrel { IsRageLimited: true };

    /// <summary>Whether the driver has a balloon on the road or above the bus's bar. A tutorial would interrupt her.</summary>
    public bool IsDriverTalking =>
        battle.HudOrNull is { BusAlarm.IsTalking: true } || battle.Object.GetInChildren<TLBalloon>().Any(it => it.IsVisible);

    /// <summary>Whether the driver is giving a speech on the screen.</summary>
    public bool IsTutorialUIActive
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Log.Info($"TutorialManager.IsTutorialUIActive = {value}");

            if (inited)
                Events.Instance.RaiseTutorialUIActiveChanged();
        }
    }

    /// <summary>
    /// Whether the player's people can be elite. Not until after the battle with the barrel tutorial, and not while another tutorial is
    /// running.
    /// </summary>
    public bool AllowsElites => TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.BattleTutorialNameBarrel)
        && ActivatedTutorialStepOnAwake is not TutorialBarrel && !IsTutorialStepInProgress;

    /// <summary>Enables tutorials. Only called for battles that the player fights himself.</summary>
    public void Init()
    {
        inited = true;
        battle.BattleEnded += Dispose;
    }

    /// <summary>
    /// Starts the tutorial for the start of the battle, and returns whether there is one. The tutorial then starts the waves.
    /// </summary>
    public bool ActivateOnMissionStart()
    {
        if (!inited)
            return false;

        BattleTutorialStep[] openingSteps = [new TutorialHireNakedCS(), new TutorialBarrel(), new TutorialMedkit()];
        ActivatedTutorialStepOnAwake = Array.Find(openingSteps, step => step.CanStart);
        if (ActivatedTutorialStepOnAwake is { } step)
            ActivateStepObject(step);

        return ActivatedTutorialStepOnAwake != null;
    }

    /// <summary>Starts checking the conditions of tutorials during the battle.</summary>
    public void OnStart()
    {
        if (!inited)
            return;

        Watch(new TutorialMorale(), IsAnyUnitAfraid, delay: 0);
        Watch(new TutorialFinalWave(), IsFinalWaveNear, delay: 3);

        if (HasLongerCooldown)
            Watch(new TutorialRest(), () => battle.HasHiring && battle.HireDesk.HasHired, delay: 3);

        Watch(new TutorialRising(), HasRisingCorpse, delay: 0.8f);
        Watch(new TutorialMinigun(), CanBuyMinigun, delay: 0.3f);
        Watch(new TutorialEliteUnit(), () => didSpawnEliteHumanUnit, delay: 1.5f);
    }

    bool CanBuyMinigun()
    {
        if (battle.HudOrNull?.UnitsPanel.MinigunButton is not { Object.Active: true } minigun)
            return false;

        // the card appears one point before the player can afford it
        return minigun.CanBuyCard();
    }

    /// <summary>Whether the countdown to the final wave is running. A cutscene delays it.</summary>
    bool IsFinalWaveNear()
    {
        var spawner = battle.ZombieSpawner;
        double seconds = Clock.Fixed - spawner.StartTime;
        int end = spawner.SecondsFromStartToFinalWave;
        return spawner.IsSpawning && seconds >= FinalWaveShare * end && seconds < end;
    }

    /// <summary>Called when a person becomes elite, which a tutorial then explains.</summary>
    public void OnEliteHumanUnitSpawned() => didSpawnEliteHumanUnit = true;

    static bool HasLongerCooldown =>
        GameController.Settings.MissionOrNull?.CooldownMultiplier > MissionsStorage.Instance.FirstMission.CooldownMultiplier;

    bool HasRisingCorpse()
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

    /// <summary>
    /// Starts a tutorial shortly after it is due. If another one or the driver has started in the meantime, or if it is no longer due, it
    /// comes later.
    /// </summary>
    IEnumerator<float> CoWatch(BattleTutorialStep step, Func<bool> isDue, float delay)
    {
        do
        {
            while (!CanStart())
                yield return Timing.WaitForFrame;

            if (delay > 0)
                yield return Timing.WaitForSeconds(delay);
        }
        while (!CanStart());

        if (inited && !battle.ExitProcessStarted)
            ActivateStepObject(step);

        bool CanStart() => !IsTutorialStepInProgress && isDue() && !IsDriverTalking;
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
