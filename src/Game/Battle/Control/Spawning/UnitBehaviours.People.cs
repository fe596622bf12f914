namespace Skelmoor;

/// <summary>People and bandits who do more than strike or shoot.</summary>
public static partial class UnitBehaviours
{
    static readonly Dictionary<CreatureType, Func<CommonBehaviour>> people = new()
    {
        [CreatureType.h_judi] = static () => new DodgeableBehaviour(),
        [CreatureType.h_hero] = static () => new DodgeableBehaviour(),
        [CreatureType.h_charlotte] = static () => new Charlotte(),
        [CreatureType.h_cop] = static () => new HumanCopBehaviour(),
        [CreatureType.h_specops] = static () => new SpecopsBehaviour(),
        [CreatureType.h_agent] = static () => new AgentBehaviour(),
        [CreatureType.h_flamethrower] = static () => new FlamethrowerBehaviour(),
        [CreatureType.h_heavyGuard] = static () => new HeavyGuardBehaviour(),
        [CreatureType.h_medic] = static () => new MedicBehaviour(),
        [CreatureType.h_soldierCap] = static () => new SoldierCapBehaviour(),
        [CreatureType.h_grenader] = static () => new GrenaderBehaviour(),
        [CreatureType.h_queen] = static () => new GrenaderBehaviour(),
        [CreatureType.h_welder] = static () => new WelderBehaviour(),
        [CreatureType.h_carol] = static () => new CarolBehaviour(),
        [CreatureType.h_gorvash] = static () => new GorvashBehaviour(),
        [CreatureType.h_chopper] = static () => new HumanChopperBehaviour(),
        [CreatureType.h_mechanic] = static () => new MechanicBehaviour(),
        [CreatureType.h_saw] = static () => new SawBehaviour(),
        [CreatureType.h_toadstool] = static () => new RageEventHumanBehaviour(),
        [CreatureType.b_crazy] = static () => new ZombieBehaviour(),
    };
}
