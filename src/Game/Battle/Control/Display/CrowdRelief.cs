namespace Skelmoor;

/// <summary>
/// Keeps bodies apart that stand before one another. In a crush the player's people have a light edge, which reddens as their health goes,
/// for there is no room for all bars. Enemies before others have a light rim, and those farther back lie in haze, but never a boss, nor
/// whoever is at his trick: these have an edge, too. Of shields that overlap only the nearest is whole. Where nobody is covered, all look
/// as they are drawn.
/// </summary>
public sealed class CrowdRelief : Component, ILate
{
    /// <summary>In units on the screen, for bodies of the usual height: so near, one hides part of the other.</summary>
    const float Aside = 26, Above = 44;

    /// <summary>Two shields are wider than those who carry them.</summary>
    const float ShieldAside = 36;

    /// <summary>So many who cover one another make a crush; for people only if there are enemies among them, until none is left.</summary>
    const int Crush = 3;

    /// <summary>How quickly the haze follows the crowd.</summary>
    const float Rate = 5;

    static readonly Color haze = Color.FromHex("9a8cc0");

    /// <summary>Of the haze's colour, over the farthest. A face must still be told.</summary>
    const float Haziest = 0.27f;

    /// <summary>Against the usual height: whoever is so tall towers over the crowd, and is what the player looks for.</summary>
    const float Towering = 1.35f;

    /// <summary>Shares of the health: the edge is as light as ever, or red. Then it pulses, so many radians a second.</summary>
    const float Unhurt = 0.7f, NearlyDead = 0.3f, PulseSpeed = 14;

    static readonly Color edgeOfPeople = Color.FromHex("ffeec2");
    static readonly Color edgeOfDying = Color.FromHex("ff2a18"), edgeOfPulse = Color.FromHex("ff9a80");
    static readonly Color edgeOfShield = Color.FromHex("8fe4ff"), edgeOfFoes = Color.FromHex("d9ccf4"), rimOfFoes = Color.FromHex("d6c9bb");

    /// <summary>What everybody does. An enemy who plays anything else is at his trick.</summary>
    static readonly HashSet<int> ordinary =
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
                unit.BattleUnit.ColorController.Haze = unit.BattleUnit.Sprite.Edge = unit.BattleUnit.Sprite.Rim = Color.Clear;
        }
        crowd.Clear();
        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (it is CommonUnitBehaviour { IsDead: false } unit)
                crowd.Add(unit);
        }
        float step = Math.Min(1, Rate * Clock.Delta);
        foreach (var unit in crowd)
            Light(unit, step);
    }

    /// <summary>The player should look after this one of his people now.</summary>
    public static bool IsNearlyDead(CommonUnitBehaviour unit) =>
        unit.Team == UnitTeam.Left && unit.Creature!.HealthPoints.CurrentInFraction <= NearlyDead;

    static bool StandsOut(CommonUnitBehaviour enemy) =>
        enemy.SpawnBarOffset > Towering * CreaturesOffsets.UsualHeight || !ordinary.Contains(enemy.BattleUnit.Animator.State);

    static Color EdgeOf(CommonUnitBehaviour person)
    {
        if (IsNearlyDead(person))
            return Color.Lerp(edgeOfDying, edgeOfPulse, 0.5f + 0.5f * MathF.Sin((float)(Clock.Fixed * PulseSpeed % MathF.Tau)));
        float health = person.Creature!.HealthPoints.CurrentInFraction;
        return Color.Lerp(edgeOfDying, edgeOfPeople, Math.Clamp((health - NearlyDead) / (Unhurt - NearlyDead), 0, 1));
    }

    void Light(CommonUnitBehaviour unit, float step)
    {
        var seen = unit.SeenXYZ;
        int before = 0, behind = 0, foes = 0;
        bool isShieldCovered = false;
        foreach (var other in crowd)
        {
            if (other == unit)
                continue;
            var at = other.SeenXYZ;
            float aside = MathF.Abs(at.X - seen.X) / ((unit.SpawnBarOffset + other.SpawnBarOffset) / (2 * CreaturesOffsets.UsualHeight));
            if (aside >= ShieldAside || ApplySpriteOffsetY.Get(MathF.Abs(at.Z - seen.Z)) >= Above)
                continue;
            bool isBefore = at.Z < seen.Z;
            isShieldCovered |= isBefore && other.BattleUnit.Shield != null;
            if (aside >= Aside)
                continue;
            if (other.Team != unit.Team)
                foes++;
            if (isBefore)
                before++;
            else
                behind++;
        }
        var body = unit.BattleUnit;
        bool isInCrush = foes > 0 && before + behind >= (body.Sprite.Edge.A > 0 || IsNearlyDead(unit) ? 1 : Crush);
        body.Shield?.IsHidden = isShieldCovered;
        bool isFriend = unit.Team == UnitTeam.Left;
        bool standsOut = !isFriend && StandsOut(unit);
        float distance = before + behind >= Crush && !isFriend && !standsOut ? Math.Min(1, before / 2f) : 0;
        body.ColorController.Haze = haze.WithAlpha(float.Lerp(body.ColorController.Haze.A, Haziest * distance, step));
        body.Sprite.Edge = isShieldCovered && body.Shield != null ? edgeOfShield
            : !isInCrush ? Color.Clear
            : isFriend ? EdgeOf(unit)
            : standsOut && before > 0 ? edgeOfFoes
            : Color.Clear;
        body.Sprite.Rim = !isFriend && before < 2 && behind > 0 && before + behind >= Crush ? rimOfFoes : Color.Clear;
    }
}
