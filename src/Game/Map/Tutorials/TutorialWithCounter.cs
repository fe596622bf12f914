namespace Skelmoor;

/// <summary>A tutorial that is passed once the player has done something a number of times.</summary>
public class TutorialWithCounter(string name, int target)
{
    public string Name { get; } = name;
    public int Target { get; } = target;
    public int Current { get; private set; }
    public bool Passed => Current == Target;

    /// <summary>Raised once, with the name.</summary>
    public event Action<string> TutorialPassed = delegate { };

    internal void Load(int current) => Current = Math.Clamp(current, 0, Target);

    public virtual void UpdateProgress(int delta)
    {
        if (Passed)
            return;

        Current = Math.Min(Target, Current + delta);
        if (Passed)
            TutorialPassed(Name);
    }
}

/// <summary>Counts the first missions in order. Missions won too early don't count.</summary>
public sealed class TutorialStartMission() : TutorialWithCounter(TutorialStorage.TutorialStartMissionKey, Missions.Count)
{
    public static IReadOnlyList<int> Missions { get; } = [MissionsStorage.FirstMissionId, 102, 103];

    /// <summary>The next mission to win; null once all are won.</summary>
    public int? WaitingMission => Passed ? null : Missions[Current];

    public override void UpdateProgress(int mission)
    {
        if (mission == WaitingMission)
            base.UpdateProgress(1);
    }
}
