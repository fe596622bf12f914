using System.Collections.Concurrent;
using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>Percentage points by which a good deck wins more often with a card than with an empty slot.</summary>
/// <param name="Level">the level of all cards when this one becomes available</param>
/// <param name="AtOpening">the gain in the missions after that</param>
/// <param name="AtEnd">the gain in the last missions of the campaign</param>
sealed record Weight(CreatureType Card, int Level, Measured AtOpening, Measured AtEnd)
{
    const int Missions = 12, Seeds = 10;

    /// <summary>With normal levels a deck wins with any cards.</summary>
    const int LevelsShort = 2;

    /// <summary>The first mission with enough cards for a good deck.</summary>
    const int FirstMission = 201;

    /// <summary>The first mission for cards from bundles and events, which no mission unlocks.</summary>
    const int FirstMissionOfBought = 301;

    /// <summary>Scores of decks with an empty slot, shared by all cards that might fill it.</summary>
    static readonly ConcurrentDictionary<(int Mission, string Others, int Seeds), Task<Score>> emptySeats = [];

    public static async Task<Weight> Measure(FightCrew crew, CreatureType card, Band worth)
    {
        // the last boss calls for fireproof people
        var all = Campaign.InOrder(GameContent.Missions.Where(static it => it.Id >= FirstMission && !it.IsCephalopodaMission));
        int opening = Math.Max(FirstMission, FindOpening(card));
        int start = Math.Min(all.FindIndex(it => it.Id == opening), all.Count - Missions);
        var atOpening = Measure(all.GetRange(start, Missions));
        return new Weight(card, MissionPlan.Of(all[start]).Level, await atOpening, await Measure(all[^Missions..]));

        Task<Measured> Measure(IReadOnlyList<MissionInfo> missions) =>
            Doubt.MeasureTwice(times => Compare(crew, card, missions, Seeds * times, worth), static it => it.IsRight);
    }

    static int FindOpening(CreatureType card) => UnitsManager.IsHumanItem(card)
        ? Career.Usual.Arrivals.First(it => it.Value.Open.Contains(card)).Key
        : Career.Usual.Openings.GetValueOrDefault(card, FirstMissionOfBought);

    static async Task<Measured> Compare(FightCrew crew, CreatureType card, IReadOnlyList<MissionInfo> missions, int seeds, Band worth)
    {
        var pairs = await Task.WhenAll(missions.Select(CompareIn));
        var with = WinShare.Of([.. pairs.Select(static it => it.With)]);
        var without = WinShare.Of([.. pairs.Select(static it => it.Without)]);
        return with.MoreThan(without, worth);

        async Task<(Score With, Score Without)> CompareIn(MissionInfo mission)
        {
            var plan = MissionPlan.Of(mission).ShortBy(LevelsShort);
            CreatureType[] others = [.. plan.Deck.Except([card, SeatOf(card, plan.Deck)])];
            var without = emptySeats.GetOrAdd((mission.Id, string.Join(' ', others), seeds), _ => Fight(others));
            return (With: await Fight([.. others, card]), Without: await without);

            Task<Score> Fight(CreatureType[] deck) =>
                Score.Measure(crew, mission, new MissionPlan(plan.Level, plan.BusLevel, deck),
                    CardPlayer.Policy.Plain, firstSeed: 1, seeds);
        }
    }

    /// <summary>Returns the card to replace: the last one of the same kind, or the card itself if it is in the deck.</summary>
    static CreatureType SeatOf(CreatureType card, IReadOnlyList<CreatureType> deck) =>
        deck.Contains(card) ? card : deck.Last(it => KindOf(it) == KindOf(card));

    static (bool IsThing, bool IsShooter) KindOf(CreatureType card) =>
        (UnitsManager.IsHumanItem(card), !UnitsManager.IsHumanItem(card) && UnitsManager.IsShooter(card));
}
