namespace Skelmoor.Workbench;

/// <summary>Hires units, levels them up, and puts the best ones into the deck.</summary>
sealed class Crew : Goal
{
    /// <summary>The most cards handled before the next fight.</summary>
    const int MaxCards = 8;

    int cardsLeft;

    static UnitsManager Units => UnitsManager.Instance;
    static IReadOnlyList<CreatureType> Deck => Units.UnitsSelectedForBattle;
    static IEnumerable<CreatureType> AllUnits => Units.HumanUnits.Select(it => it.UnitId);

    public override int Order => 30;

    /// <summary>The unit to hire now: the first choice for a slot of the deck, or any other once no card can level up.</summary>
    static CreatureType? UnitToHire
    {
        get
        {
            if (Find(DeckPreferences.FirstPeople, Units.CanBuyUnitForInGameCurrencyNow) is { } firstPerson)
                return firstPerson;
            if (UnitToLevelUp != null)
                return null;

            return Find(DeckPreferences.All.Concat(AllUnits), Units.CanBuyUnitForInGameCurrencyNow);
        }
    }

    static CreatureType? UnitToLevelUp
    {
        get
        {
            var units = AreFavouritesDone ? AllUnits : DeckPreferences.Favourites;
            return Find(units.OrderBy(UnitsManager.GetPersonOrItemLevel), Units.CanUpgradeHumanUnit);
        }
    }

    static bool AreFavouritesDone =>
        DeckPreferences.Favourites.All(it => UnitsManager.GetPersonOrItemLevel(it) >= MissionPlan.MaxLevel);

    /// <summary>The deck for the next mission, whose enemies the player has seen.</summary>
    CreatureType[] TargetDeck
    {
        get
        {
            CreatureType[] defaultDeck = [.. DeckPreferences.Deck];
            if (Player.Destination is not { } mission)
                return defaultDeck;

            return MissionDeck.Choose(mission, defaultDeck, [.. AllUnits.Where(Units.IsUnitOwned)], UnitsManager.GetPersonOrItemLevel);
        }
    }

    CreatureType? UnitToAdd => Find(TargetDeck, it => !Deck.Contains(it));

    CreatureType? NextUnit => UnitToHire ?? UnitToAdd ?? UnitToLevelUp;

    static CreatureType? Find(IEnumerable<CreatureType> units, Func<CreatureType, bool> isWanted) =>
        units.Where(isWanted).Cast<CreatureType?>().FirstOrDefault();

    public override bool Begin()
    {
        cardsLeft = MaxCards;
        return NextUnit != null && Player.Press(MapController.Instance.Buttons.TeamButton);
    }

    public override bool HandleScreen(CommonMenu screen) => screen switch
    {
        TeamMenu => HandleTeam(screen.Object),
        UnitMenu280 card => HandleCard(card),
        PutItemMenu => MenuManager.Instance.GetMenuBelow(screen) is UnitMenu280 && Player.Press(FindItem(screen)),
        _ => false,
    };

    bool HandleTeam(SceneObject team)
    {
        var tiles = team.GetInChildren<UnitButton>();
        bool waitsForSlot = team.GetInChildren<TeamMenuPanelUnitToUse>().Count > 0;
        if (waitsForSlot)
        {
            var targetDeck = TargetDeck;
            var tileToReplace = tiles.Find(it => Deck.Contains(it.UnitId) && !targetDeck.Contains(it.UnitId));
            return Player.Press(tileToReplace?.Button);
        }

        if (NextUnit is not { } unit || cardsLeft == 0)
            return false;
        if (tiles.Find(it => it.UnitId == unit) is not { } tile)
            return Player.ScrollDown(team.GetInChildren<ScrollRect>()[0]);

        cardsLeft--;
        return Player.Press(tile.Button);
    }

    /// <summary>Hires, uses or levels up the unit whose card is open.</summary>
    bool HandleCard(UnitMenu280 card)
    {
        var page = card.CurrentUnitUpgradeContent.Object;
        if (card.UnitId == UnitToHire)
            return Player.PressPrice(page);
        if (card.UnitId == UnitToAdd)
            return Player.PressText("gui.btn.use", page);
        if (card.UnitId != UnitToLevelUp)
            return false;

        // a level needs an item in each slot
        if (page.GetInChildren<CollectableItemSlot>().Find(it => it.Item == null) is { } emptySlot)
            return Player.Press(emptySlot.Object.GetInChildren<Button>().FirstOrDefault());

        return Player.PressPrice(page);
    }

    /// <summary>Finds the item with the highest bonus. All in the list fit.</summary>
    static Button? FindItem(CommonMenu list)
    {
        var best = list.Object.GetInChildren<PutItemPanel>().MaxBy(it => GetBonus(it.ItemObject.Item));
        return best?.Object.Get<Button>();

        static int GetBonus(CollectableItem? item) => item == null ? 0 : item.GetValue(item.GetPrimaryStat());
    }
}
