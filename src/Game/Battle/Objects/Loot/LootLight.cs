using Light = Skelmoor.LightsStorage.Color;

namespace Skelmoor;

/// <summary>The light behind loot, which makes it stand out in a crowd. Its colour shows the type.</summary>
static class LootLight
{
    const float Height = 10, Strength = 0.75f, GrowSeconds = 0.5f;

    public static Light Get(BattleLoot.InBattleItemType type) => type switch
    {
        BattleLoot.InBattleItemType.Water => Light.LightBlue,
        BattleLoot.InBattleItemType.Rage => Light.Red,
        BattleLoot.InBattleItemType.Coins => Light.Yellow,
        _ => Light.White,
    };

    /// <param name="size">diameter in units</param>
    public static SpriteRenderer AddTo(SceneObject loot, Light color, float size)
    {
        var rays = Game.LightsStorage.SpawnLight(color, loot, Color.White.WithAlpha(Strength)).LightRender;
        rays.Order = BattleEffects.PickUpsOrder;
        rays.Size = new Vector2(size);
        rays.Object.Position = new Vector3(0, Height, 0.01f);
        rays.Object.Scale = Vector2.Zero;
        rays.Object.TweenScale(1, GrowSeconds).WithEase(Ease.InQuad);
        return rays;
    }
}
