using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>What one unit is worth for its price beside the first four, when it can first be hired and at the last level.</summary>
/// <param name="Level">of all units when this one can first be hired</param>
sealed record Weight(CreatureType Person, int Level, double AtOpening, double AtLastLevel)
{
    const int Missions = 4, Seeds = 8;

    /// <summary>Before it the missions are lessons, with too few enemies to weigh anybody.</summary>
    const int FirstMission = 105;

    /// <summary>A unit that comes with a bundle or an event has no first mission of its own.</summary>
    const int MissionOfGuests = 301;

    /// <summary>Fighters, then shooters; the second of each gives up its seat.</summary>
    public static readonly CreatureType[] FirstFour = [h_naked, h_builder, h_cop, h_farmer];

    public static Weight Measure(CreatureType person)
    {
        var all = Campaign.InOrder(GameContent.Missions);
        int opening = Career.Usual.Openings.GetValueOrDefault(person, MissionOfGuests);
        int from = Math.Max(all.FindIndex(it => it.Id == opening), all.FindIndex(static it => it.Id == FirstMission));
        var ordinary = all.Where(static it => !it.HasBoss).ToList();
        int start = Math.Min(ordinary.Count(it => all.IndexOf(it) < from), ordinary.Count - Missions);
        var first = ordinary.GetRange(start, Missions);
        int level = MissionPlan.Of(all[from]).Level;
        return new Weight(person, level, Measure(person, first, level), Measure(person, ordinary[^Missions..], MissionPlan.LastLevel));
    }

    static double Measure(CreatureType person, List<MissionInfo> missions, int level)
    {
        var scales = new Scales(person);
        foreach (var mission in missions)
        {
            var plan = MissionPlan.Of(mission).At(level) with { Deck = DeckWith(person) };
            for (int seed = 1; seed <= Seeds; seed++)
                Fight.Run(mission, plan, CardPlayer.Policy.Plain, seed, scales);
        }
        return scales.Worth;
    }

    /// <summary>A barrel would take all the rage that a parachutist costs.</summary>
    static CreatureType[] DeckWith(CreatureType person)
    {
        var seat = FirstFour.Contains(person) ? person : UnitsManager.Instance.GetCreature(person)!.IsRanged ? h_farmer : h_builder;
        var people = FirstFour.Select(it => it == seat ? person : it);
        return UnitsManager.IsSpawnedByDropArea(person) ? [.. people] : [.. people, item_barrel];
    }
}
