using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The layout of the cells, and the timing between two waves. The first cell is at the front, by the van.</summary>
/// <param name="AdditionalDelayBeforeFade">extra seconds for enemies that outlive their wave</param>
public sealed record WaveGameplayParameters(int Columns, int Rows, int MinUnitX, int MaxUnitX, float AdditionalDelayBeforeFade)
{
    // In seconds: from the end of a wave until the screen darkens, and how long it then darkens and lightens again.
    public float DelayBeforeFade { get; init; } = 3.5f;
    public float FadeDuration { get; init; } = 1;
    public float UnfadeDuration { get; init; } = 0.2f;

    /// <summary>Seconds in which the survivors walk onto their cells.</summary>
    public float UnitStepDuration { get; init; } = 0.5f;

    /// <summary>Whether the row of cards begins with items instead of people.</summary>
    public bool ItemsFirst { get; init; }

    public int StepX => (MaxUnitX - MinUnitX) / Columns;
    public float StepZ => GameController.RoadMaxZ / (Rows - 1f);

    /// <returns>x along the road, y into its depth</returns>
    public Vector2 GetUnitPositionForSpawn(int cell) => new(MinUnitX + cell % Columns * StepX, cell / Columns * StepZ);
}

/// <summary>
/// A turn-based battle. Time is stopped while the player places people on cells, each of them once; then they fight until the mode decides
/// that the wave is over. Survivors return to their cells.
/// </summary>
public sealed partial class WaveGameplayController(GameController battle, WaveGameplayParameters parameters)
{
    public enum CheckWaveEndReason { UnitDied, UnitRemoved, UnitAdded, BattleStart }

    /// <summary>
    /// Fixed steps between checks of the wave, because some changes raise no event, such as a corpse that won't rise after all.
    /// </summary>
    const int StepsBetweenChecks = 30;

    PlacementOverlayMenu overlay = null!;
    TeamContent team = null!;
    Action spawnEnemies = null!;
    Func<CheckWaveEndReason, bool> isWaveOver = null!;

    /// <summary>Why the wave may be over; null if nothing has changed since the last check.</summary>
    CheckWaveEndReason? pendingReason;

    RoutineHandle? routine;

    /// <summary>The battle's speed before it was stopped to place units.</summary>
    float previousSpeed = 1;

    /// <summary>Whether a wave has started and isn't over.</summary>
    bool isFighting;

    public event Action WaveStarted = delegate { };
    public event Action WaveEnded = delegate { };

    /// <summary>Raised when the road is empty and dark, before the enemies are placed.</summary>
    public event Action NewWaveSetup = delegate { };

    public WaveGameplayParameters Parameters => parameters;
    public InBattleCells Cells => overlay.Cells;

    /// <summary>The cards that aren't used up.</summary>
    public IReadOnlyList<PVPHireButton> Buttons => Cells.CardRow.Buttons;

    public IEnumerable<CreatureType> Deck => Cells.Units.Select(it => it.CreatureType);

    /// <summary>Whether the player is placing units, while the battle stands still.</summary>
    public bool IsInStrategyMode { get; private set; }

    /// <summary>The number of the wave, from 0.</summary>
    public int CurrentWave { get; set; }

    /// <summary>A routine that must finish before the next wave, while the road is dark.</summary>
    public Func<IEnumerator<float>>? CoNewWaveSetup { get; set; }

