using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// Whether a mission asks for a certain deck: the worst one that does well elsewhere in the set, and the best one.
/// </summary>
sealed record DeckQuestion(DeckTrial Wrong, DeckTrial Right)
{
    static readonly Band wrong = new(0, 40), right = new(90, 100);

    /// <summary>
    /// Percent of battles that a deck has to win somewhere in the set. One that wins nowhere is a bad deck, not a wrong one.
    /// </summary>
    const double DoesWell = 80;

    /// <summary>Whether the wrong deck loses here and the right one wins.</summary>
    public bool IsAsked => Wrong.Won.In(wrong).IsRight && Right.Won.In(right).IsRight;

    /// <summary>Whether the decks just miss these shares of wins, which may be chance.</summary>
    public bool IsDoubtful => !IsAsked && !Wrong.Won.In(wrong).IsOff && !Right.Won.In(right).IsOff;

    /// <summary>
    /// Returns each mission's worst deck, of those that do well somewhere in the set, and its best. Leaves out missions without such decks.
    /// </summary>
    public static Dictionary<int, DeckQuestion> FindIn(IReadOnlyList<MissionScores> set)
    {
        var good = set.SelectMany(static it => it.Trials)
            .Where(static it => it.Won.Percent >= DoesWell).Select(static it => it.Idea).ToHashSet();
        var questions = new Dictionary<int, DeckQuestion>();
        foreach (var mission in set)
        {
            var worstOfGood = mission.Trials.Where(it => good.Contains(it.Idea)).MinBy(static it => it.Won.Percent);
            var best = mission.Trials.MaxBy(static it => it.Won.Percent);
            if (worstOfGood != null && best != null)
                questions.Add(mission.Id, new DeckQuestion(worstOfGood, best));
        }
        return questions;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Wrong.Idea,13} {Wrong.Won.Percent,3:0} %  {Right.Idea,-13} {Right.Won.Percent,3:0} %{(IsAsked ? "  asked" : "")}");
}
