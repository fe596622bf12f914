using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Fights every mission with random decks, each battle twice: at ten frames a second, and at about sixty. Both must be the same to the last
/// blow. Nothing may fail or be left in memory, and no battle may be endless or stand still for long.
/// </summary>
static class EndureFights
{
    const int Laps = 10;
    const int DeckSize = 6;

    /// <summary>Eggs, spheres and raised skeletons at once: more, and they multiply faster than anybody could clear them.</summary>
    const int BredAllowed = 40;

    /// <summary>What the runtime itself may still learn and keep after the first battles.</summary>
    const double MegabytesAllowed = 8;

    /// <param name="laps">through all missions</param>
    public static int Run(int laps = Laps)
    {
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        var missions = GameContent.Missions;
        int rounds = laps * missions.Count;
        (int Count, int Mission) crowd = default, bred = default;
        int different = 0, undecided = 0, dull = 0;
        double settled = 0;
        for (int round = 1; round <= rounds; round++)
        {
            var dice = new Dice(round);
            var mission = missions[round % missions.Count];
            var plan = MissionPlan.Of(mission).At(dice.Next(0, MissionPlan.LastLevel + 1)) with { Deck = AnyDeck(dice) };
            if (round % 2 == 0)
                plan = plan with { Powers = plan.Deck };
            var policy = dice.Any(CardPlayer.UsualPolicies);
            var even = Fight.Run(mission, plan, policy, round, static () => Clock.LongestFrame);
            var pace = new Random(round);
            var uneven = Fight.Run(mission, plan, policy, round, () => pace.NextDouble() / 30);
            if (even != uneven with { Hires = even.Hires })
            {
                different++;
                Console.WriteLine($"mission {mission.Id}, seed {round}, {policy}, {string.Join(' ', plan.Deck)}:\n  {even}\n  {uneven}");
            }
            // a strong bus holds for ever without its driver, and a player who does nothing may look at the empty road
            bool isUndecided = !even.IsDecided && !CanOnlyShootAtEggs(even);
            if (policy != CardPlayer.Policy.Idle && (even.IsDull || isUndecided))
            {
                if (even.IsDull)
                    dull++;
                if (isUndecided)
                    undecided++;
                Console.WriteLine(
                    $"mission {mission.Id}, seed {round}, {policy}, level {plan.Level}, {string.Join(' ', plan.Deck)}:\n  {even}");
            }
            if (policy != CardPlayer.Policy.Idle && even.MostOnRoad > crowd.Count)
                crowd = (even.MostOnRoad, mission.Id);
            if (even.MostBred > bred.Count)
                bred = (even.MostBred, mission.Id);
            if (round == rounds / 4)
                settled = Megabytes();
        }
        Console.WriteLine(
            $"missions {missions.Count}, most on the road {crowd.Count} in {crowd.Mission}, most bred {bred.Count} in {bred.Mission}");
        double grown = Megabytes() - settled;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"battles {rounds * 2}, errors {content.Errors}, differences {different}, undecided {undecided}, dull {dull}, memory {grown:+0.0;-0.0} MB"
            + $"  ({watch.Elapsed.TotalSeconds:0} s)"));
        return content.Errors == 0 && different + undecided + dull == 0 && bred.Count <= BredAllowed && grown < MegabytesAllowed ? 0 : 1;
    }

    /// <summary>
    /// Whether only shooters were hired against eggs. Shut eggs turn bullets, and hurt no unit, so such a battle may have no end.
    /// </summary>
    static bool CanOnlyShootAtEggs(Fight.Outcome end) =>
        end.MostBred > 0 && end.Hires.Keys.All(UnitsManager.IsShooter);

    static CreatureType[] AnyDeck(Dice dice)
    {
        var left = UnitsManager.Instance.HumanUnits.Select(static it => it.UnitId).ToList();
        var deck = new CreatureType[DeckSize];
        for (int i = 0; i < deck.Length; i++)
        {
            deck[i] = dice.Any(left);
            left.Remove(deck[i]);
        }
        return deck;
    }

    static double Megabytes() => GC.GetTotalMemory(forceFullCollection: true) / 1e6;
}
