using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class UnitsManager : IHoldings
{
    const string DeckItem = "UnitsManager.UnitsSelectedForBattle";
    const string RageableItem = "UnitsManager.WasAnyBattleUnitRageable";
    const string OwnedItem = "UnitsManager.OwnedUnits";
    const string ShowedItem = "UnitsManager.showedNotClaimedUnits";

    /// <summary>Older versions saved people by how they had been paid for.</summary>
    const int FirstVersionWithOwnedUnits = 27000;

    static readonly string[] oldOwnedItems =
        ["UnitManager.boughtForCoinsUnits", "UnitManager.boughtForHeadsUnits", "UnitManager.boughtForQuestRewardUnits"];

    public IEnumerable<string> SeenItems => [ShowedItem];

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(DeckItem, string.Join(' ', unitsSelectedForBattle));
        saverServer.SaveItem(RageableItem, wasAnyBattleUnitRageable);
        saverServer.SaveItem(OwnedItem, string.Join(' ', owned));
        saverServer.SaveItem(ShowedItem, string.Join(' ', showed.Except(owned)));
    }

    public void CleanupBeforeOnLoad()
    {
        owned.Clear();
        showed.Clear();
        unitsSelectedForBattle.Clear();
        wasAnyBattleUnitRageable = false;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        owned.Add(FirstPassenger);
        if (loaderServer.LoadedVersion < FirstVersionWithOwnedUnits)
            LoadOldOwned(loaderServer);
        else
            owned.UnionWith(LoadUnits(loaderServer, OwnedItem));
        showed.UnionWith(owned.Concat(LoadUnits(loaderServer, ShowedItem)));
        SelectForBattle(Words(loaderServer, DeckItem).Select(static name => CreatureTemplate.ParseUnit(name))
            .Where(IsKnownUnit).Take(MaxUnitsForBattle));
        wasAnyBattleUnitRageable = loaderServer.LoadItem(RageableItem, false);
    }

    void LoadOldOwned(ILoader loader)
    {
        foreach (string item in oldOwnedItems)
            owned.UnionWith(LoadUnits(loader, item));
        if (Words(loader, "UnitsManager.ClaimedUnits").Contains("101"))
            owned.Add(CreatureType.item_barrel);
    }

    /// <summary>Reads units from the save, and skips those that no longer exist.</summary>
    IEnumerable<CreatureType> LoadUnits(ILoader loader, string itemName)
    {
        foreach (string name in Words(loader, itemName))
        {
            if (CreatureTemplate.TryParseUnit(name, out var unit, warnIfFailed: true) && IsKnownUnit(unit))
                yield return unit;
        }
    }

    bool IsKnownUnit(CreatureType unit) => IsHumanPersonOrItem(unit) && GetCreature(unit) != null;

    static string[] Words(ILoader loader, string itemName) => SavedLists.Words(loader.LoadItem(itemName, ""), ' ');
}
