using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// What a mission asks of the player: a deck that loses there, though it does well elsewhere in the set, and one that wins.
/// </summary>
sealed record DeckQuestion(DeckTrial Wrong, DeckTrial Right)
{
    const double MostForWrong = 0.4, LeastForRight = 0.9;

    /// <summary>A deck that wins nowhere is just bad, and teaches nothing.</summary>
    const double DoesWell = 0.8;
    const int MissionsToDoWell = 1;

    public bool IsAsked => Wrong.WinRate <= MostForWrong && Right.WinRate >= LeastForRight;

    /// <summary>The nearest thing to a question in each mission that has a choice.</summary>
    public static Dictionary<int, DeckQuestion> FindIn(IReadOnlyList<MissionScores> set)
    {
        var good = set.SelectMany(static it => it.Trials).Where(static it => it.WinRate >= DoesWell).CountBy(static it => it.Idea)
            .Where(static it => it.Value >= MissionsToDoWell).Select(static it => it.Key).ToHashSet();
        return set.Where(it => it.Trials.Any(trial => good.Contains(trial.Idea))).ToDictionary(static it => it.Id, it => new DeckQuestion(
            it.Trials.Where(trial => good.Contains(trial.Idea)).MinBy(static trial => trial.WinRate)!,
            it.Trials.MaxBy(static trial => trial.WinRate)!));
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Wrong.Idea,13} {100 * Wrong.WinRate,3:0} %  {Right.Idea,-13} {100 * Right.WinRate,3:0} %{(IsAsked ? "  asked" : "")}");
}
