namespace Skelmoor;

/// <summary>Bosses, and what they bring with them.</summary>
public static partial class UnitBehaviours
{
    static readonly Dictionary<CreatureType, Func<CommonBehaviour>> bosses = new()
    {
        [CreatureType.z_boss] = static () => new BossBehaviour(),
        [CreatureType.z_cephalopoda] = static () => new CephalopodaBehaviour(),
        [CreatureType.z_necromancer] = static () => new NecromancerBehaviour(),
        [CreatureType.z_sphere] = static () => new SphereBehaviour(),
    };
}
