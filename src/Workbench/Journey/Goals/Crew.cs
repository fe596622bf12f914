namespace Skelmoor.Workbench;

/// <summary>Hires units, gives them levels, and seats the best of them. Their cards lead to all that.</summary>
sealed class Crew : Goal
{
    /// <summary>The most cards that are seen to in one go, before the next fight.</summary>
    const int MostCards = 8;

    int cardsLeft;

    static UnitsManager Units => UnitsManager.Instance;
    static IReadOnlyList<CreatureType> Deck => Units.UnitsSelectedForBattle;

    public override int Order => 30;

    /// <summary>
    /// The unit to hire now: one for an empty seat, or, once no card can get a level, a better one for a seat or any other.
    /// </summary>
    static CreatureType? ToHire
    {
        get
        {
            var forEmptySeat = Find(DeckWishes.FirstForEachSeat, Units.CanBuyUnitForInGameCurrencyNow);
            if (forEmptySeat != null || ToRaise != null)
                return forEmptySeat;
            return Find(DeckWishes.All.Concat(Units.HumanUnits.Select(static it => it.UnitId)), Units.CanBuyUnitForInGameCurrencyNow);
        }
    }

    static CreatureType? ToRaise => Find(
        (AreFavouritesDone ? Units.HumanUnits.Select(static it => it.UnitId) : DeckWishes.Favourites)
            .OrderBy(UnitsManager.GetPersonOrItemLevel),
        Units.CanUpgradeHumanUnit);

    static bool AreFavouritesDone => DeckWishes.Favourites.All(static it => UnitsManager.GetPersonOrItemLevel(it) >= MissionPlan.LastLevel);

    /// <summary>The deck for the next mission, whose enemies the player has seen.</summary>
    CreatureType[] Wanted
    {
        get
        {
            CreatureType[] usual = [.. DeckWishes.Deck];
            var owned = Units.HumanUnits.Select(static it => it.UnitId).Where(Units.IsUnitOwned);
            return Player.Destination is { } mission ? RoadDeck.Choose(mission, usual, owned, UnitsManager.GetPersonOrItemLevel) : usual;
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
        // a unit waits for a seat
        if (team.GetInChildren<TeamMenuPanelUnitToUse>().Count > 0)
        {
            var wanted = Wanted;
            return Player.Press(tiles.Find(it => Deck.Contains(it.UnitId) && !wanted.Contains(it.UnitId))?.Button);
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
        var slots = page.GetInChildren<CollectableItemSlot>();
        return slots.Find(static it => it.Item == null) is { } empty
            ? Player.Press(empty.Object.GetInChildren<Button>().FirstOrDefault())
            : Player.PressPrice(page);
    }

    /// <summary>Finds the item that adds most; all in the list fit.</summary>
    static Button? FindItem(CommonMenu list) => list.Object.GetInChildren<PutItemPanel>()
        .MaxBy(static it => it.ItemObject.Item is { } item ? item.GetValue(item.GetPrimaryStat()) : 0)?.Object.Get<Button>();
}
