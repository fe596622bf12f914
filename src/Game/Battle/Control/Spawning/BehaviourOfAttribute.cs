namespace Skelmoor;

/// <summary>Says which creatures fight as this class does. It holds for the class alone, not for those that derive from it.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class BehaviourOfAttribute(params CreatureType[] creatures) : Attribute
{
    public IReadOnlyList<CreatureType> Creatures { get; } = creatures;
}
