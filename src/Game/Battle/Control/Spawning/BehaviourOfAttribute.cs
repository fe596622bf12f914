namespace Skelmoor;

/// <summary>Names the creatures that use this behaviour class. Doesn't apply to derived classes.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class BehaviourOfAttribute(params CreatureType[] creatures) : Attribute
{
    public IReadOnlyList<CreatureType> Creatures { get; } = creatures;
}
