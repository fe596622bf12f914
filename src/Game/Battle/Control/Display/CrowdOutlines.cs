namespace Skelmoor;

/// <summary>
/// Makes overlapping bodies easy to tell apart. In a crush the player's people have a light outline, which turns red as they lose health,
/// because there is no room for all bars. Enemies in front have a light rim, and those farther back are hazy; bosses and enemies in the
/// middle of a special attack have an outline instead. Of overlapping shields only the nearest is drawn.
/// </summary>
public sealed class CrowdOutlines : Component, ILateFrameHandler
{
    /// <summary>How many other units overlap a unit on the screen: in front of it, behind it, and how many of them are enemies.</summary>
    readonly record struct NearbyUnits(int InFront, int Behind, int Enemies, bool IsShieldInFront)
    {
        public int Count => InFront + Behind;
    }

    /// <summary>Within this distance on the screen, bodies of average height overlap.</summary>
    const float OverlapX = 26, OverlapY = 44;

    /// <summary>The same distance for shields, which are wider than their owners.</summary>
    const float ShieldOverlapX = 36;

    /// <summary>Number of neighbours that makes a crush.</summary>
    const int CrushSize = 3;

    /// <summary>How quickly the haze adapts to the crowd.</summary>
    const float HazeRate = 5;

    static readonly Color hazeColor = Color.FromHex("9a8cc0");

    /// <summary>Haze of the farthest units, from 0 to 1. Faces must stay recognisable.</summary>
    const float MaxHaze = 0.27f;

    /// <summary>Enemies taller than this stand out, because the player looks for them. A multiple of the average height.</summary>
    const float ToweringHeight = 1.35f;

    /// <summary>Shares of health between which the outline turns from light to red.</summary>
    const float UnhurtFraction = 0.7f, NearlyDeadFraction = 0.3f;

    /// <summary>Speed of the red outline's pulse, in radians per second.</summary>
    const float PulseSpeed = 14;

    static readonly Color peopleEdge = Color.FromHex("ffeec2");
    static readonly Color dyingEdge = Color.FromHex("ff2a18"), pulseEdge = Color.FromHex("ff9a80");
    static readonly Color shieldEdge = Color.FromHex("8fe4ff"), enemyEdge = Color.FromHex("d9ccf4"), enemyRim = Color.FromHex("d6c9bb");

    /// <summary>The clips that every unit has. An enemy playing any other clip is in the middle of a special attack.</summary>
    static readonly HashSet<int> ordinaryClips =
    [
        ClipData.HashIdle, ClipData.HashMove, ClipData.HashSpawn, ClipData.HashMelee, ClipData.HashMelee2,
        ClipData.HashAim, ClipData.HashFire, ClipData.HashReload, ClipData.HashReload2,
    ];

    /// <summary>The living units. Until the next update, some may have died since.</summary>
    readonly List<CommonUnitBehaviour> crowd = [];

    public void OnLateFrame()
    {
        // Units that have died since the last frame lose their colours.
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

        float hazeStep = Math.Min(1, HazeRate * Clock.DeltaTime);
        foreach (var unit in crowd)
            UpdateLook(unit, hazeStep);
    }

    static void Clear(BattleUnit body)
    {
        body.ColorController.CrowdTint = Color.Clear;
        body.AnimatorSprite.Edge = Color.Clear;
        body.AnimatorSprite.Rim = Color.Clear;
    }

    /// <summary>Whether this is one of the player's people and has little health left.</summary>
    public static bool IsNearlyDeadFriend(CommonUnitBehaviour unit) =>
        unit.Team == UnitTeam.Left && unit.Creature.HealthPoints.CurrentInFraction <= NearlyDeadFraction;

    static bool StandsOut(CommonUnitBehaviour enemy)
    {
        bool isInSpecialAttack = !ordinaryClips.Contains(enemy.BattleUnit.Animator.State);
        return enemy.RelativeHeight > ToweringHeight || isInSpecialAttack;
    }

    static Color GetEdge(CommonUnitBehaviour person)
    {
        if (IsNearlyDeadFriend(person))
        {
            float angle = (float)(Clock.Fixed * PulseSpeed % MathF.Tau);
            return Color.Lerp(dyingEdge, pulseEdge, 0.5f + 0.5f * MathF.Sin(angle));
        }

        float health = person.Creature.HealthPoints.CurrentInFraction;
        return Color.Lerp(dyingEdge, peopleEdge, Math.Clamp((health - NearlyDeadFraction) / (UnhurtFraction - NearlyDeadFraction), 0, 1));
    }

    /// <summary>Updates the unit's haze, rim and outline, and hides its shield behind another one.</summary>
    /// <param name="hazeStep">how much of its way to the right haze the unit covers in this frame, from 0 to 1</param>
    void UpdateLook(CommonUnitBehaviour unit, float hazeStep)
    {
        var near = CountNearbyUnits(unit);
        var body = unit.BattleUnit;
        bool isFriend = unit.Team == UnitTeam.Left;
        bool standsOut = !isFriend && StandsOut(unit);
        bool isInCrush = near.Count >= CrushSize;
        bool isEnemyInCrush = isInCrush && !isFriend;

        // Two units in front are enough for the full haze.
        float targetHaze = isEnemyInCrush && !standsOut ? MaxHaze * Math.Min(1, near.InFront / 2f) : 0;
        float newHaze = float.Lerp(body.ColorController.CrowdTint.A, targetHaze, hazeStep);
        body.ColorController.CrowdTint = hazeColor.WithAlpha(newHaze);

        bool isNearFront = near.InFront < 2 && near.Behind > 0;
        body.AnimatorSprite.Rim = isEnemyInCrush && isNearFront ? enemyRim : Color.Clear;
        body.Shield?.IsHidden = near.IsShieldInFront;

        // An existing outline stays until no enemy is near. The nearly dead have one even outside a crush.
        bool keepsEdge = body.AnimatorSprite.Edge.A > 0 || IsNearlyDeadFriend(unit);
        bool wantsEdge = near.Enemies > 0 && (isInCrush || keepsEdge);
        if (near.IsShieldInFront && body.Shield != null)
            body.AnimatorSprite.Edge = shieldEdge;
        else if (wantsEdge && isFriend)
            body.AnimatorSprite.Edge = GetEdge(unit);
        else if (wantsEdge && standsOut && near.InFront > 0)
            body.AnimatorSprite.Edge = enemyEdge;
        else
            body.AnimatorSprite.Edge = Color.Clear;
    }

    NearbyUnits CountNearbyUnits(CommonUnitBehaviour unit)
    {
        var position = unit.VisualXYZ;
        int inFront = 0, behind = 0, enemies = 0;
        bool isShieldInFront = false;
        foreach (var other in crowd)
        {
            if (other == unit)
                continue;

            var otherPosition = other.VisualXYZ;
            float averageHeight = (unit.RelativeHeight + other.RelativeHeight) / 2;
            float distanceX = MathF.Abs(otherPosition.X - position.X) / averageHeight;
            float distanceY = ApplySpriteOffsetY.Get(MathF.Abs(otherPosition.Z - position.Z));
            if (distanceX >= ShieldOverlapX || distanceY >= OverlapY)
                continue;

            bool isInFront = otherPosition.Z < position.Z;
            if (isInFront && other.BattleUnit.Shield != null)
                isShieldInFront = true;

            // Near enough for shields, but not for bodies.
            if (distanceX >= OverlapX)
                continue;

            if (other.Team != unit.Team)
                enemies++;

            if (isInFront)
                inFront++;
            else
                behind++;
        }

        return new NearbyUnits(inFront, behind, enemies, isShieldInFront);
    }
}
