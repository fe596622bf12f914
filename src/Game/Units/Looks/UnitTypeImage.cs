namespace Skelmoor;

/// <summary>The small icon for how a unit fights, in the colours of its rarity.</summary>
public sealed class UnitTypeImage : Component
{
    public enum UnitType { Item, Melee, Ranged }

    /// <summary>Adds an icon centred on (x, y).</summary>
    public static UnitTypeImage Add(SceneObject parent, TextAnchor anchor, float x, float y, float scale = 1) =>
        parent.AddIcon("icons/unit_type_melee", anchor, x, y, scale).Object.Add<UnitTypeImage>();

    public void SetUnit(CreatureTemplate creature)
    {
        var type = creature.IsRanged ? UnitType.Ranged : UnitType.Melee;
        if (UnitsManager.IsHumanItem(creature.UnitId))
            type = UnitType.Item;

        Object.Require<Image>().Sprite = Assets.GetSprite("icons/unit_type_" + type.ToString().ToLowerInvariant());
        Object.GetOrAdd<ReplaceImageColors>().SetColors(Colors.GetRarityColors(creature.Rarity));
    }
}
