namespace Skelmoor;

/// <summary>Which attacks can hit which bodies: the bodies of each side, and bullets for one side, the other, or all.</summary>
public static class BattleLayers
{
    public const int LeftTeamVictim = 8, RightTeamVictim = 9, NeutralVictim = 10;
    public const int LeftTeamAttacker = 11, RightTeamAttacker = 12, AllAttacker = 13;

    public static void LetMeet()
    {
        TriggerField.LetMeet(LeftTeamAttacker, RightTeamVictim);
        TriggerField.LetMeet(LeftTeamAttacker, NeutralVictim);
        TriggerField.LetMeet(RightTeamAttacker, LeftTeamVictim);
        TriggerField.LetMeet(RightTeamAttacker, NeutralVictim);
        TriggerField.LetMeet(AllAttacker, LeftTeamVictim);
        TriggerField.LetMeet(AllAttacker, RightTeamVictim);
        TriggerField.LetMeet(AllAttacker, NeutralVictim);
    }
}
