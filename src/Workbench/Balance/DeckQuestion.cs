using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// What a mission asks of the player: a deck that loses there, though it does well elsewhere in the set, and one that wins.
/// </summary>
sealed record DeckQuestion(DeckTrial Wrong, DeckTrial Right)
{
    static readonly Band wrong = new(0, 40), right = new(90, 100);

    /// <summary>
    /// A deck counts if it wins so many percent in so many missions of the set: one that wins nowhere is just bad, and teaches nothing.
    /// </summary>
    const double DoesWell = 80;
    const int MissionsToDoWell = 1;

    /// <summary>Whether the wrong deck loses here and the right one wins.</summary>
    public bool IsAsked => Wrong.Won.In(wrong).IsRight && Right.Won.In(right).IsRight;

    /// <summary>Whether the question isn't asked, but that may be chance.</summary>
    public bool IsDoubtful => !IsAsked && !Wrong.Won.In(wrong).IsOff && !Right.Won.In(right).IsOff;

    /// <summary>Returns for each mission that has a choice the good deck that does worst there, and the deck that does best.</summary>
    public static Dictionary<int, DeckQuestion> FindIn(IReadOnlyList<MissionScores> set)
    {
        var good = set.SelectMany(static it => it.Trials).Where(static it => it.Won.Percent >= DoesWell).CountBy(static it => it.Idea)
            .Where(static it => it.Value >= MissionsToDoWell).Select(static it => it.Key).ToHashSet();
        return set.Where(it => it.Trials.Any(trial => good.Contains(trial.Idea))).ToDictionary(static it => it.Id, it => new DeckQuestion(
            it.Trials.Where(trial => good.Contains(trial.Idea)).MinBy(static trial => trial.Won.Percent)!,
            it.Trials.MaxBy(static trial => trial.Won.Percent)!));
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Wrong.Idea,13} {Wrong.Won.Percent,3:0} %  {Right.Idea,-13} {Right.Won.Percent,3:0} %{(IsAsked ? "  asked" : "")}");
}
