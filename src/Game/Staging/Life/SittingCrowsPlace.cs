using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// One to three crows that sit on the road when the bus arrives. A unit that walks or lands among them, a tap or a noise scares them all
/// away. They don't affect the fight, so they don't use its random numbers.
/// </summary>
public sealed class SittingCrowsPlace : Component, IFixedStepHandler
{
    const int MaxSittingCrowsCount = 3, ChancePercent = 40;
    const int LeftBorder = -100, RightBorder = -20;
    const float MinDepth = 20, MaxDepth = 92;

    /// <summary>The radii of the oval around each crow in which no other crow sits, and in which a unit scares it.</summary>
    internal const float CrowRadiusX = 15, CrowRadiusZ = 30;

    /// <summary>The distance along the road within which an explosion scares the crows.</summary>
    const float StartleDistance = 140;

    readonly BattleEffects effects = GameController.Instance.BattleEffects;
    readonly List<SittingCrow> crows = [];

    /// <summary>Whether the crows have been scared away.</summary>
    bool flew;

    /// <summary>The crows in the order in which they will fly away.</summary>
    public IReadOnlyList<SittingCrow> Crows => crows;

    /// <summary>Spawns crows on the road with a random chance.</summary>
    public static void TrySpawn(SceneObject parent)
    {
        if (GameRandom.Shared.Next(100) < ChancePercent)
            new SceneObject("crows", parent).Add<SittingCrowsPlace>();
    }

    protected override void OnCreate()
    {
        for (int count = GameRandom.Shared.Next(1, MaxSittingCrowsCount + 1); count > 0; count--)
            crows.Add(SittingCrow.Create(FindPosition(), this));

        crows.Sort((one, other) => one.Object.Position.X.CompareTo(other.Object.Position.X));
    }

    Vector3 FindPosition()
    {
        while (true)
        {
            int x = GameRandom.Shared.Next(LeftBorder, RightBorder + 1);
            float z = float.Lerp(MinDepth, MaxDepth, GameRandom.Shared.NextSingle());
            var position = new Vector3(x, 0, z);
            if (!IsNearAny(position))
                return position;
        }
    }

    bool IsNearAny(Vector3 position)
    {
        foreach (var crow in crows)
        {
            if (IsNear(crow.RoadPosition - position))
                return true;
        }

        return false;
    }

    static bool IsNear(Vector3 offset) => MathF.Pow(offset.X / CrowRadiusX, 2) + MathF.Pow(offset.Z / CrowRadiusZ, 2) <= 1;

    protected override void OnEnable()
    {
        Events.Instance.BattleNoise += OnBattleNoise;
        effects.BirdsScared += OnStartled;
    }

    protected override void OnDisable()
    {
        Events.Instance.BattleNoise -= OnBattleNoise;
        effects.BirdsScared -= OnStartled;
    }

    void OnStartled(Vector3 position)
    {
        if (crows.Exists(it => MathF.Abs(it.RoadPosition.X - position.X) < StartleDistance))
            StartCrownsFly();
    }

    void OnBattleNoise(int noiseAmount) => CrownsFly(direction: 1, wasTouch: false);

    /// <summary>Checks for units nearby. The crows aren't on any collision layer, so that nothing can hit them.</summary>
    public void OnFixedStep()
    {
        if (flew)
            return;

        var battle = GameController.Instance;
        ReactTo(battle.UnitRegister.LeftUnits);
        ReactTo(battle.UnitRegister.RightUnits);
        ReactTo(battle.UnitRegister.NeutralUnits);

        if (IsDisturbed(battle))
            StartCrownsFly();
    }

    void ReactTo(SlotSet<ICommonBehaviour> units)
    {
        foreach (var unit in units)
        {
            if (!flew && IsNearAny(unit.XYZ))
                ReactTo(unit);
        }
    }

    /// <summary>Scares the crows away from a unit. The closest one flies first.</summary>
    void ReactTo(ICommonBehaviour unit)
    {
        if (unit.Type == UnitType.Support)
        {
            StartCrownsFly();
        }
        else if (UnitsManager.IsAnyHumanPerson(unit.CreatureType))
        {
            CrownsFly(direction: 1, wasTouch: false);
        }
        else if (unit.Type != UnitType.Base && UnitsManager.IsEvilUnit(unit.CreatureType))
        {
            // Enemies come from the right, so the crow on that side flies first.
            crows.Reverse();
            CrownsFly(direction: -1, wasTouch: false);
        }
    }

    /// <summary>Whether a fire or a medkit is nearby, or the battle is won and the bus will soon leave.</summary>
    bool IsDisturbed(GameController battle)
    {
        if (battle.BattleState == GameController.BattleStateEnum.LeftTeamWon)
            return true;

        foreach (var medkit in battle.UnitRegister.Medkits)
        {
            if (IsNearAny(medkit.Object.WorldPosition))
                return true;
        }

        foreach (var crow in crows)
        {
            if (battle.FireZonesTracker.IsInAnyFireZone(crow, out _))
                return true;
        }

        return false;
    }

    /// <summary>Scares all crows away as if one was tapped: each flies in a random direction.</summary>
    public void StartCrownsFly() => CrownsFly(direction: 1, wasTouch: true);

    /// <summary>Scares all crows away, one by one.</summary>
    /// <param name="direction">1 to the right, -1 to the left</param>
    /// <param name="wasTouch">whether each crow flies in a random direction instead</param>
    public void CrownsFly(int direction, bool wasTouch)
    {
        if (flew)
            return;

        flew = true;
        SoundManager.TryPlayAt<SoundsBattle>(Object.WorldPosition, it => it.FinalWave());
        this.RunRoutineOnSceneObject(CoFly(direction, wasTouch));
    }

    IEnumerator<float> CoFly(int direction, bool wasTouch)
    {
        foreach (var crow in crows)
        {
            crow.StartFly(wasTouch && GameRandom.Shared.Next(2) == 0 ? -direction : direction);
            yield return Timing.WaitForSeconds(0.1f + 0.2f * GameRandom.Shared.NextSingle());
        }
    }
}
