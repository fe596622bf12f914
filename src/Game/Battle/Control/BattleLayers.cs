namespace Skelmoor;

/// <summary>
/// The layers that decide what can hit what. Units are victims; bullets, explosions and cars are attackers. Their numbers differ from those
/// of <see cref="SceneLayers"/>, because each object has only one layer.
/// </summary>
public static class BattleLayers
{
    public const int LeftTeamVictim = 8, RightTeamVictim = 9, NeutralVictim = 10;
    public const int LeftTeamAttacker = 11, RightTeamAttacker = 12, AllAttacker = 13;

    public static void AllowCollisions()
    {
        TriggerSystem.AllowCollision(LeftTeamAttacker, RightTeamVictim);
        TriggerSystem.AllowCollision(LeftTeamAttacker, NeutralVictim);
        TriggerSystem.AllowCollision(RightTeamAttacker, LeftTeamVictim);
        TriggerSystem.AllowCollision(RightTeamAttacker, NeutralVictim);
        TriggerSystem.AllowCollision(AllAttacker, LeftTeamVictim);
        TriggerSystem.AllowCollision(AllAttacker, RightTeamVictim);
        TriggerSystem.AllowCollision(AllAttacker, NeutralVictim);
    }
}
