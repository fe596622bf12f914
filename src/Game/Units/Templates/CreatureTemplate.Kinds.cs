namespace Skelmoor;

public sealed partial class CreatureTemplate
{
    public enum CreatureGender { None, Male, Female }

    /// <summary>How a unit comes to the player, and how soon.</summary>
    public enum CreatureRarity { None, Common, Rare, Epic, Legendary, Exclusive, StarReward }

    public enum CreatureFightCategory { None, LightFighter, Shotgunner, Damager, Support, Shooter, HeavyWeight, Sniper, Psycho, Items }

    public enum CreatureUpgradeCategory
    {
        None,
        Regular,

        /// <summary>Always has the level of the bus, for nothing.</summary>
        Golden,
    }
}
