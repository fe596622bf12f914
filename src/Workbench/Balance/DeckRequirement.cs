using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// Whether a mission calls for a certain deck: compares its best one with the worst that does well elsewhere in the set.
/// </summary>
sealed record DeckRequirement(DeckTrial Wrong, DeckTrial Right)
{
    /// <summary>Win rates in percent of the two decks in a mission that calls for a certain deck.</summary>
    static readonly Band wrongWinsTarget = new(0, 40), rightWinsTarget = new(90, 100);

    /// <summary>Win rate in percent that a deck must reach somewhere in the set. A deck that wins nowhere is bad, not wrong.</summary>
    const double MinGoodWinPercent = 80;

    /// <summary>Whether the wrong deck loses here and the right one wins.</summary>
    public bool IsRequired => WrongWins.IsMet && RightWins.IsMet;

    /// <summary>Whether the decks might reach these win rates in more battles.</summary>
    public bool IsUncertain => !IsRequired && !WrongWins.IsMissed && !RightWins.IsMissed;

    Metric WrongWins => Wrong.Wins.ToMetric(wrongWinsTarget);
    Metric RightWins => Right.Wins.ToMetric(rightWinsTarget);

    /// <summary>
    /// Returns each mission's best deck, and its worst among those that do well somewhere in the set. Omits missions without such decks.
    /// </summary>
    public static Dictionary<int, DeckRequirement> FindAll(IReadOnlyList<MissionScores> set)
    {
        var goodIdeas = set.SelectMany(it => it.Trials)
            .Where(it => it.Wins.Percent >= MinGoodWinPercent).Select(it => it.Idea).ToHashSet();
        var requirements = new Dictionary<int, DeckRequirement>();
        foreach (var mission in set)
        {
            var worstGood = mission.Trials.Where(it => goodIdeas.Contains(it.Idea)).MinBy(it => it.Wins.Percent);
            var best = mission.Trials.MaxBy(it => it.Wins.Percent);
            if (worstGood != null && best != null)
                requirements.Add(mission.Id, new DeckRequirement(worstGood, best));
        }

        return requirements;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Wrong.Idea,13} {Wrong.Wins.Percent,3:0} %  {Right.Idea,-13} {Right.Wins.Percent,3:0} %{(IsRequired ? "  required" : "")}");
}
