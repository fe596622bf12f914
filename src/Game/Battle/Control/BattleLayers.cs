namespace Skelmoor;

/// <summary>The layers that decide what can hit what. Units are victims; bullets, explosions and cars are attackers.</summary>
public static class BattleLayers
{
    public const int LeftTeamVictim = 8, RightTeamVictim = 9, NeutralVictim = 10;
    public const int LeftTeamAttacker = 11, RightTeamAttacker = 12, AllAttacker = 13;

    public static void AllowTouching()
    {
        TriggerField.AllowTouching(LeftTeamAttacker, RightTeamVictim);
        TriggerField.AllowTouching(LeftTeamAttacker, NeutralVictim);
        TriggerField.AllowTouching(RightTeamAttacker, LeftTeamVictim);
        TriggerField.AllowTouching(RightTeamAttacker, NeutralVictim);
        TriggerField.AllowTouching(AllAttacker, LeftTeamVictim);
        TriggerField.AllowTouching(AllAttacker, RightTeamVictim);
        TriggerField.AllowTouching(AllAttacker, NeutralVictim);
    }
}
