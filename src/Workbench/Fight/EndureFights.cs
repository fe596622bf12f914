using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Fights anybody anywhere, each battle twice: at ten frames a second, and at an uneven sixty or so. Both must go the same way to the last
/// blow, nothing may fail, and nothing may be left in memory. Whoever plays sees an end, and no long rests before it.
/// </summary>
static class EndureFights
{
    const int Rounds = 1000;
    const int DeckSize = 6;

    /// <summary>What the runtime itself may still learn and keep after the first battles.</summary>
    const double MegabytesAllowed = 8;

    public static int Run()
    {
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        var missions = GameContent.Missions;
        int different = 0, undecided = 0, dull = 0;
        double settled = 0;
        for (int round = 1; round <= Rounds; round++)
        {
            var dice = new Dice(round);
            var mission = dice.Any(missions);
            var plan = MissionPlan.Of(mission).At(dice.Next(0, MissionPlan.LastLevel + 1)) with
            {
                Deck = AnyDeck(dice),
                HasPowers = round % 2 == 0,
            };
            var policy = dice.Any(Enum.GetValues<CardPlayer.Policy>());
            var even = Fight.Run(mission, plan, policy, round, static () => Clock.LongestFrame);
            var pace = new Random(round);
            var uneven = Fight.Run(mission, plan, policy, round, () => pace.NextDouble() / 30);
            if (even != uneven with { Hires = even.Hires })
            {
                different++;
                Console.WriteLine($"mission {mission.Id}, seed {round}, {policy}, {string.Join(' ', plan.Deck)}:\n  {even}\n  {uneven}");
            }
            // a strong bus holds for ever without its driver, and who does nothing may look at the empty road
            if (policy != CardPlayer.Policy.Idle && (even.IsDull || !even.IsDecided))
            {
                dull += even.IsDull ? 1 : 0;
                undecided += even.IsDecided ? 0 : 1;
                Console.WriteLine($"mission {mission.Id}, seed {round}, {policy}, level {plan.Level}, {string.Join(' ', plan.Deck)}:\n  {even}");
            }
            if (round == Rounds / 4)
                settled = Megabytes();
        }
        double grown = Megabytes() - settled;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"battles {Rounds * 2}, errors {content.Errors}, differences {different}, undecided {undecided}, dull {dull}, memory {grown:+0.0;-0.0} MB"
            + $"  ({watch.Elapsed.TotalSeconds:0} s)"));
        return content.Errors == 0 && different + undecided + dull == 0 && grown < MegabytesAllowed ? 0 : 1;
    }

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
