namespace Skelmoor;

/// <summary>A price tag with a unit's cost in battle, in water or rage.</summary>
public sealed class CostMana : Component
{
    public required TextV2 Text { get; init; }
    public required Image Icon { get; init; }

    /// <summary>Adds a price tag centred on (x, y). Init sets the price.</summary>
    public static CostMana Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        string icon = GetIconName(WaterManager.Resource.Water);
        var text = parent.AddPriceTag(icon, 0, anchor, x, y);
        var tag = text.Object.Parent;
        // The icon's object is named after its picture.
        var iconObject = tag.FindChild(icon)!;
        return tag.Add(new CostMana { Text = text, Icon = iconObject.Require<Image>() });
    }

    public static string GetIconName(WaterManager.Resource resource) =>
        resource == WaterManager.Resource.Rage ? "icons/award_rage" : "icons/award_water";

    public void Init(CreatureCost cost) => Init(cost.Resource, cost.Amount);

    public void Init(WaterManager.Resource resourceType, int amount)
    {
        Text.Text = $"{amount}";
        Text.PaletteIndex = Colors.GetResourceColorPaletteIndex(resourceType);
        Icon.Sprite = Assets.GetSprite(GetIconName(resourceType));
    }
}
