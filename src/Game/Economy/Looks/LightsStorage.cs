/*
 * Picks a light colour for each kind of reward and loads the sprite for it. The Get overloads for
 * currencies, items, buffs and paints only choose a colour and end in the overload for Color,
 * which builds the asset path. SpawnLight uses that overload too.
 */
namespace Skelmoor;

/// <summary>The lights behind rewards, on cards, in flight and on the road. Their colour shows the type, or an item's rarity.</summary>
public sealed class LightsStorage
{
    /// <summary>
    /// The names are also asset names: Red loads "lights/Red", so renaming a member changes the
    /// sprite asked for.
    /// </summary>
    public enum Color { None, Blue, DarkRed, Green, LightBlue, Magenta, Red, White, Yellow, YellowGreen }

    public Sprite? Get(Color color) => Assets.GetSprite("lights/" + color);

    public Sprite? Get(InGameCurrencies currency) => Get(currency switch
    {
        InGameCurrencies.Spins => Color.Red,
        InGameCurrencies.Prem => Color.Green,
        InGameCurrencies.Tickets => Color.LightBlue,
        _ => Color.Yellow,
    });

    public Sprite? Get(CollectableItem item) => Get(item.Type);

    public Sprite? Get(ItemType type) => Get(GetColor(type));

    public Sprite? Get(BuffManager.Type buff) => Get(buff switch
    {
        BuffManager.Type.EnhancedTeam => Color.Red,
        BuffManager.Type.ImprovedGenerator => Color.LightBlue,
        BuffManager.Type.EnergyDrink => Color.Magenta,
        _ => Color.White,
    });

    public Sprite? Get(PaintManager.Paint paint) => Get(Color.Blue);

    /// <summary>
    /// Throws for a type outside these three, and so do the Get overloads for items.
    /// </summary>
    public static Color GetColor(ItemType type) => type switch
    {
        ItemType.CommonItem => Color.White,
        ItemType.RareItem => Color.Magenta,
        ItemType.LegendaryItem => Color.Yellow,
        _ => throw new ArgumentException("Unknown item type to get lights sprite: " + type),
    };

    /// <summary>Adds a turning light to the world.</summary>
    public FxRotatingLight SpawnLight(Color spriteType, SceneObject parent, Engine.Color spriteColor)
    {
        // LightRender is created in OnCreate, so that must have run before the sprite and tint are
        // set.
        var light = new SceneObject("light", parent).Add<FxRotatingLight>();
        light.LightRender.Sprite = Get(spriteType);
        light.LightRender.Tint = spriteColor;
        return light;
    }
}
