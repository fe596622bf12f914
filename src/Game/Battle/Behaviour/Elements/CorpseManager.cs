namespace Skelmoor;

/// <summary>The dead lie on the road for a while. Then most of them get up again, on the wrong side.</summary>
public sealed class CorpseManager(UnitRegister unitRegister) : IDisposable
{
    public enum Decal { Death, Spawn, AfterMelee }

    /// <summary>Whose body somebody got up from.</summary>
    public sealed record ResurrectFromInfo(SkinnedCreature SkinnedCreature)
    {
        public string UnitKey => SkinnedCreature.ToString();
        public string BaseUnitKey => SkinnedCreature.CreatureType.ToString();
    }

    readonly UnitRegister unitRegister = unitRegister;

    /// <summary>He always falls the same way.</summary>
    public static bool UnitIgnoresFatalDamageDirection(CreatureType visualType) => false;

    /// <summary>A body of that side waits to get up again.</summary>
    public bool HasCorpsesToResurrect(UnitTeam team) => false;

    /// <summary>The fallen will get up on his own side.</summary>
    public bool WillResurrectInSameTeam(ICommonUnitBehaviour dying) => false;

    public float GetCorpseLifeTime(ICommonBehaviour dead) => 10;

    public void SpawnDecal(Decal decal, CommonUnitBehaviour unit, int directionX) { }

    public void Dispose() { }
}
