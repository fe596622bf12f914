namespace Skelmoor;

/// <summary>What bodies leave on the road: blood where one lay, and lake water where a zombie got up.</summary>
public sealed partial class CorpseManager
{
    public enum Decal { Death, Spawn }

    const float DecalSeconds = 5, DecalFadeSeconds = 2, DecalSpreadSeconds = 0.6f;
    const float StandingDecalDepth = 10;

    /// <returns>null if the dead unit leaves no such decal</returns>
    public static Sprite? GetDecal(Spawner.SpawnInfo diedSpawnInfo, Decal decalType) => decalType switch
    {
        Decal.Death => Assets.GetSprite("fxCommonBlood/stain"),
        Decal.Spawn when UnitsManager.IsZombie(diedSpawnInfo.Options.RealType) => Assets.GetSprite("stage/puddle"),
        _ => null,
    };

    public void SpawnDecal(Decal decal, CommonUnitBehaviour unit, int directionX) =>
        SpawnDecal(decal, unit.SpawnInfo, unit.XYZ, directionX);

    public static void SpawnDecal(Decal decal, Spawner.SpawnInfo spawnInfo, Vector3 position, int directionX)
    {
        if (BattleEffects.IsShown && GetDecal(spawnInfo, decal) is { } sprite)
            SpawnDecal(sprite, position, directionX);
    }

    /// <summary>Spreads a stain on the road, on top of earlier ones.</summary>
    public static FxDecal SpawnDecal(Sprite decalSprite, Vector3 position, int directionX)
    {
        var scale = new Vector2(directionX, 1);
        var container = new SceneObject("decal") { Position = ApplySpriteOffsetY.Get(position), Scale = 0.2f * scale };
        container.Add(new SpriteRenderer { Sprite = decalSprite });
        container.TweenScale(scale, DecalSpreadSeconds);
        GameController.Instance.BattleEffects.StackedEffects.Push(container);
        return FadeLater(container);
    }

    /// <summary>Adds something upright to the road, such as a wreck. It hides units well behind it.</summary>
    public static FxDecal SpawnStandingDecal(Sprite decalSprite, Vector3 at, int directionX)
    {
        var position = ApplySpriteOffsetY.Get(at) with { Z = at.Z + StandingDecalDepth };
        var holder = GameController.Instance.CorpseManager.GetCorpsesHolder();
        var container = new SceneObject("decal", holder) { Position = position, Scale = new Vector2(directionX, 1) };
        container.Add(new SpriteRenderer { Sprite = decalSprite });
        return FadeLater(container);
    }

    static FxDecal FadeLater(SceneObject decal) =>
        decal.Add(new FxDecal { DurationVisible = DecalSeconds, DurationHiding = DecalFadeSeconds });
}
