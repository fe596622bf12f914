using System.Diagnostics;
using System.Globalization;
using static Skelmoor.Debugging.CardPlayer;

namespace Skelmoor.Workbench;

/// <summary>Says by how many points in a hundred the roof gun and each bought power help to win, and "off" where that isn't worth the price.</summary>
static class WeighPowers
{
    public const string Word = "powers";

    /// <summary>Below the least a power isn't worth its price, beyond the most no deck could do without it.</summary>
    const double LeastOfPower = 2, MostOfPower = 45;

    /// <summary>For a player who leaves his items on the rack, and for one who uses them, too.</summary>
    const double LeastOfGunAlone = 25, LeastOfGun = 4, MostOfGun = 15;

    const int FirstMission = 201, MissionsForPowers = 24, SeedsForPowers = 20, SeedsForGun = 10;

    /// <summary>With levels to spare a deck wins without a gun.</summary>
    const int LevelsShort = 2;

    /// <summary>People whose power only helps others, each with one of those.</summary>
    static readonly Dictionary<CreatureType, CreatureType> helped = new() { [CreatureType.h_soldierCap] = CreatureType.h_lightSoldier };

    /// <param name="words">whose powers; none for all of them and the gun</param>
    public static int? Run(string[] words)
    {
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        CreatureType[] people = [.. Weigh.Passengers.Select(static it => it.UnitId)
            .Where(it => SpecialPowerManager.Instance.IsSpecialPowerAvailable(it) && (words.Length == 0 || words.Contains($"{it}")))];
        if (people.Length < words.Length)
            return null;
        using var crew = new FightCrew();
        // the last boss asks for somebody of his own
        var missions = Campaign.InOrder(GameContent.Missions.Where(static it => it.Id >= FirstMission && !it.IsCephalopodaMission));
        int misses = words.Length == 0 ? WeighGun(crew, missions) : 0;
        Console.WriteLine($"{"won by few cards",-20} {"power",-24} without  with");
        foreach (var (who, without, with) in Task.WhenAll(people.Select(it => Measure(crew, it, missions[^MissionsForPowers..]))).Result)
        {
            var power = SpecialPowerManager.Instance.GetPowerData(who)!.PowerType;
            misses += Print($"{who,-20} {power,-24} {without,5:0} % {with,3:0} %", with - without, LeastOfPower, MostOfPower);
        }
        int errors = content.Errors + crew.Errors;
        Console.WriteLine($"{misses} off, {errors} errors ({crew.Fought} battles, {watch.Elapsed.TotalSeconds:0} s)");
        return misses + errors == 0 ? 0 : 1;
    }

    static int WeighGun(FightCrew crew, IReadOnlyList<MissionInfo> missions)
    {
        var (nothing, gun) = Compare(Policy.Calm, Policy.Gunner, LeastOfGunAlone, 100).Result;
        var (items, both) = Compare(Policy.Gunless, Policy.Plain, LeastOfGun, MostOfGun).Result;
        return Print($"roof gun alone       {nothing,4:0} % {gun,3:0} %", gun - nothing, LeastOfGunAlone, items - nothing)
            + Print($"roof gun and items   {items,4:0} % {both,3:0} %", both - items, LeastOfGun, MostOfGun);

        Task<(double Without, double With)> Compare(Policy without, Policy with, double least, double most) => Doubt.MeasureTwice(
            async times => (Without: await Fight(without, SeedsForGun * times), With: await Fight(with, SeedsForGun * times)),
            it => !IsOff(it.With - it.Without, least, most));

        async Task<double> Fight(Policy player, int seeds) => Percent(await Task.WhenAll(missions.Select(it =>
            Score.Measure(crew, it, MissionPlan.Of(it).ShortBy(LevelsShort), player, firstSeed: 1, seeds))));
    }

    /// <summary>With hardly any other card in the deck, so that the power decides.</summary>
    static async Task<(CreatureType Who, double Without, double With)> Measure(FightCrew crew, CreatureType who, IReadOnlyList<MissionInfo> missions)
    {
        var (without, with) = await Doubt.MeasureTwice(
            async times => (Without: await Fight([], times), With: await Fight([who], times)),
            static it => !IsOff(it.With - it.Without, LeastOfPower, MostOfPower));
        return (who, without, with);

        async Task<double> Fight(CreatureType[] powers, int times) => Percent(await Task.WhenAll(missions.Select(mission =>
        {
            var usual = MissionPlan.Of(mission);
            var other = usual.Deck.First(it => !UnitsManager.IsHumanItem(it) && UnitsManager.IsShooter(it) != UnitsManager.IsShooter(who));
            CreatureType[] deck = [who, other, CreatureType.item_barrel];
            if (helped.TryGetValue(who, out var friend))
                deck = [.. deck, friend];
            var plan = new MissionPlan(usual.Level, usual.BusLevel, deck) { Powers = powers };
            return Score.Measure(crew, mission, plan, Policy.Plain, firstSeed: 1, SeedsForPowers * times);
        })));
    }

    static bool IsOff(double gain, double least, double most) => gain < least || gain > most;

    static double Percent(IEnumerable<Score> scores) => 100 * Score.WinRate(scores);

    /// <returns>1 if the gain is off</returns>
    static int Print(FormattableString line, double gain, double least, double most)
    {
        bool isOff = IsOff(gain, least, most);
        Console.WriteLine(line.ToString(CultureInfo.InvariantCulture) + string.Create(CultureInfo.InvariantCulture, $" {gain,6:+0;-0;0}{(isOff ? " off" : "")}"));
        return isOff ? 1 : 0;
    }
}
