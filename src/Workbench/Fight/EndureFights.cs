using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Fights every mission with random decks, each battle twice: at the program's start with a constant frame rate, and later with a varying
/// one. Both must have the same outcome. Nothing may fail or leak memory, and no battle may be endless or stall.
/// </summary>
sealed class EndureFights
{
    const int Laps = 10;
    const int DeckSize = 6;

    /// <summary>Eggs, spheres and raised skeletons at once. More would multiply too fast to be cleared.</summary>
    const int MaxSummons = 40;

    /// <summary>By how much the memory may grow. The runtime still allocates some of it after the first battles.</summary>
    const double MaxMegabytes = 8;

    (int Count, int Mission) peakUnits, peakSummons;
    int differences, undecidedCount, stalledCount;

    /// <param name="laps">through all missions</param>
    public static int Run(int laps = Laps) => new EndureFights().FightAll(laps) ? 0 : 1;

    bool FightAll(int laps)
    {
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        var missions = GameContent.Missions;
        int rounds = laps * missions.Count;
        double megabytesBefore = 0;
        for (int round = 1; round <= rounds; round++)
        {
            FightTwice(missions[round % missions.Count], round);
            // by then, nearly all memory that is allocated once has been
            if (round == rounds / 4)
                megabytesBefore = MeasureMegabytes();
        }

        Console.WriteLine($"missions {missions.Count}, most units on the road {peakUnits.Count} in mission {peakUnits.Mission}"
            + $", most of them created by others {peakSummons.Count} in mission {peakSummons.Mission}");

        double grownMegabytes = MeasureMegabytes() - megabytesBefore;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"battles {rounds * 2}, errors {content.ErrorCount}, differences {differences}, undecided {undecidedCount}"
            + $", stalled {stalledCount}, memory {grownMegabytes:+0.0;-0.0} MB  ({watch.Elapsed.TotalSeconds:0} s)"));

        int faults = content.ErrorCount + differences + undecidedCount + stalledCount;
        return faults == 0 && peakSummons.Count <= MaxSummons && grownMegabytes < MaxMegabytes;
    }

    void FightTwice(MissionInfo mission, int seed)
    {
        var dice = new Dice(seed);
        int level = dice.Next(0, MissionPlan.MaxLevel + 1);
        var plan = MissionPlan.ForMission(mission).WithLevel(level) with { Deck = GetRandomDeck(dice) };
        if (seed % 2 == 0)
            plan = plan with { Powers = plan.Deck };

        var policy = dice.Pick(CardPlayer.DefaultPolicies);
        string cards = string.Join(' ', plan.Deck);

        var outcome = Fight.Run(mission, plan, policy, seed, () => Clock.MaxFrameSeconds);

        // Up to two fixed steps per frame, instead of always three. The outcome mustn't depend on that, nor on how times are rounded later.
        const double maxFrameSeconds = 1 / 30d;
        const int maxIdleFrames = 2000;
        var pace = new Random(seed);
        var laterOutcome = Fight.Run(
            mission, plan, policy, seed, () => maxFrameSeconds * pace.NextDouble(), idleFrames: pace.Next(maxIdleFrames));

        // both are only equal if the whole fights were
        if (outcome.NextRoll != laterOutcome.NextRoll || outcome.Ticks != laterOutcome.Ticks)
        {
            differences++;
            Console.WriteLine($"mission {mission.Id}, seed {seed}, {policy}, {cards}:\n  {outcome}\n  {laterOutcome}");
        }

        if (outcome.PeakSummons > peakSummons.Count)
            peakSummons = (outcome.PeakSummons, mission.Id);

        if (outcome.PeakUnits > peakUnits.Count)
            peakUnits = (outcome.PeakUnits, mission.Id);

        // In the first mission, the driver can defend a strong bus forever. A player who replays it and hires nobody has to leave.
        bool canBeEndless = policy == CardPlayer.Policy.Idle && mission.Id == MissionsStorage.FirstMissionId;
        bool isUndecided = !outcome.IsDecided && !canBeEndless;
        if (isUndecided)
            undecidedCount++;
        if (outcome.IsStalled)
            stalledCount++;
        if (isUndecided || outcome.IsStalled)
            Console.WriteLine($"mission {mission.Id}, seed {seed}, {policy}, level {plan.Level}, {cards}:\n  {outcome}");
    }

    /// <summary>Picks random people. Half of the decks have only shooters or none, because an enemy may be immune to one of them.</summary>
    static CreatureType[] GetRandomDeck(Dice dice)
    {
        var people = UnitsManager.Instance.HumanUnits.Select(it => it.UnitId);
        if (dice.Chance(0.5f))
        {
            bool shoot = dice.Chance(0.5f);
            people = people.Where(it => UnitsManager.IsShooter(it) == shoot);
        }

        var remaining = people.ToList();
        var deck = new CreatureType[DeckSize];
        for (int i = 0; i < deck.Length; i++)
        {
            deck[i] = dice.Pick(remaining);
            remaining.Remove(deck[i]);
        }

        return deck;
    }

    static double MeasureMegabytes() => GC.GetTotalMemory(forceFullCollection: true) / 1e6;
}
