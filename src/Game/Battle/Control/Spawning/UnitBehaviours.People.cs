namespace Skelmoor;

/// <summary>People and bandits who do more than strike or shoot.</summary>
public static partial class UnitBehaviours
{
    static readonly Dictionary<CreatureType, Func<CommonBehaviour>> people = new()
    {
        [CreatureType.b_crazy] = static () => new ZombieBehaviour(),
    };
}
