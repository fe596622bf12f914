using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Tries decks of the cards and levels that can be had on arrival at a mission, until five different ones have won it.</summary>
static class DeckFinder
{
    public const int Wanted = 5;

    const int MostTries = 150;

    /// <summary>A deck that others are told of shouldn't have won by luck.</summary>
    const int WinsInRow = 3;

    /// <returns>fewer than five where there are too few cards, or too few that win</returns>
    public static FoundDeck[] Find(MissionInfo mission)
    {
        var usual = MissionPlan.Of(mission);
        var open = Career.Usual.Arrivals[mission.Id].Open;
        var dice = new Random(mission.Id);
        var tried = new HashSet<string>();
        var found = new List<FoundDeck>();
        for (int i = 0; i < MostTries && found.Count < Wanted; i++)
        {
            var deck = DrawDeck(open, dice);
            if (!deck.Any(CanBreakBarricade) || !tried.Add(string.Join(' ', deck)))
                continue;
            // nobody's level goes beyond that of the bus, and before the first win nobody has one
            int level = Math.Min(usual.BusLevel, usual.Level + (mission.Id == MissionsStorage.FirstMissionId ? 0 : dice.Next(2)));
            var candidate = new FoundDeck(
                mission.Id, Seed: i * WinsInRow + 1, Stars: 0, usual.BusLevel, level, Array.ConvertAll(deck, static it => (int)it));
            if (Fight(candidate) is > 0 and var stars
                && Enumerable.Range(1, WinsInRow - 1).All(more => Fight(candidate with { Seed = candidate.Seed + more }) > 0))
                found.Add(candidate with { Stars = stars });
        }
        return [.. found];
    }

    /// <returns>the stars that it earns; 0 if it doesn't win</returns>
    public static int Fight(FoundDeck deck)
    {
        var plan = new MissionPlan(deck.Level, deck.BusLevel, CardsOf(deck));
        return Workbench.Fight.Run(MissionsStorage.Instance.Missions[deck.Mission], plan, CardPlayer.Policy.Plain, deck.Seed).Stars;
    }

    public static CreatureType[] CardsOf(FoundDeck deck) => Array.ConvertAll(deck.Cards, static it => (CreatureType)it);

    /// <summary>While there are hardly more cards than seats, decks differ by whom they leave at home.</summary>
    public static CreatureType[] DrawDeck(CreatureType[] open, Random dice)
    {
        const int mostLeftOut = 2;
        CreatureType[] cards = [.. open];
        dice.Shuffle(cards);
        int size = Math.Clamp(cards.Length - dice.Next(mostLeftOut + 1), 1, UnitsManager.MaxUnitsForBattle);
        return [.. cards.Take(size).OrderBy(static it => UnitsManager.Instance.GetCreature(it)!.PresentationOrderId)];
    }

    static bool CanBreakBarricade(CreatureType card) =>
        UnitsManager.IsCollectableHumanPerson(card) && UnitsManager.Instance.GetCreature(card)!.IsMeleeUnit;
}
