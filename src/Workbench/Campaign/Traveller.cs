/*
 * Plays the campaign against the game's own singletons, so the state lives in their stores and
 * only the counters, the random choice and the Shopper belong to the object. The constructor
 * starts a fresh save, Enter picks the set, and then Visit or Win plays missions in it. Visit
 * opens tiles until the mission can be clicked, lets the shopper prepare and ends in Win. Win pays
 * fuel, records the stars, collects the rewards and, through TakeGifts, all that they unlock.
 */
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// A new player who wins every fight, with three stars and two in turn. Everything else happens to him by the game's own rules: fuel, fog,
/// finds, miles, ranks and the stars road.
/// </summary>
sealed class Traveller
{
    /// <summary>
    /// The shopper's day ends after battles 10, 20, 30 and so on, repeated wins included.
    /// </summary>
    const int BattlesADay = 10;

    /// <summary>
    /// A fixed seed, so that the same lists of tiles lead to the same choices in each run.
    /// </summary>
    readonly Random random = new(14);
    readonly Shopper shopper = new();

    public int Battles { get; private set; }
    public int FuelUsed { get; private set; }
    public double DeckLevel => shopper.DeckLevel;

    static CellCollection Grid => TilesStorage.Instance.CellCollection;

    /// <param name="folder">empty; takes his saves</param>
    public Traveller(string folder)
    {
        // The folder is set first, so that starting anew and loading already work with it.
        DataFolder.Path = folder;
        Saveables.StartAnew();
        SaveGameService.Instance.LoadInitialUserData();
    }

    /// <summary>
    /// Call this before Visit or Win, which read the active set and its grid.
    /// </summary>
    public void Enter(int set)
    {
        SetManager.Instance.ActiveSet = set;
        SetManager.Instance.MarkSetAsShowed(set);
        Grid.ReplayTappedTiles();
    }

    /// <summary>Drives there for the first time, through the fog if need be.</summary>
    public void Visit(MissionInfo mission)
    {
        // Each pass pays for one random tile, which need not lie towards the mission, so the fuel
        // used varies with the route.
        while (!Grid.GetCellByMission(mission.Id)!.IsClickableMission)
            OpenTile();
        shopper.Prepare(mission);
        Win(mission);
    }

    void OpenTile()
    {
        // At least one tile must be open to fuel here, since indexing an empty list throws.
        var found = Grid.MainTiles.Where(static cell => cell.CanBeOpenedForFuel).ToList();
        Refuel(WebConfigParams.Instance.StaminaSpendTile);
        TileOpening.TryOpenForFuel(found[random.Next(found.Count)]);
        var opening = TileOpening.OfLastTile();
        opening.GiveExp();
        ShowLastTile(opening);
    }

    /// <summary>
    /// Runs after a tile opened by fuel and after a first win. Completing the tile comes before the
    /// search for finds, because only those on green cells are given.
    /// </summary>
    void ShowLastTile(TileOpening opening)
    {
        RankStorage.Instance.AddXPFromStash(opening.Exp);
        Grid.MakeCellCompleted(Grid.RawTappedTiles[^1]);
        foreach (var find in TilesStorage.Instance.GetRewardsForSet(SetManager.Instance.ActiveSet))
        {
            if (Grid.GetCell(find.Coord)!.CellColor != Cell.Color.Green || Grid.IsRewardCollected(find.Coord))
                continue;
            // Marked before it is given, so that the next call skips it.
            Grid.AddCollectedRewardTileCoord(find.Coord);
            Give(QuestReward.Parse(find.UnparsedQuestReward));
        }
    }

    /// <summary>Wins there, once more or for the first time, and takes all that this brings.</summary>
    public void Win(MissionInfo mission)
    {
        Refuel(mission.FuelPrice);
        MissionsStorage.TryPayFuel(mission);
        var missions = MissionsStorage.Instance;
        missions.ItemIndicesToGiveAfterMission = [.. missions.CalcActualMissionReward(mission.Id).Indices];
        // Asked before AddMissionWin, which would make each win look like a repeat.
        bool isFirstWin = !missions.IsMissionCompleted(mission.Id);
        // With Battles at 0 a first win earns 3 stars, at 1 it earns 2. Repeats count towards this
        // alternation but earn the maximum themselves.
        missions.AddMissionWin(mission.Id, isFirstWin ? 3 - Battles % 2 : MissionsStorage.MaxStars);
        var opening = isFirstWin ? TileOpening.OfLastTile() : null;
        int miles = missions.GiveReward(missions.TakeMissionToReward()!).XP;
        RankStorage.Instance.AddXPFromStash(miles);
        if (opening != null)
            ShowLastTile(opening);
        Battles++;
        TakeGifts();
        if (Battles % BattlesADay == 0)
            shopper.EndDay();
    }

    static void TakeGifts()
    {
        var road = StarsManager.Instance;
        while (road.NextToClaim(road.Stars!.Value) is { } element)
            road.ClaimProgress(element.ConfigIndex, animate: false);
        while (RankStorage.Instance.NeedTakeReward)
        {
            // The reward is read before TakeReward moves on; the loop covers several ranks gained
            // at once.
            Give(RankStorage.Instance.Reward);
            RankStorage.Instance.TakeReward();
        }
        int set = SetManager.Instance.ActiveSet;
        if (SetManager.Instance.IsHaveRewardForClaimNow(set))
        {
            SetManager.Instance.ClaimReward(set);
            Give(SetManager.Instance.ExtractReward(set));
        }
        // Comes last, so that boxes among the gifts above are opened too.
        OpenBoxes();
    }

    static void OpenBoxes()
    {
        for (var box = Shop.Box.Shop_Box1; box < Shop.Box.Count; box++)
        {
            while (Shop.Instance.GetUnopenedAssistantPacksCount(box) > 0)
            {
                // The count drops before the contents are given, and the loop asks again, so a box
                // of the same kind found inside is opened as well.
                Shop.Instance.AddUnopenedPack(box, -1);
                Shop.Instance.GenerateRewards(box).ForEach(Give);
            }
        }
    }

    static void Give(QuestReward reward) => reward.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);

    /// <summary>Comes back later if the tank is too low.</summary>
    void Refuel(int price)
    {
        if (StaminaManager.Instance.Stamina < price)
            StaminaManager.Instance.Add(StaminaManager.MaxStamina);
        // Counts the price paid, not the amount refilled.
        FuelUsed += price;
    }
}
