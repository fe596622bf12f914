namespace Skelmoor;

/// <summary>The light behind a find, by which it is seen among legs and bodies; its colour says what it is.</summary>
static class LootLight
{
    const float Height = 10, Strength = 0.75f;
    const float GrowSeconds = 0.5f, TurnSeconds = 12;

    static readonly Color plain = Color.FromHex("fff7e6"), gold = Color.FromHex("ffcb45");

    public static Color Of(BattleLoot.InBattleItemType type) => type switch
    {
        BattleLoot.InBattleItemType.Water => Color.FromHex("5cc8ff"),
        BattleLoot.InBattleItemType.Rage => Color.FromHex("ff6a45"),
        BattleLoot.InBattleItemType.Coins => gold,
        _ => plain,
    };

    public static Color Of(ItemType type) => type switch
    {
        ItemType.RareItem => Color.FromHex("e85cff"),
        ItemType.LegendaryItem => gold,
        _ => plain,
    };

    /// <param name="size">across, in units</param>
    public static SpriteRenderer AddTo(SceneObject find, Color color, float size)
    {
        var place = new SceneObject("light", find) { Position = new Vector3(0, Height, 0.01f), Scale = Vector2.Zero };
        place.TweenScale(1, GrowSeconds).Eased(Ease.InQuad);
        place.TweenAngle(-360, TurnSeconds).Eased(Ease.Linear).Repeat();
        var rays = Assets.GetSprite("ui/light-rays");
        return place.Add(new SpriteRenderer { Sprite = rays, Size = new Vector2(size), Tint = color.WithAlpha(Strength) });
    }
}
