namespace Skelmoor;

/// <summary>
/// Keeps bodies apart that stand before one another: in a crush the player's people have a light edge, enemies farther back lie in haze,
/// which also parts dark ones, and of shields that overlap only the nearest is whole. Where nobody is covered, all look as they are drawn.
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

    static readonly Color edgeOfPeople = Color.FromHex("ffeec2"), edgeOfShield = Color.FromHex("8fe4ff");

    readonly List<CommonUnitBehaviour> crowd = [];

    public void OnLate()
    {
        foreach (var unit in crowd)
        {
            if (unit.Exists() && unit.IsDead)
                (unit.BattleUnit.ColorController.Haze, unit.BattleUnit.Sprite.Edge) = (Color.Clear, Color.Clear);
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
        bool isInCrush = foes > 0 && before + behind >= (body.Sprite.Edge.A > 0 ? 1 : Crush);
        body.Shield?.IsHidden = isShieldCovered;
        bool isFriend = unit.Team == UnitTeam.Left;
        float distance = before + behind >= Crush && !isFriend ? Math.Min(1, before / 2f) : 0;
        body.ColorController.Haze = haze.WithAlpha(float.Lerp(body.ColorController.Haze.A, Haziest * distance, step));
        body.Sprite.Edge = isShieldCovered && body.Shield != null ? edgeOfShield : isInCrush && isFriend ? edgeOfPeople : Color.Clear;
    }
}