    public void Init(PlacementOverlayMenu menu, Action spawnEnemiesHandler, Func<CheckWaveEndReason, bool> waveEndHandler, TeamContent team)
    {
        overlay = menu;
        spawnEnemies = spawnEnemiesHandler;
        isWaveOver = waveEndHandler;
        this.team = team;

        // water doesn't refill by itself
        team.WaterManager.SetActive(false);

        team.WaterManager.ResourcesChanged += Cells.Refresh;
        overlay.StartBattleOnClick += StartBattle;
        overlay.SkipClicked += DebugNextWave;
        Cells.CreateCells(this);

        var units = UnitsManager.Instance;
        var kinds = units.AvailableHumanPeople.Concat(units.AvailableHumanItems).Select(it => it.UnitId);
        foreach (var unit in kinds.OrderBy(GetSortKey))
            Cells.CardRow.AddCards(unit, team.CostManager.GetCost(unit));

        overlay.GuiActive = false;
        battle.BuffActionsManager.IsPaused = true;

        // if several things happen before the next check, a death counts most
        battle.UnitRegister.UnitDied += _ => pendingReason = CheckWaveEndReason.UnitDied;
        battle.UnitRegister.UnitRemoved += _ => pendingReason ??= CheckWaveEndReason.UnitRemoved;
        battle.UnitRegister.LeftUnitAdded += _ => pendingReason ??= CheckWaveEndReason.UnitAdded;

        battle.FixedStepEvent += CheckWaveEnd;
        battle.BattleEnded += OnBattleEnded;
        routine = battle.RunRoutineOnSceneObject(CoSetUpWave(), Segment.FixedStep);
    }

    /// <summary>Returns the sort key for cards: in some modes items first, then water before rage, then the cheapest first.</summary>
    (bool, bool, int) GetSortKey(CreatureType unit)
    {
        var cost = team.CostManager.GetCost(unit);
        // false comes before true
        bool comesAfterItems = parameters.ItemsFirst && !UnitsManager.IsHumanItem(unit);
        bool costsRage = cost.Resource == WaterManager.Resource.Rage;
        return (comesAfterItems, costsRage, cost.Amount);
    }

    /// <summary>Adds another card at the beginning of the row, where the player sees it.</summary>
    public void CreateAdditionalButton(CreatureType unit)
    {
        Cells.CardRow.AddCard(new SkinnedCreature(unit, Skin: 0), team.CostManager.GetCost(unit), index: 0);
        Cells.Refresh();
    }

    void SetStrategyMode(bool isOn)
    {
        if (isOn == IsInStrategyMode)
            return;

        if (isOn)
        {
            previousSpeed = battle.BattleSpeed;
            battle.BattleEffects.ClearEffects();
        }

        battle.BattleSpeed = isOn ? 0 : previousSpeed;
        overlay.GuiActive = isOn;
        IsInStrategyMode = isOn;
        Cells.Refresh();
    }

    public void StartBattle()
    {
        if (!IsInStrategyMode)
            return;

        team.SetDeck([.. Cells.Units]);

        // Spawning a unit may change the price of the next one, which has already been paid.
        var newcomers = Cells.Cells.Where(it => it is { Unit.IsNone: false, Blocked: false })
            .Select(cell => (cell, GetPrice(cell.Unit.CreatureType))).ToArray();
        foreach (var (cell, price) in newcomers)
        {
            var position = parameters.GetUnitPositionForSpawn(cell.Index);
            team.Spawner.SpawnUnit(new Spawner.Options(cell.Unit.CreatureType, position.X, position.Y, Spawner.Options.UnsetLevel)
            {
                Skin = cell.Unit.Skin,
                OverrideSpawnCost = price,
            });

            cell.SetUnit(cell.Unit, isBlocked: true);
        }

        foreach (var button in Cells.ItemButtons)
            team.Spawner.SpawnAction(button.Card.Unit.CreatureType, button.Position);

        Cells.RemovePlacedCards();
        battle.BuffActionsManager.IsPaused = false;
        SetStrategyMode(false);
        isFighting = true;
        pendingReason = CheckWaveEndReason.BattleStart;
        WaveStarted();
    }

    /// <summary>Returns a copy of the unit's current price.</summary>
    CreatureCost GetPrice(CreatureType unit)
    {
        var cost = team.CostManager.GetCost(unit);
        return new CreatureCost(cost.Resource, cost.Amount);
    }

    void DebugNextWave()
    {
        CurrentWave++;
        ClearRoad();
        NewWaveSetup();
        // the vans can't arrive while the battle stands still
        SetStrategyMode(false);
        routine = battle.RunRoutineOnSceneObject(CoSetUpWave(), Segment.FixedStep);
    }

