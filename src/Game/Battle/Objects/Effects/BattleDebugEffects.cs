namespace Skelmoor;

/// <summary>For developers: shows small crosses at exact positions on the road, such as feet, hits and landing places.</summary>
public static class BattleDebugEffects
{
    const int CirclePoints = 12;
    const float CrossSize = 5;
    const float SecondsBeforeFade = 2, FadeSeconds = 1;

    /// <summary>The outline of an item's impact: a middle line along the road, and both ends.</summary>
    static readonly Vector3[] dropArea =
        [default, new(-13, 0, 0), new(13, 0, 0), new(-13, 0, -10), new(-13, 0, 10), new(13, 0, -10), new(13, 0, 10)];

    public static bool CanShowDebugEffects() => !Game.IsProduction && BattleEffects.IsShown && Settings.Instance.LocalSave.IsDebugEffectsOn;

    /// <param name="position">on the road's plane, relative to the parent</param>
    /// <param name="autoKill">whether it fades automatically; if not, it stays as long as its parent</param>
    public static void SpawnDebugCross(Vector3 position, SceneObject parent, Color color, bool autoKill)
    {
        if (!CanShowDebugEffects())
            return;

        var cross = new SceneObject("cross", parent) { Position = ApplySpriteOffsetY.Get(position) with { Z = position.Z } };
        var sprite = cross.Add(new SpriteRenderer
        {
            Sprite = Assets.GetSprite("ui/glyph-close"),
            Size = new Vector2(CrossSize),
            Tint = color,
            Order = BattleEffects.BarsOrder,
        });
        if (autoKill)
            new Sequence().Insert(SecondsBeforeFade, sprite.TweenAlpha(0, FadeSeconds)).LinkedTo(cross).OnComplete(cross.Destroy);
    }

    /// <summary>Shows the ground that a unit occupies.</summary>
    public static void ShowForUnitCollider(CreatureType unitType, BattleUnit battleUnit)
    {
        bool isFighter = UnitsManager.IsAnyHumanPerson(unitType) || UnitsManager.IsEvilUnit(unitType);
        if (!isFighter || !CanShowDebugEffects())
            return;

        SpawnDebugCross(default, battleUnit.SpriteContainer, Color.White, autoKill: false);
        ShowCircle(default, battleUnit.Footprint!.Radius, battleUnit.SpriteContainer, CirclePoints, Color.White, autoKill: false);
    }

    public static void ShowCircle(Vector3 center, float radius, SceneObject parent, int points, Color color, bool autoKill)
    {
        for (int i = 0; i < points; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / points);
            SpawnDebugCross(center + radius * new Vector3(cos, 0, sin), parent, color, autoKill);
        }
    }

    public static void ShowForDropArea(Vector3 position, SceneObject parent, bool autoKill, Color color)
    {
        foreach (var point in dropArea)
            SpawnDebugCross(position + point, parent, color, autoKill);
    }
}
