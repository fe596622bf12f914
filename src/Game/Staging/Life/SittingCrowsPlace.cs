using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// One to three crows that sit on the road when the bus arrives. A unit that walks or lands among them, a tap or a noise scares them all
/// away. They don't affect the fight, so they don't use its random numbers.
/// </summary>
public sealed class SittingCrowsPlace : Component, IFixedStep
{
    const int MaxSittingCrowsCount = 3, ChancePercent = 40;
    const int LeftBorder = -100, RightBorder = -20;
    const float NearestDepth = 20, FarthestDepth = 92;

    /// <summary>The radii of the oval around each crow in which no other crow sits, and in which a unit scares it.</summary>
    internal const float CrowRadiusX = 15, CrowRadiusZ = 30;

    /// <summary>The distance along the road within which an explosion scares the crows.</summary>
    const float StartledWithin = 140;

    readonly BattleEffects effects = GameController.Instance.BattleEffects;
    readonly List<SittingCrow> crows = [];
    bool flew;

    /// <summary>The crows in the order in which they will fly away.</summary>
    public IReadOnlyList<SittingCrow> Crows => crows;

    /// <summary>Spawns crows on the road with a random chance.</summary>
    public static void TrySpawn(SceneObject parent)
    {
        if (Luck.Shared.Next(100) < ChancePercent)
            new SceneObject("crows", parent).Add<SittingCrowsPlace>();
    }

    protected override void OnCreate()
    {
        for (int count = Luck.Shared.Next(1, MaxSittingCrowsCount + 1); count > 0; count--)
            crows.Add(SittingCrow.Make(FindPlace(), this));
        crows.Sort(static (one, other) => one.Object.Position.X.CompareTo(other.Object.Position.X));
    }

    Vector3 FindPlace()
    {
        Vector3 at;
        do
            at = new Vector3(
                Luck.Shared.Next(LeftBorder, RightBorder + 1), 0, float.Lerp(NearestDepth, FarthestDepth, Luck.Shared.NextSingle()));
        while (IsNearAny(at));
        return at;
    }

    bool IsNearAny(Vector3 at)
    {
        foreach (var crow in crows)
        {
            if (IsNear(crow.Place - at))
                return true;
        }
        return false;
    }

    static bool IsNear(Vector3 way) => MathF.Pow(way.X / CrowRadiusX, 2) + MathF.Pow(way.Z / CrowRadiusZ, 2) <= 1;

    protected override void OnEnable()
    {
        Events.Instance.BattleNoise += OnBattleNoise;
        effects.Startled += OnStartled;
    }

    protected override void OnDisable()
    {
        Events.Instance.BattleNoise -= OnBattleNoise;
        effects.Startled -= OnStartled;
    }

    void OnStartled(Vector3 at)
    {
        if (crows.Exists(it => MathF.Abs(it.Place.X - at.X) < StartledWithin))
            StartCrownsFly();
    }

    void OnBattleNoise(int noiseAmount) => CrownsFly(1, wasTouch: false);

    /// <summary>Checks for units nearby. The crows aren't on any collision layer, so that nothing can hit them.</summary>
    public void OnFixedStep()
    {
        if (flew)
            return;
        var battle = GameController.Instance;
        Meet(battle.UnitRegister.LeftUnits);
        Meet(battle.UnitRegister.RightUnits);
        Meet(battle.UnitRegister.NeutralUnits);
        if (IsDisturbed(battle))
            StartCrownsFly();
    }

    void Meet(SlotSet<ICommonBehaviour> units)
    {
        foreach (var unit in units)
        {
            if (!flew && IsNearAny(unit.XYZ))
                Meet(unit);
        }
    }

    /// <summary>Scares the crows away from a unit. The closest one flies first.</summary>
    void Meet(ICommonBehaviour unit)
    {
        if (unit.Type == UnitType.Support)
        {
            StartCrownsFly();
        }
        else if (UnitsManager.IsAnyHumanPerson(unit.CreatureType))
        {
            CrownsFly(1, wasTouch: false);
        }
        else if (unit.Type != UnitType.Base && UnitsManager.IsEvilUnit(unit.CreatureType))
        {
            crows.Reverse();
            CrownsFly(-1, wasTouch: false);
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
    public void StartCrownsFly() => CrownsFly(1, wasTouch: true);

    /// <summary>Scares all crows away, one by one.</summary>
    /// <param name="sign">1 to the right, -1 to the left</param>
    /// <param name="wasTouch">whether each crow flies in a random direction instead</param>
    public void CrownsFly(int sign, bool wasTouch)
    {
        if (flew)
            return;
        flew = true;
        SoundManager.TryPlayAt<SoundsBattle>(Object.WorldPosition, static it => it.FinalWave());
        this.RunRoutineOnSceneObject(CoFly(sign, wasTouch));
    }

    IEnumerator<float> CoFly(int sign, bool wasTouch)
    {
        foreach (var crow in crows)
        {
            crow.StartFly(wasTouch && Luck.Shared.Next(2) == 0 ? -sign : sign);
            yield return Timing.WaitForSeconds(0.1f + 0.2f * Luck.Shared.NextSingle());
        }
    }
}
