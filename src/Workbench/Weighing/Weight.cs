using System.Collections.Concurrent;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Percentage points by which a good deck wins more often with a card than with an empty slot.</summary>
/// <param name="Level">the level of all cards when this one becomes available</param>
/// <param name="AtUnlock">the gain in the missions after that</param>
/// <param name="AtEnd">the gain in the last missions of the campaign</param>
sealed record Weight(CreatureType Card, int Level, Metric AtUnlock, Metric AtEnd)
{
    const int Missions = 12, Seeds = 10;

    /// <summary>With normal levels a deck wins with any cards.</summary>
    const int LevelReduction = 2;

    /// <summary>The first mission with enough cards for a good deck.</summary>
    const int FirstMission = 201;

    /// <summary>The first mission for cards from bundles and events, which no mission unlocks.</summary>
    const int FirstMissionOfBought = 301;

    /// <summary>Scores of decks with an empty slot, shared by all cards that might fill it.</summary>
    static readonly ConcurrentDictionary<(int Mission, string Others, int Seeds), Task<Score>> emptySlotScores = [];

    public static async Task<Weight> Measure(FightPool pool, CreatureType card, Band target)
    {
        // the last boss calls for fireproof people
        var all = Campaign.SortMissions(GameContent.Missions.Where(it => it.Id >= FirstMission && !it.IsCephalopodaMission));
        int unlockMission = Math.Max(FirstMission, GetUnlockMission(card));
        // earlier for cards that are unlocked near the end, so that enough missions follow
        int start = Math.Min(all.FindIndex(it => it.Id == unlockMission), all.Count - Missions);
        int level = MissionPlan.ForMission(all[start]).Level;
        var atUnlock = await MeasureIn(all.GetRange(start, Missions));
        var atEnd = await MeasureIn(all[^Missions..]);
        return new Weight(card, level, atUnlock, atEnd);

        // fights again with more seeds if the gain seems to miss its target
        Task<Metric> MeasureIn(IReadOnlyList<MissionInfo> missions) =>
            MarginOfError.MeasureWithRetry(factor => Compare(pool, card, missions, Seeds * factor, target), it => it.IsMet);
    }

    // UnlockMissions only contains people
    static int GetUnlockMission(CreatureType card) => UnitsManager.IsHumanItem(card)
        ? CampaignHistory.Default.Arrivals.First(it => it.Value.Unlocked.Contains(card)).Key
        : CampaignHistory.Default.UnlockMissions.GetValueOrDefault(card, FirstMissionOfBought);

    static async Task<Metric> Compare(FightPool pool, CreatureType card, IReadOnlyList<MissionInfo> missions, int seedCount, Band target)
    {
        var pairs = await Task.WhenAll(missions.Select(CompareIn));
        var with = WinShare.From([.. pairs.Select(it => it.With)]);
        var without = WinShare.From([.. pairs.Select(it => it.Without)]);
        return with.GetLead(without, target);

        async Task<(Score With, Score Without)> CompareIn(MissionInfo mission)
        {
            var plan = MissionPlan.ForMission(mission).Weaken(LevelReduction);
            var cardToReplace = GetCardToReplace(card, plan.Deck);
            CreatureType[] others = [.. plan.Deck.Except([card, cardToReplace])];

            // both at the same time
            var without = emptySlotScores.GetOrAdd((mission.Id, string.Join(' ', others), seedCount), _ => Fight(others));
            var with = Fight([.. others, card]);
            return (await with, await without);

            Task<Score> Fight(CreatureType[] deck) =>
                Score.Measure(pool, mission, new MissionPlan(plan.Level, plan.BusLevel, deck),
                    CardPlayer.Policy.Quick, firstSeed: 1, seedCount);
        }
    }

    /// <summary>Returns the card to replace: the last one of the same kind, or the card itself if it is in the deck.</summary>
    static CreatureType GetCardToReplace(CreatureType card, IReadOnlyList<CreatureType> deck) =>
        deck.Contains(card) ? card : deck.Last(it => GetKind(it) == GetKind(card));

    static (bool IsItem, bool IsShooter) GetKind(CreatureType card) =>
        (UnitsManager.IsHumanItem(card), !UnitsManager.IsHumanItem(card) && UnitsManager.IsShooter(card));
}
