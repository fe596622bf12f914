namespace Skelmoor;

public sealed partial class CreatureTemplate
{
    public enum CreatureGender { None, Male, Female }

    /// <summary>How the player gets a unit, and how early.</summary>
    public enum CreatureRarity { None, Common, Rare, Epic, Legendary, Exclusive, StarReward }

    public enum CreatureFightCategory { None, LightFighter, Shotgunner, Damager, Support, Shooter, HeavyWeight, Sniper, Psycho, Items }

    public enum CreatureUpgradeCategory
    {
        None,
        Regular,

        /// <summary>Always has the level of the bus, for free.</summary>
        Golden,
    }
}
