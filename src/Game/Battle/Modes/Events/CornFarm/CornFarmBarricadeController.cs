using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The Toll Camp: behind each barricade stands a stronger one, until the bus falls or its time is up. Only the Toll's men count.</summary>
public sealed class CornFarmBarricadeController : BaseEventController
{
    const float SecondsToOpenLoot = 1.5f;

    sealed class CornFarmScoreController : KillEventCounter
    {
        protected override bool Counts(CommonUnitBehaviour unit) =>
            !UnitsManager.IsHumanPersonOrItem(unit.CreatureType) && !UnitsManager.IsZombie(unit.CreatureType);
    }

    public override GameController.Mode Id => GameController.Mode.CornFarm;
    public override Color? OverlayColor => Color.FromHex("a26937");
    public override bool NeedDefaultNeutralTeam => true;

    /// <summary>Of the one that stands.</summary>
    public int CurrentBarricadeLevel { get; private set; } = 1;

    CornFarmReader.BarricadeLevelData Level => CornFarmReader.Instance.GetLevel(CurrentBarricadeLevel);

    protected override IReadOnlyList<CommonEventCounter> CreateEventCounters() => [new CornFarmScoreController()];

    protected override TeamContent CreateCustomRightTeam()
    {
        RaiseBarricade();
        return Battle.RightTeam;
    }

    protected override void SpawnWaves(ZombieSpawner spawner) => spawner.BeginSpawn("", "", Level.Wave, "", 0);

    public override void Begin()
    {
        base.Begin();
        Battle.RunRoutineOnSceneObject(CoTimeLimit(), Segment.FixedStep);
    }

    void RaiseBarricade()
    {
        var barricade = Battle.CreateBarricade();
        barricade.BaseDestroyed += OnBarricadeDestroyed;
        barricade.InitCornFarmBarricade(CurrentBarricadeLevel, Level.BarricadeHP);
    }

    void OnBarricadeDestroyed()
    {
        Battle.ZombieSpawner!.Stop();
        if (!GameController.Settings.IsTrial)
            DropLoot();
        CurrentBarricadeLevel++;
        RaiseBarricade();
        SpawnWaves(Battle.ZombieSpawner!);
    }

    void DropLoot()
    {
        var reward = QuestReward.Parse(Level.Reward);
        reward.Resolve(DropManager.RandomSeed.Common, null);
        foreach (var (item, count) in reward.Items)
            FxLootItem.Make(new Vector3(DrawLootX(), 0, ZombieSpawner.GetConstRandomZ())).Init(item, count, SecondsToOpenLoot, giveItemOnOpen: true);
    }

    IEnumerator<float> CoTimeLimit()
    {
        yield return Timing.WaitForSeconds((float)CornFarmReader.Instance.MaxAttemptTime.TotalSeconds);
        FellBase();
    }
}
