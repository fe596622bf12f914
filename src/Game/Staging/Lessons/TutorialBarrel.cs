using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Starts the first battle with a barrel. The driver gets out and presents it; the player drops barrels until one kills, and each miss is
/// refunded. The tutorial is completed as soon as it starts, so a player who loses the battle isn't helped in the next one.
/// </summary>
public sealed class TutorialBarrel : BattleTutorialStep
{
    enum Stage { Introduction, Aiming, Missed, Hit, Hiring }

    const CreatureType Barrel = CreatureType.item_barrel, FirstHuman = CreatureType.h_naked;
    const float PraiseDelaySeconds = 1;

    Stage stage;
    RoutineHandle? coShowSuccessBalloon;

    public override string TutorialName => TutorialStorage.BattleTutorialNameBarrel;

    public override bool CanStart => base.CanStart && Deck.Contains(Barrel);

    /// <summary>Whether the player still has to hit a zombie. Until then, he can't have more rage than a barrel costs.</summary>
    public bool IsRageLimited => stage < Stage.Hit;

    DriverMoveFromBus Driver => ((BattleBus)Battle.BattleBus).DriverMoveFromBus;
    SceneObject BarrelTip => Hud.DriverMenu.TextBarrelTip.Object;

    protected override void OnActivated()
    {
        Battle.ZombieSpawner.BeginSpawn(GameController.Settings.Mission);
        CreateTutorialZombie();

        Driver.ChangeState(DriverMoveFromBus.DriverState.Tutorial4);
        Driver.InitDistToMove(isSmall: true);
        Driver.Object.Active = true;
        Driver.DriverActionsCompleted += Introduce;

        Battle.UnitRegister.LeftUnitAdded += OnLeftUnitAdded;
        Events.Instance.ZombieKilledByBarrel += OnKill;
        WaterManager.ResourcesChanged += OnResourcesChanged;
        Battle.HireDesk.UnitHired += OnHired;

        EnterSpeechMode(animate: false);
        MakePassed();
    }

    // The zombie stands still, even after a missed barrel has woken the others, and is weak enough for the weakest barrel.
    void CreateTutorialZombie()
    {
        float x = (Battle.RightTeam.Base?.XZ.X ?? GameController.DefaultBarricadePositionX) * 0.5f + 21.5f;
        Battle.ZombieSpawner.SpawnUnit(new Spawner.Options(CreatureType.z_naked, x, GameController.RoadMiddleZ, level: 0)
        {
            FromStartWave = true,
            Bonus = UnitRandomizer.Bonus.Disable,
            OverrideBehaviourType = () => new TutorialZombieBehaviour(),
        });
    }

    void Introduce()
    {
        Balloon.SetBarrelHireCost(GetCost(Barrel).Amount);
        Speak("4.1", BalloonAppear.Selection.Barrel);
    }

    void OnLeftUnitAdded(ICommonBehaviour unit)
    {
        if (stage != Stage.Aiming || unit.CreatureType != Barrel)
            return;

        // A barrel joins the units when it lies still. If it had killed a zombie as it landed, the next stage would have begun.
        SetStage(Stage.Missed);
        Speak("4.3", BalloonAppear.Selection.AimZombie);
    }

    void OnKill()
    {
        if (stage != Stage.Aiming)
            return;

        SetStage(Stage.Hit);
        EnterSpeechMode(animate: true);
        coShowSuccessBalloon = Battle.RunRoutineOnSceneObject(CoShowSuccessBalloon(), Segment.FixedStep);
    }

    IEnumerator<float> CoShowSuccessBalloon()
    {
        yield return Timing.WaitForSeconds(PraiseDelaySeconds);
        WaterManager.Water.Resource = Math.Max(WaterManager.Water.Resource, BattleParams.Instance.StartingManaResource);
        Balloon.SetRageBarText(WaterManager.MaxRage);
        Speak("4.2", BalloonAppear.Selection.RageBar);
    }

    protected override void OnDriverDisappeared()
    {
        if (stage == Stage.Hit)
        {
            Driver.Fallback();
            if (Deck.Contains(FirstHuman))
                MakeBuyable(FirstHuman);

            SetStage(Stage.Hiring);
            return;
        }

        // the player tries again, or for the first time
        var barrels = Battle.UnitRegister.LeftUnits.OfType<BarrelBehaviour>().Where(it => it.CreatureType == Barrel);
        foreach (var barrel in barrels.ToArray())
            barrel.Object.Destroy();

        Driver.DoSpit();
        MakeBuyable(Barrel);
        SetStage(Stage.Aiming);
    }

    void SetStage(Stage next)
    {
        stage = next;
        BarrelTip.Active = stage == Stage.Aiming;
        OnResourcesChanged();
    }

    void OnResourcesChanged()
    {
        if (stage == Stage.Hiring && !Deck.Contains(FirstHuman))
        {
            Deactivate();
            return;
        }

        CreatureType? target = stage switch { Stage.Aiming => Barrel, Stage.Hiring => FirstHuman, _ => null };
        bool canBuy = target is { } card && WaterManager.CanSpendResources(GetCost(card));
        Hud.TutorialArrowHireUnit.PlaceArrowAtUnit(canBuy ? target : null);

        // The player should only drop one barrel at a time.
        if (stage == Stage.Aiming)
            WaterManager.BoundResources(GetCost(Barrel));
    }

    void OnHired(CreatureType unit)
    {
        if (unit == Barrel)
            BarrelTip.Active = false;
        else if (unit == FirstHuman && stage == Stage.Hiring)
            Deactivate();
    }

    protected override void OnDeactivating()
    {
        Timing.KillAndNull(ref coShowSuccessBalloon);
        Driver.DriverActionsCompleted -= Introduce;
        Battle.UnitRegister.LeftUnitAdded -= OnLeftUnitAdded;
        Events.Instance.ZombieKilledByBarrel -= OnKill;
        WaterManager.ResourcesChanged -= OnResourcesChanged;
        Battle.HireDesk.UnitHired -= OnHired;

        if (!Hud.Exists())
            return;

        BarrelTip.Active = false;
        Hud.TutorialArrowHireUnit.PlaceArrowAtUnit(null);

        if (Hud.Stripes.Active)
            Hud.Stripes.Hide(animate: true);
    }
}
