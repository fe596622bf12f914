using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Ends a battle: the side whose base falls first has lost. The mode decides what follows.</summary>
public sealed partial class GameController
{
    /// <summary>Raised when the player must get all loot that is still on the road. May be raised more than once.</summary>
    public event Action LootDue = delegate { };

    /// <summary>Raised once, when the battle is decided.</summary>
    public event Action BattleEnded = delegate { };

    /// <summary>Raised when the fight has calmed down and the result can be shown.</summary>
    public event Action ResultDue = delegate { };

    /// <summary>Whether the left side's base has fallen and its explosions are over.</summary>
    public bool AreLeftExplosionsFinished { get; private set; }

    /// <summary>The same for the right side. If a boss blocks the road instead of a base, the campaign sets it when he has sunk.</summary>
    public bool AreRightExplosionsFinished { get; set; }

    /// <summary>Whether the battle is decided and the loser's base has collapsed.</summary>
    public bool HasLosingBaseCollapsed => BattleState switch
    {
        BattleStateEnum.LeftTeamWon => AreRightExplosionsFinished,
        BattleStateEnum.RightTeamWon => AreLeftExplosionsFinished,
        _ => false,
    };

    public int Stars => BattleMode.Stars;

    /// <summary>Makes this team lose the battle as soon as its base falls.</summary>
    public void EndWhenBaseFalls(CommonBaseBehaviour @base, UnitTeam team)
    {
        if (team == UnitTeam.Left)
        {
            @base.BaseDestroyed += () => End(BattleStateEnum.RightTeamWon);
            @base.ExplosionsFinished += () => AreLeftExplosionsFinished = true;
            return;
        }

        @base.BaseDestroyed += () => End(BattleStateEnum.LeftTeamWon);
        @base.ExplosionsFinished += () => AreRightExplosionsFinished = true;
    }

    /// <summary>Decides the battle. Only the first call counts.</summary>
    public void End(BattleStateEnum state)
    {
        if (!IsInProgress)
            return;

        BattleState = state;

        // Bases destroyed along with the scene are neither a win nor a loss.
        if (!IsActiveInScene)
            return;

        Log.Info($"battle ended, time: {BattleDuration:0.0}, ticks: {Tick}");
        LeftTeam.Spawner.Stop();
        RightTeam.Spawner.Stop();
        SoundManager.Instance?.FadeBattleSounds();

        // Pay before the result is recorded: that saves, and if the game is killed later, only the save remains.
        GrantLoot();
        if (!Settings.IsTestBattle)
            BattleMode.RecordResult();

        this.RunRoutineOnSceneObject(CoEnd(), Segment.FixedStep);
        BattleEnded();
    }

    /// <summary>Gives the player all loot that is still on the road.</summary>
    public void GrantLoot() => Log.SafeInvoke(LootDue);

    IEnumerator<float> CoEnd()
    {
        var scenario = BattleMode.CoEndScenario();
        while (scenario.MoveNext())
            yield return scenario.Current;

        ResultDue();
    }
}
