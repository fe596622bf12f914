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

    /// <summary>What a win is worth now: a whole bus earns all of them.</summary>
    public int Stars => HumanBase!.HealthPoints.CurrentInPercent switch
    {
        >= 100 => 3,
        >= 30 => 2,
        _ => 1,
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
