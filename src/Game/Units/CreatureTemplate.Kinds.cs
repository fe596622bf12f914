namespace Skelmoor;

public sealed partial class CreatureTemplate
{
    public enum CreatureRarity { None, Common, Rare, Epic, Legendary, Exclusive, StarReward }
}
