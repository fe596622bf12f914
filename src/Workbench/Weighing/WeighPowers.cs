using System.Diagnostics;
using System.Globalization;
using static Skelmoor.Debugging.CardPlayer;

namespace Skelmoor.Workbench;

/// <summary>
/// Prints by how many percentage points the roof gun and each bought power help to win, with "off" after values that miss their target.
/// </summary>
static class WeighPowers
{
    public const string Command = "powers";

    /// <summary>Percentage points that a power should add. With less it isn't worth its price, with more all decks would need it.</summary>
    static readonly Band powerGainTarget = new(2, 45);

    /// <summary>What the gun should add to a deck with items.</summary>
    static readonly Band gunGainTarget = new(4, 15);

    /// <summary>The least that the gun alone should add, relative to what items alone add.</summary>
    const double MinGunShare = 0.5;

    const int FirstMission = 201, MissionsForPowers = 24, SeedsForPowers = 20, SeedsForGun = 10;

    /// <summary>With normal levels a deck wins without a gun.</summary>
    const int LevelReduction = 2;

    /// <summary>People whose power only helps others, each with somebody who benefits.</summary>
    static readonly Dictionary<CreatureType, CreatureType> beneficiaries = new()
    {
        [CreatureType.h_soldierCap] = CreatureType.h_lightSoldier,
    };

    /// <param name="args">the people whose powers are measured; empty for all people and the gun</param>
    public static int? Run(string[] args)
    {
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        var withPower = Weigh.AvailablePeople.Select(it => it.UnitId).Where(SpecialPowerManager.Instance.IsSpecialPowerAvailable);
        CreatureType[] people = [.. withPower.Where(it => args.Length == 0 || args.Contains($"{it}"))];
        if (people.Length < args.Length)
            throw new ToolException($"Not all of these are people with a special power: {string.Join(' ', args)}");

        using var pool = new FightPool();

        // the last boss calls for fireproof people
        var missions = Campaign.SortMissions(GameContent.Missions.Where(it => it.Id >= FirstMission && !it.IsCephalopodaMission));
        int misses = args.Length == 0 ? WeighGun(pool, missions) : 0;
        Console.WriteLine($"{"wins of a small deck",-20} {"power",-24} without  with");

        var lastMissions = missions[^MissionsForPowers..];
        foreach (var (unit, without, with) in Task.WhenAll(people.Select(it => Measure(pool, it, lastMissions))).Result)
        {
            var power = SpecialPowerManager.Instance.GetPowerData(unit)!.PowerType;
            misses += PrintAndCountMiss(
                $"{unit,-20} {power,-24} {without.Percent,5:0} % {with.Percent,3:0} %", with.GetLead(without, powerGainTarget));
        }

        int errors = content.ErrorCount + pool.ErrorCount;
        Console.WriteLine($"{misses} off, {errors} errors ({pool.BattleCount} battles, {watch.Elapsed.TotalSeconds:0} s)");
        return misses + errors == 0 ? 0 : 1;
    }

    /// <summary>Returns how many values are off.</summary>
    static int WeighGun(FightPool pool, IReadOnlyList<MissionInfo> missions)
    {
        // Gunless players use only items, gunners only the gun, rageless ones neither, and quick ones both
        var (items, both) = Compare(Policy.Gunless, Policy.Quick, gunGainTarget).Result;
        double winsWithNothing = Fight(Policy.Rageless, SeedsForGun).Result.Percent;
        double itemGain = items.Percent - winsWithNothing;
        var gunAloneGainTarget = new Band(MinGunShare * itemGain, itemGain);
        var (nothing, gun) = Compare(Policy.Rageless, Policy.Gunner, gunAloneGainTarget).Result;
        FormattableString gunRow = $"roof gun alone       {nothing.Percent,4:0} % {gun.Percent,3:0} %";
        return PrintAndCountMiss(gunRow, gun.GetLead(nothing, gunAloneGainTarget))
            + PrintAndCountMiss($"roof gun and items   {items.Percent,4:0} % {both.Percent,3:0} %", both.GetLead(items, gunGainTarget));

        Task<(WinShare Without, WinShare With)> Compare(Policy without, Policy with, Band target)
        {
            return MarginOfError.MeasureWithRetry(FightBoth, it => it.With.GetLead(it.Without, target).IsMet);

            async Task<(WinShare Without, WinShare With)> FightBoth(int factor) =>
                (await Fight(without, SeedsForGun * factor), await Fight(with, SeedsForGun * factor));
        }

        async Task<WinShare> Fight(Policy player, int seedCount)
        {
            var scores = missions.Select(it =>
                Score.Measure(pool, it, MissionPlan.ForMission(it).Weaken(LevelReduction), player, firstSeed: 1, seedCount));
            return WinShare.From(await Task.WhenAll(scores));
        }
    }

    /// <summary>Measures how often a small deck wins without and with a unit's special power.</summary>
    static async Task<(CreatureType Unit, WinShare Without, WinShare With)> Measure(
        FightPool pool, CreatureType unit, IReadOnlyList<MissionInfo> missions)
    {
        var (without, with) = await MarginOfError.MeasureWithRetry(
            async factor => (Without: await Fight([], factor), With: await Fight([unit], factor)),
            it => it.With.GetLead(it.Without, powerGainTarget).IsMet);
        return (unit, without, with);

        async Task<WinShare> Fight(CreatureType[] powers, int factor)
        {
            var scores = missions.Select(mission =>
            {
                var defaultPlan = MissionPlan.ForMission(mission);
                var deck = CreateSmallDeck(unit, defaultPlan.Deck);
                var plan = new MissionPlan(defaultPlan.Level, defaultPlan.BusLevel, deck) { Powers = powers };
                return Score.Measure(pool, mission, plan, Policy.Quick, firstSeed: 1, SeedsForPowers * factor);
            });
            return WinShare.From(await Task.WhenAll(scores));
        }
    }

    /// <summary>Returns a small deck: this person, a barrel, and a shooter or a fighter, whichever the person isn't.</summary>
    static CreatureType[] CreateSmallDeck(CreatureType unit, IReadOnlyList<CreatureType> defaultDeck)
    {
        var people = defaultDeck.Where(it => !UnitsManager.IsHumanItem(it));
        var other = people.First(it => UnitsManager.IsShooter(it) != UnitsManager.IsShooter(unit));
        CreatureType[] deck = [unit, other, CreatureType.item_barrel];
        return beneficiaries.TryGetValue(unit, out var beneficiary) ? [.. deck, beneficiary] : deck;
    }

    /// <returns>1 if the gain is off, otherwise 0</returns>
    static int PrintAndCountMiss(FormattableString line, Metric gain)
    {
        Console.WriteLine(line.ToString(CultureInfo.InvariantCulture) + gain.Format("+0;-0;0", 7).TrimEnd());
        return gain.IsMissed ? 1 : 0;
    }
}
