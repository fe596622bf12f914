namespace Skelmoor;

/// <summary>Bosses, and what they bring with them.</summary>
public static partial class UnitBehaviours
{
    static readonly Dictionary<CreatureType, Func<CommonBehaviour>> bosses = [];
}
