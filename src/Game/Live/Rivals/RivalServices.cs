using Skelmoor.Leaderboards;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Starts the services that make up other players, and tells them what the game's tables allow.</summary>
public static class RivalServices
{
    public static ArenaService Arena { get; } = new(static () =>
        new ArenaService.Rules(MakeRoster(), LeaderboardService.Instance.PlayerAlias, PVPRewards.Instance.GetSeasonLeaguesReset));

    public static EventsService WeeklyEvents { get; } =
        new(static () => new EventsService.Rules(MakeRoster(), ScoreForLootBox, !Game.IsProduction));

    public static void Init()
    {
        Arena.Serve();
        WeeklyEvents.Serve();
    }

    static int ScoreForLootBox(EventTypes type) => WeeklyEventManager.Instance.Config.GetScoreForSimpleLootBox(type) ?? 0;

    /// <summary>Lists the people and parts that invented players can have.</summary>
    public static Roster MakeRoster()
    {
        var people = UnitsManager.Instance.CollectableHumanPeople
            .Where(static it => it.AvailableInPVP).OrderBy(static it => it.PresentationOrderId);
        // The wheels come first, for without them it is no bus.
        var slots = CarPartPositionsStorage.Positions.Values.OrderBy(static it => it.Category != CarPartCategory.BusWheels);
        return new Roster(
            [.. people.Select(Describe)],
            WebConfigParams.Instance.PVPWaterAmount,
            BusManager.MaxLevel,
            [.. Enumerable.Range(0, PaintManager.TotalPaintsNumber)],
            [.. slots.Select(static it => new Roster.Slot(it.Id.Id, PartsOf(it.Category)))]);
    }

    static Roster.Person Describe(CreatureTemplate person) => new(
        (int)person.UnitId,
        person.UnitId.ToString(),
        person.Cost.Amount,
        person.IsMeleeUnit,
        SetWithSynergy(person.UnitId),
        SpecialPowerManager.Instance.IsSpecialPowerAvailable(person.UnitId),
        UnitSkinsManager.GetAvailableSkins(person.UnitId));

    static Roster.Synergy? SetWithSynergy(CreatureType person) =>
        SynergyManager.Instance.GetSynergiesInfo([new SkinnedCreature(person, UnitSkinsManager.DefaultSkinId)])
            .Where(static it => it.CurrentUnitCount > 0).Select(static it => new Roster.Synergy(it.ID, it.NeedUnitCount)).FirstOrDefault();

    static int[] PartsOf(CarPartCategory category) =>
    [
        .. CarPartsManager.Instance.AllPartInfos.Where(it => CarPartsManager.GetCategory(it.Id) == category)
            .Select(static it => (int)CarPartsPacker.PackCarPartIdToByte(it.Id)),
    ];
}
