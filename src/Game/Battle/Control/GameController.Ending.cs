using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How a battle ends: the side whose base falls first has lost. What follows is up to the mode.</summary>
public sealed partial class GameController
{
    /// <summary>Whatever lies on the road and belongs to the player is paid now. May come more than once.</summary>
    public event Action FindsDue = delegate { };

    /// <summary>Once, when it is decided.</summary>
    public event Action BattleEnded = delegate { };

    /// <summary>The road is quiet, and the player may see the result.</summary>
    public event Action ResultDue = delegate { };

    /// <summary>That side's base has fallen, and its explosions are over.</summary>
    public bool LeftExplosionsFinished { get; private set; }
    public bool RightExplosionsFinished { get; set; }

    /// <summary>The base of the loser has come down, and there is nothing more to see.</summary>
    public bool IsOver => BattleState switch
    {
        BattleStateEnum.LeftTeamWon => RightExplosionsFinished,
        BattleStateEnum.RightTeamWon => LeftExplosionsFinished,
        _ => false,
    };

    /// <summary>What a win is worth now; only the campaign gives stars.</summary>
    public int Stars => BattleMode.Stars;

    /// <summary>The team loses the battle with this base.</summary>
    public void EndWithFallOf(CommonBaseBehaviour @base, UnitTeam team)
    {
        bool isLeft = team == UnitTeam.Left;
        @base.BaseDestroyed += () => End(isLeft ? BattleStateEnum.RightTeamWon : BattleStateEnum.LeftTeamWon);
        @base.ExplosionsFinished += isLeft ? () => LeftExplosionsFinished = true : () => RightExplosionsFinished = true;
    }

    /// <summary>The first report decides.</summary>
    public void End(BattleStateEnum state)
    {
        if (BattleState != BattleStateEnum.InProgress)
            return;
        BattleState = state;
        // What falls because the scene is taken down is neither a win nor a loss.
        if (!Running)
            return;
        Log.Line($"battle ended, time: {BattleDuration:0.0}, ticks: {Tick}");
        LeftTeam.Spawner.Stop();
        RightTeam.Spawner.Stop();
        SoundManager.Instance?.FadeBattleSounds();
        PayFinds();
        if (!Settings.IsTrial)
            BattleMode.RecordResult();
        this.RunRoutineOnSceneObject(CoEnd(), Segment.FixedStep);
        BattleEnded();
    }

    /// <summary>Before the fight is booked: that saves, and a game that is killed later has no more than the save.</summary>
    public void PayFinds() => Log.Guard(FindsDue);

    IEnumerator<float> CoEnd()
    {
        var scenario = BattleMode.CoEndScenario();
        while (scenario.MoveNext())
            yield return scenario.Current;
        ResultDue();
    }
}