    void CheckWaveEnd()
    {
        bool isCheckDue = pendingReason != null || battle.Tick % StepsBetweenChecks == 0;
        if (!isFighting || !isCheckDue)
            return;

        var reason = pendingReason ?? CheckWaveEndReason.UnitRemoved;
        pendingReason = null;

        if (isWaveOver(reason))
            ForceWaveEnd();
    }

    /// <summary>Ends the wave now, even if enemies are left.</summary>
    public void ForceWaveEnd()
    {
        if (!isFighting)
            return;

        isFighting = false;
        battle.BuffActionsManager.IsPaused = true;

        // dead enemies mustn't rise between two waves
        foreach (var corpse in battle.CorpseManager.Corpses.Where(it => !UnitsManager.IsAnyHumanPerson(it.SpawnVisualType)))
            corpse.PreventSpawning();

        routine = battle.RunRoutineOnSceneObject(CoEndWave(), Segment.FixedStep);
    }

    void OnBattleEnded()
    {
        isFighting = false;
        Timing.KillAndNull(ref routine);
        TweenUtils.KillAndNull(ref scrolling);
        SetStrategyMode(false);
        overlay.FadeTo(darkness: 0, seconds: 0.5f);
    }

    /// <summary>
    /// Whether the side has no unit left to fight, or about to rise. Bases, items and units that walked off don't count.
    /// </summary>
    public bool AreAllDead(UnitTeam team) =>
        !HasFighter(team) && battle.UnitRegister.GetUnitsCountWithDelayedSpawn(team) == 0 && !battle.WillAnyUnitRise(team);

    /// <summary>Whether the side has a living unit on the road that can fight.</summary>
    public bool HasFighter(UnitTeam team) => battle.UnitRegister.GetUnits(team).Any(it =>
        it is CommonUnitBehaviour { IsDead: false, IsPastRoadEnd: false } && !UnitsManager.IsHumanItem(it.CreatureType));

    public void AddResourceWithAnimation(WaterManager.Resource resource, int amount)
    {
        int added = team.WaterManager.AddResource(resource, amount);
        Cells.PlayDeltaAnimation(resource, added);
    }

    public void SpawnWater(Vector3 position, int amount) =>
        FxLoot.Create(
            position + new Vector3(battle.Dice.Range(-8, 8), 0, battle.Dice.Range(-9, -1)), BattleLoot.InBattleItemType.Water, amount);

    /// <summary>Makes people step out of the bus's way, and look to one side.</summary>
    public static void TurnFromBusWay(TeamContent team, bool lookRight)
    {
        foreach (var person in team.TeamUnits.OfType<CommonHumanBehaviour>().ToArray())
        {
            person.MoveAwayFromBusWay();
            person.Mover.LookAtDirection(lookRight);
        }
    }

    /// <summary>How far the view can be scrolled from the middle of the road to either end; 0 if all of it is in view.</summary>
    public int MaxScroll => battle.HudOrNull?.Scroll.HalfElasticZoneSize ?? 0;

    /// <summary>Moves the camera from where it is. The player can't scroll again until the next wave.</summary>
    public void ScrollTo(float x, float duration) => MoveScroller(from: battle.HudOrNull?.Scroll.X ?? 0, x, duration);

    /// <summary>
    /// Moves the camera along the road. The player can't scroll again until a move ends at 0, as it does for the next wave.
    /// </summary>
    public void MoveScroller(float from, float to, float duration)
    {
        if (battle.HudOrNull?.Scroll is not { } scroll)
            return;

        TweenUtils.KillAndNull(ref scrolling);
        scroll.IsBlocked = true;
        scrolling = Tweener.FromTo(from, to, x => scroll.X = x, duration).On(TweenClock.Unscaled).LinkedTo(scroll.Object)
            .OnComplete(() => scroll.IsBlocked = to != 0);
    }
}
