namespace Skelmoor;

/// <summary>Some don't stay dead: as they fall they turn into somebody else.</summary>
public sealed class OnDeadConversion
{
    const string Prefix = "battleparam_onDeadConvertion_";

    /// <param name="Weight">of this end among all of his; to become nobody is one of them</param>
    readonly record struct Chance(CreatureType Into, int Weight);

    readonly Dictionary<CreatureType, List<Chance>> chances = [];

    public static OnDeadConversion Instance { get; } = new();

    /// <returns>nobody if he simply dies</returns>
    public CreatureType TryConvert(CreatureType creature)
    {
        if (!chances.TryGetValue(creature, out var own))
            return CreatureType.None;
        int left = GameController.Instance.Dice.Next(0, own.Sum(static it => it.Weight));
        foreach (var (into, weight) in own)
        {
            left -= weight;
            if (left < 0)
                return into;
        }
        return own[^1].Into;
    }
}
