/*
 * Sets up the arena and the weekly events, whose simulated players draw on a roster of people,
 * paints and bus parts read from the game's managers. Each service receives a delegate that builds
 * its rules, and every run of it calls CreateRoster for a fresh roster. Init starts both services;
 * the managers must be ready by the time a delegate runs.
 */
using Skelmoor.Leaderboards;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Starts the services that simulate other players, and passes them what the game's configuration allows.</summary>
public static class RivalServices
{
    public static ArenaService Arena { get; } = new(() =>
        new ArenaService.Rules(CreateRoster(), LeaderboardService.Instance.PlayerAlias, PVPRewards.Instance.GetSeasonLeaguesReset));

    public static EventsService WeeklyEvents { get; } =
        new(() => new EventsService.Rules(CreateRoster(), GetLootBoxScore, IsForDevelopers: !Game.IsProduction));

    public static void Init()
    {
        Arena.Start();
        WeeklyEvents.Start();
    }

    /// <summary>
    /// An event type without a configured loot box score counts as 0.
    /// </summary>
    static int GetLootBoxScore(EventTypes type) => WeeklyEventManager.Instance.Config.GetScoreForSimpleLootBox(type) ?? 0;

    /// <summary>Lists the people and parts that simulated players can have.</summary>
    public static Roster CreateRoster()
    {
        var people = UnitsManager.Instance.CollectableHumanPeople
            .Where(it => it.AvailableInPVP).OrderBy(it => it.PresentationOrderId);

        // Wheels first, because every bus needs them.
        var slots = CarPartPositionsStorage.Positions.Values.OrderBy(it => it.Category != CarPartCategory.BusWheels);
        // Paint numbers start at 0, so 3 paints give 0, 1 and 2. Slots keep the sorted order,
        // wheels first.
        return new Roster(
            [.. people.Select(CreatePerson)],
            WebConfigParams.Instance.PVPWaterAmount,
            BusManager.MaxLevel,
            [.. Enumerable.Range(0, PaintManager.TotalPaintsNumber)],
            [.. slots.Select(it => new Roster.Slot(it.Id.Id, GetParts(it.Category)))]);
    }

    static Roster.Person CreatePerson(CreatureTemplate person) => new(
        (int)person.UnitId,
        person.UnitId.ToString(),
        person.Cost.Amount,
        person.IsMeleeUnit,
        GetSynergy(person.UnitId),
        SpecialPowerManager.Instance.IsSpecialPowerAvailable(person.UnitId),
        UnitSkinsManager.GetAvailableSkins(person.UnitId));

    /// <summary>
    /// Evaluates a team of just this person, so a synergy with a count above 0 is one the person
    /// contributes to. Only the first match is kept; null means there is none.
    /// </summary>
    static Roster.Synergy? GetSynergy(CreatureType person)
    {
        var unit = new SkinnedCreature(person, UnitSkinsManager.DefaultSkinId);
        var synergies = SynergyManager.Instance.GetSynergiesInfo([unit]);
        var own = synergies.Find(it => it.CurrentUnitCount > 0);
        return own == null ? null : new Roster.Synergy(own.ID, own.NeedUnitCount);
    }

    /// <summary>
    /// Parts are matched by category, so slots of the same category get equal lists. The ids are in
    /// packed form, not the raw part ids.
    /// </summary>
    static int[] GetParts(CarPartCategory category) =>
    [
        .. CarPartsManager.Instance.AllPartInfos.Where(it => CarPartsManager.GetCategory(it.Id) == category)
            .Select(it => (int)CarPartsPacker.PackCarPartIdToByte(it.Id)),
    ];
}
