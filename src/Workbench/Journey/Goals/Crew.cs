namespace Skelmoor.Workbench;

/// <summary>Hires units, levels them up, and puts the best ones into the deck.</summary>
sealed class Crew : Goal
{
    /// <summary>The most cards handled before the next fight.</summary>
    const int MostCards = 8;

    int cardsLeft;

    static UnitsManager Units => UnitsManager.Instance;
    static IReadOnlyList<CreatureType> Deck => Units.UnitsSelectedForBattle;
    static IEnumerable<CreatureType> AllUnits => Units.HumanUnits.Select(static it => it.UnitId);

    public override int Order => 30;

    /// <summary>The unit to hire now: one for an empty slot, or any other once no card can level up.</summary>
    static CreatureType? ToHire
    {
        get
        {
            var forEmptySeat = Find(DeckWishes.FirstForEachSeat, Units.CanBuyUnitForInGameCurrencyNow);
            if (forEmptySeat != null || ToRaise != null)
                return forEmptySeat;
            return Find(DeckWishes.All.Concat(AllUnits), Units.CanBuyUnitForInGameCurrencyNow);
        }
    }

    static CreatureType? ToRaise
    {
        get
        {
            var units = AreFavouritesDone ? AllUnits : DeckWishes.Favourites;
            return Find(units.OrderBy(UnitsManager.GetPersonOrItemLevel), Units.CanUpgradeHumanUnit);
        }
    }

    static bool AreFavouritesDone => DeckWishes.Favourites.All(static it => UnitsManager.GetPersonOrItemLevel(it) >= MissionPlan.LastLevel);

    /// <summary>The deck for the next mission, whose enemies the player has seen.</summary>
    CreatureType[] Wanted
    {
        get
        {
            CreatureType[] usual = [.. DeckWishes.Deck];
            if (Player.Destination is not { } mission)
                return usual;
            return RoadDeck.Choose(mission, usual, AllUnits.Where(Units.IsUnitOwned), UnitsManager.GetPersonOrItemLevel);
        }
    }

    CreatureType? ToSeat => Find(Wanted, static it => !Deck.Contains(it));

    CreatureType? Next => ToHire ?? ToSeat ?? ToRaise;

    static CreatureType? Find(IEnumerable<CreatureType> units, Func<CreatureType, bool> isWanted) =>
        units.Where(isWanted).Cast<CreatureType?>().FirstOrDefault();

    public override bool Begin()
    {
        cardsLeft = MostCards;
        return Next != null && Player.Press(MapController.Instance.Buttons.TeamButton);
    }

    public override bool GoOn(CommonMenu screen) => screen switch
    {
        TeamMenu => GoOnWithTeam(screen.Object),
        UnitMenu280 card => GoOnWithCard(card),
        PutItemMenu => MenuManager.Instance.GetMenuBelow(screen) is UnitMenu280 && Player.Press(FindItem(screen)),
        _ => false,
    };

    bool GoOnWithTeam(SceneObject team)
    {
        var tiles = team.GetInChildren<UnitButton>();
        bool waitsForSeat = team.GetInChildren<TeamMenuPanelUnitToUse>().Count > 0;
        if (waitsForSeat)
        {
            var wanted = Wanted;
            var leaver = tiles.Find(it => Deck.Contains(it.UnitId) && !wanted.Contains(it.UnitId));
            return Player.Press(leaver?.Button);
        }
        if (Next is not { } unit || cardsLeft == 0)
            return false;
        if (tiles.Find(it => it.UnitId == unit) is not { } tile)
            return Player.ScrollOn(team.GetInChildren<ScrollRect>()[0]);
        cardsLeft--;
        return Player.Press(tile.Button);
    }

    bool GoOnWithCard(UnitMenu280 card)
    {
        var page = card.CurrentUnitUpgradeContent.Object;
        if (card.UnitId == ToHire)
            return Player.PressPrice(page);
        if (card.UnitId == ToSeat)
            return Player.PressWords("gui.btn.use", page);
        if (card.UnitId != ToRaise)
            return false;
        // a level needs an item in each slot
        if (page.GetInChildren<CollectableItemSlot>().Find(static it => it.Item == null) is { } emptySlot)
            return Player.Press(emptySlot.Object.GetInChildren<Button>().FirstOrDefault());
        return Player.PressPrice(page);
    }

    /// <summary>Finds the item with the highest bonus. All in the list fit.</summary>
    static Button? FindItem(CommonMenu list) => list.Object.GetInChildren<PutItemPanel>()
        .MaxBy(static it => it.ItemObject.Item is { } item ? item.GetValue(item.GetPrimaryStat()) : 0)?.Object.Get<Button>();
}
