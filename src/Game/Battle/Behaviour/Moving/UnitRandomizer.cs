namespace Skelmoor;

/// <summary>Makes each a little different from others of his kind, and a few of them very.</summary>
public sealed class UnitRandomizer
{
    public enum Bonus
    {
        None, Elite, Rage,

        /// <summary>He gets no other.</summary>
        Disable,
    }

    public Bonus CurrentBonus { get; set; }

    public void UpdateVisualBonusEffect() { }

    public void GiveRageOnDeath() { }
}
