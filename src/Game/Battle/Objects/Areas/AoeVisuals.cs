namespace Skelmoor;

/// <summary>Draws the marks of areas on the road, each as large as the area itself.</summary>
static class AoeVisuals
{
    const float CrackSeconds = 6, CrackFadeSeconds = 2;
    const float FrostSpreadSeconds = 0.25f, FrostStartScale = 0.3f;

    /// <summary>How much larger the picture is than its area, because of its ragged edge.</summary>
    const float FringeScale = 1.3f;

    public static void ShowCrack(AoeObject area) => ShowCrack(area.XYZ, area.HalfSize);

    public static void ShowCrack(Vector3 position, Vector2 halfSize)
    {
        var crack = AddDecal("stage/blast-crack", position, GetDecalSize(halfSize));
        crack.FlipX = GameRandom.Shared.Next(2) == 0;
        crack.Object.Add(new FxDecal { DurationVisible = CrackSeconds, DurationHiding = CrackFadeSeconds });
    }

    /// <summary>Covers the area with frost. It is a child of the area, so that repeated hits on a bottle don't pile it up.</summary>
    public static void ShowFrost(AoeObject area)
    {
        var frost = AddDecal("stage/frost-patch", area.XYZ, GetDecalSize(area.HalfSize)).Object;
        frost.SetParent(area.Object);
        frost.Scale = new Vector2(FrostStartScale);
        frost.TweenScale(1, FrostSpreadSeconds);
        frost.Add(new FxDecal { DurationVisible = area.Template.VisualLifeTime, DurationHiding = area.Template.VisualFadeTime });
        BlastVisuals.Play("fxFrostBlast", ClipData.HashFx, area.XYZ);
    }

    static Vector2 GetDecalSize(Vector2 halfSize) => 2 * FringeScale * new Vector2(halfSize.X, ApplySpriteOffsetY.Get(halfSize.Y));

    /// <summary>Puts a flat picture on the road, above other effects on the ground and beneath all units.</summary>
    public static SpriteRenderer AddDecal(string picture, Vector3 position, Vector2 size)
    {
        var container = new SceneObject(picture) { Position = ApplySpriteOffsetY.Get(position) };
        GameController.Instance.BattleEffects.StackedEffects.Push(container);
        return container.Add(new SpriteRenderer { Sprite = Assets.GetSprite(picture), Size = size });
    }
}
