namespace Skelmoor;

/// <summary>How a battle ends: whose base falls first has lost.</summary>
public sealed partial class GameController
{
    bool leftExplosionsFinished;
    bool rightExplosionsFinished;

    /// <summary>The base of the loser has come down, and there is nothing more to see.</summary>
    public bool IsOver => BattleState switch
    {
        BattleStateEnum.LeftTeamWon => rightExplosionsFinished,
        BattleStateEnum.RightTeamWon => leftExplosionsFinished,
        _ => false,
    };

    /// <summary>The first report decides.</summary>
    void End(BattleStateEnum state)
    {
        if (BattleState != BattleStateEnum.InProgress)
            return;
        BattleState = state;
        LeftTeam.Spawner.Stop();
        RightTeam.Spawner.Stop();
        BattleEnded();
    }
}
