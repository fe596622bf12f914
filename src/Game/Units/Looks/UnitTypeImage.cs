namespace Skelmoor;

/// <summary>The small sign of how a unit fights, in the colours of its rarity.</summary>
public sealed class UnitTypeImage : Component
{
    public enum UnitType { Item, Melee, Ranged }

    /// <summary>x and y are its middle.</summary>
    public static UnitTypeImage Add(SceneObject parent, TextAnchor side, float x, float y, float scale = 1) =>
        parent.AddIcon("icons/unit_type_melee", side, x, y, scale).Object.Add<UnitTypeImage>();

    public void SetUnit(CreatureTemplate creature)
    {
        var type = UnitsManager.IsHumanItem(creature.UnitId) ? UnitType.Item : creature.IsRanged ? UnitType.Ranged : UnitType.Melee;
        Object.Require<Image>().Sprite = Assets.GetSprite("icons/unit_type_" + type.ToString().ToLowerInvariant());
        Object.GetOrAdd<ReplaceImageColors>().SetColors(Colors.GetRarityColors(creature.Rarity));
    }
}
