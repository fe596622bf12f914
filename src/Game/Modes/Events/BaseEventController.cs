namespace Skelmoor;

/// <summary>
/// The base of all weekly events' battles. They count something, and last until the player's base falls. To end a battle early, that base
/// is destroyed.
/// </summary>
public abstract partial class BaseEventController : BattleMode
{
    public override bool IsWeeklyEvent => true;
    public override bool HaveRightBase => false;
    public override bool IsWonByDestroyingBase => false;
    public override bool CanHumansBeElite => true;
    public override bool IsArrivalSilent => true;

    /// <summary>The same for all events, because most have no last wave to wait for.</summary>
    public override double RageOfferDelaySeconds => 90;

    /// <summary>Whether the battle has a neutral side besides the player and the enemies.</summary>
    public virtual bool NeedDefaultNeutralTeam => false;

    /// <summary>The last part of the key for <see cref="BattleEndReason"/>; null for the default text.</summary>
    string? endReason;

    /// <summary>The text for why the attempt ended; null for the default.</summary>
    public virtual string? BattleEndReason => endReason == null ? null : Texts.Get("weeklyevent.endBattleMenu." + endReason);

    public IReadOnlyList<CommonEventCounter> EventCounters { get; private set; } = [];

    /// <summary>The counter that determines the event's score.</summary>
    public CommonEventCounter MainCounter => EventCounters[^1];

    public int ScoreInCurrentBattle => MainCounter.ScoreInCurrentBattle;

    /// <summary>The bar of the main counter; null without a window.</summary>
    public EventCounterBar? MainBar { get; private set; }

    public override string LeaveWarning => Texts.Get(IsScored ? "gui.menu.pause.endsRun" : "gui.menu.pause.losesFight");

    protected TeamContent Team => Battle.LeftTeam;

    public static string ConcatenateWaves(IEnumerable<WaveData> waves) =>
        string.Concat(waves.SelectMany(it => Enumerable.Repeat(it.Wave + " ", it.IterationsCount)));

    public override void CreateTeams()
    {
        JoinEvent();
        InitLeftTeam();

        if (NeedDefaultNeutralTeam)
            Battle.InitNeutralSpawner();

        if (CreateCustomRightTeam() is { } right)
            Battle.RightTeam = right;
        else
            Battle.InitNoBarricadeEventZombieSpawner();

        EventCounters = CreateEventCounters();
        Init(Team);
        Battle.InitHiring(Deck);

        // Where the player places a team before each wave, that team is the deck.
        if (!IsWaveByWaveGameplay)
            Team.SetDeckFromUnitUpgradesProvider(Deck);
    }

    public override bool MustWalk(ZombieBehaviour zombie) => false;

    protected virtual void InitLeftTeam() => Battle.InitHumanBus();

    /// <returns>null for the default: zombies without a base</returns>
    protected virtual TeamContent? CreateCustomRightTeam() => null;

    /// <returns>the main one last</returns>
    protected abstract IReadOnlyList<CommonEventCounter> CreateEventCounters();

    /// <summary>Called after the teams and counters have been created, but before the stage and the interface.</summary>
    protected virtual void Init(TeamContent team) { }

    protected virtual void SpawnWaves(ZombieSpawner spawner) { }

    public override void BuildPausePanel(SceneObject panel) =>
        panel.AddCaption(Texts.GetUpper($"weeklyevent.menu.title.{Id}"), TextAnchor.MiddleCenter, 0, 0, maxWidth: 206, size: 20);

    public override void BuildHud(CanvasHudBattle hud)
    {
        const float gap = 84;
        // The main counter is the last, so its bar is what remains in MainBar.
        for (int i = 0; i < EventCounters.Count; i++)
            MainBar = EventCounterBar.Add(hud.Canvas, EventCounters[i], TextAnchor.UpperLeft, 130 + i * gap, -12);

        // the badges follow the counters
        hud.SynergyBar.Object.Rect.AnchoredPosition += new Vector2(EventCounters.Count * gap, 0);
    }

    public override void Begin()
    {
        if (Battle.RightTeam.Spawner is ZombieSpawner spawner)
            SpawnWaves(spawner);
    }

    /// <summary>Returns a random x for loot, well in front of the barricade's usual position.</summary>
    protected float GetRandomLootX() => GameController.DefaultBarricadePositionX + Battle.Dice.Next(-200, -100);

    /// <summary>Ends the attempt. The score so far counts.</summary>
    public override void Abandon()
    {
        if (IsScored)
            EndEarly("gotOff");
    }

    /// <summary>Ends the attempt, even while the player is placing units and the battle is stopped.</summary>
    /// <param name="reason">the text key for the reason</param>
    protected void EndEarly(string reason)
    {
        endReason = reason;
        Battle.BattleSpeed = 1;
        DestroyOwnBase();
    }

    /// <summary>Destroys the player's own base, through any shield. A bus keeps the plates that no enemy has torn off.</summary>
    public void DestroyOwnBase()
    {
        var own = Battle.LeftTeam.Base;
        if (own == null || own.IsDead)
            return;

        (own as BusBehaviour)?.KeepPlates();
        int damage = own.HealthPoints.Total;
        AttackManager.DoAttack(own, own, damage, DamageType.Melee, dmgDirX: -1, it => it.DamagePastShield = true);
    }

    public override void Dispose()
    {
        LeaveEvent();
        foreach (var counter in EventCounters)
            counter.Dispose();
    }
}
