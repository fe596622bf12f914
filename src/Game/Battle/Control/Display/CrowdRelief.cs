namespace Skelmoor;

/// <summary>
/// Makes overlapping bodies easy to tell apart. In a crush the player's people have a light outline, which turns red as they lose health,
/// because there is no room for all bars. Enemies in front have a light rim, and those farther back are hazy; bosses and enemies in the
/// middle of a special attack have an outline instead. Of overlapping shields only the nearest is drawn.
/// </summary>
public sealed class CrowdRelief : Component, ILate
{
    /// <summary>How many other units overlap a unit on the screen: in front of it, behind it, and how many of them are enemies.</summary>
    readonly record struct Neighbours(int Before, int Behind, int Foes, bool IsShieldBefore)
    {
        public int Count => Before + Behind;
    }

    /// <summary>Within this distance on the screen, bodies of average height overlap.</summary>
    const float NearAside = 26, NearAbove = 44;

    /// <summary>The same distance for shields, which are wider than their owners.</summary>
    const float ShieldNearAside = 36;

    /// <summary>Number of neighbours that makes a crush.</summary>
    const int Crush = 3;

    /// <summary>How quickly the haze adapts to the crowd.</summary>
    const float HazeRate = 5;

    static readonly Color haze = Color.FromHex("9a8cc0");

    /// <summary>Haze of the farthest units, from 0 to 1. Faces must stay recognisable.</summary>
    const float Haziest = 0.27f;

    /// <summary>Enemies taller than this stand out, because the player looks for them. A multiple of the average height.</summary>
    const float Towering = 1.35f;

    /// <summary>Shares of health between which the outline turns from light to red.</summary>
    const float Unhurt = 0.7f, NearlyDead = 0.3f;

    /// <summary>Speed of the red outline's pulse, in radians per second.</summary>
    const float PulseSpeed = 14;

    static readonly Color edgeOfPeople = Color.FromHex("ffeec2");
    static readonly Color edgeOfDying = Color.FromHex("ff2a18"), edgeOfPulse = Color.FromHex("ff9a80");
    static readonly Color edgeOfShield = Color.FromHex("8fe4ff"), edgeOfFoes = Color.FromHex("d9ccf4"), rimOfFoes = Color.FromHex("d6c9bb");

    /// <summary>The clips that every unit has. An enemy playing any other clip is in the middle of a special attack.</summary>
    static readonly HashSet<int> ordinaryClips =
    [
        ClipData.HashIdle, ClipData.HashMove, ClipData.HashSpawn, ClipData.HashMelee, ClipData.HashMelee2,
        ClipData.HashAim, ClipData.HashFire, ClipData.HashReload, ClipData.HashReload2,
    ];

    readonly List<CommonUnitBehaviour> crowd = [];

    public void OnLate()
    {
        foreach (var unit in crowd)
        {
            if (unit.Exists() && unit.IsDead)
                Clear(unit.BattleUnit);
        }
        crowd.Clear();
        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (it is CommonUnitBehaviour { IsDead: false } unit)
                crowd.Add(unit);
        }
        float hazeStep = Math.Min(1, HazeRate * Clock.Delta);
        foreach (var unit in crowd)
            Light(unit, hazeStep);
    }

    static void Clear(BattleUnit body)
    {
        body.ColorController.Haze = Color.Clear;
        body.Sprite.Edge = Color.Clear;
        body.Sprite.Rim = Color.Clear;
    }

    /// <summary>Whether this is one of the player's people and has little health left.</summary>
    public static bool IsNearlyDead(CommonUnitBehaviour unit) =>
        unit.Team == UnitTeam.Left && unit.Creature.HealthPoints.CurrentInFraction <= NearlyDead;

    static bool StandsOut(CommonUnitBehaviour enemy) =>
        enemy.SpawnBarOffset > Towering * CreaturesOffsets.UsualHeight || !ordinaryClips.Contains(enemy.BattleUnit.Animator.State);

    static Color EdgeOf(CommonUnitBehaviour person)
    {
        if (IsNearlyDead(person))
        {
            float angle = (float)(Clock.Fixed * PulseSpeed % MathF.Tau);
            return Color.Lerp(edgeOfDying, edgeOfPulse, 0.5f + 0.5f * MathF.Sin(angle));
        }
        float health = person.Creature.HealthPoints.CurrentInFraction;
        return Color.Lerp(edgeOfDying, edgeOfPeople, Math.Clamp((health - NearlyDead) / (Unhurt - NearlyDead), 0, 1));
    }

    void Light(CommonUnitBehaviour unit, float hazeStep)
    {
        var near = LookAround(unit);
        var body = unit.BattleUnit;
        bool isFriend = unit.Team == UnitTeam.Left;
        bool standsOut = !isFriend && StandsOut(unit);
        bool isInCrush = near.Count >= Crush;

        float distance = isInCrush && !isFriend && !standsOut ? Math.Min(1, near.Before / 2f) : 0;
        body.ColorController.Haze = haze.WithAlpha(float.Lerp(body.ColorController.Haze.A, Haziest * distance, hazeStep));
        body.Sprite.Rim = isInCrush && !isFriend && near is { Before: < 2, Behind: > 0 } ? rimOfFoes : Color.Clear;
        body.Shield?.IsHidden = near.IsShieldBefore;

        // An existing outline stays until no enemy is near. The nearly dead have one even outside a crush.
        bool keepsEdge = body.Sprite.Edge.A > 0 || IsNearlyDead(unit);
        bool wantsEdge = near.Foes > 0 && (isInCrush || keepsEdge);
        if (near.IsShieldBefore && body.Shield != null)
            body.Sprite.Edge = edgeOfShield;
        else if (wantsEdge && isFriend)
            body.Sprite.Edge = EdgeOf(unit);
        else if (wantsEdge && standsOut && near.Before > 0)
            body.Sprite.Edge = edgeOfFoes;
        else
            body.Sprite.Edge = Color.Clear;
    }

    Neighbours LookAround(CommonUnitBehaviour unit)
    {
        var seen = unit.SeenXYZ;
        int before = 0, behind = 0, foes = 0;
        bool isShieldBefore = false;
        foreach (var other in crowd)
        {
            if (other == unit)
                continue;
            var at = other.SeenXYZ;
            float size = (unit.SpawnBarOffset + other.SpawnBarOffset) / (2 * CreaturesOffsets.UsualHeight);
            float aside = MathF.Abs(at.X - seen.X) / size;
            if (aside >= ShieldNearAside || ApplySpriteOffsetY.Get(MathF.Abs(at.Z - seen.Z)) >= NearAbove)
                continue;
            bool isBefore = at.Z < seen.Z;
            isShieldBefore |= isBefore && other.BattleUnit.Shield != null;
            if (aside >= NearAside)
                continue;
            if (other.Team != unit.Team)
                foes++;
            if (isBefore)
                before++;
            else
                behind++;
        }
        return new Neighbours(before, behind, foes, isShieldBefore);
    }
}
