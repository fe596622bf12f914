using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class UnitsManager : IPlayerProgress
{
    const string DeckKey = "UnitsManager.UnitsSelectedForBattle";
    const string RageableKey = "UnitsManager.WasAnyBattleUnitRageable";
    const string OwnedKey = "UnitsManager.OwnedUnits";
    const string ShowedKey = "UnitsManager.showedNotClaimedUnits";

    /// <summary>Older versions saved people by how they had been paid for.</summary>
    const int FirstVersionWithOwnedUnits = 27000;

    static readonly string[] oldOwnedKeys =
        ["UnitManager.boughtForCoinsUnits", "UnitManager.boughtForHeadsUnits", "UnitManager.boughtForQuestRewardUnits"];

    public IEnumerable<string> IgnoredKeys => [ShowedKey];

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(DeckKey, string.Join(' ', unitsSelectedForBattle));
        saverServer.SaveItem(RageableKey, wasAnyBattleUnitRageable);
        saverServer.SaveItem(OwnedKey, string.Join(' ', ownedUnits));
        saverServer.SaveItem(ShowedKey, string.Join(' ', seenUnits.Except(ownedUnits)));
    }

    public void CleanupBeforeOnLoad()
    {
        ownedUnits.Clear();
        seenUnits.Clear();
        unitsSelectedForBattle = [];
        wasAnyBattleUnitRageable = false;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        ownedUnits.Add(StarterUnit);

        if (loaderServer.LoadedVersion < FirstVersionWithOwnedUnits)
            LoadOldOwnedUnits(loaderServer);
        else
            ownedUnits.UnionWith(LoadUnits(loaderServer, OwnedKey));

        seenUnits.UnionWith(ownedUnits.Concat(LoadUnits(loaderServer, ShowedKey)));

        var deck = LoadWords(loaderServer, DeckKey).Select(name => CreatureTemplate.ParseUnit(name));
        SelectForBattle(deck.Where(IsKnownUnit).Take(MaxUnitsForBattle));
        wasAnyBattleUnitRageable = loaderServer.LoadItem(RageableKey, false);
    }

    void LoadOldOwnedUnits(ILoader loader)
    {
        foreach (string item in oldOwnedKeys)
            ownedUnits.UnionWith(LoadUnits(loader, item));

        const string oldBarrelId = "101";
        if (LoadWords(loader, "UnitsManager.ClaimedUnits").Contains(oldBarrelId))
            ownedUnits.Add(CreatureType.item_barrel);
    }

    /// <summary>Reads units from the save, and skips those that no longer exist.</summary>
    IEnumerable<CreatureType> LoadUnits(ILoader loader, string itemName)
    {
        foreach (string name in LoadWords(loader, itemName))
        {
            if (CreatureTemplate.TryParseUnit(name, out var unit, warnIfFailed: true) && IsKnownUnit(unit))
                yield return unit;
        }
    }

    /// <summary>Whether this is a person or battle item that this game has. Other versions and services may send more.</summary>
    public bool IsKnownUnit(CreatureType unit) => IsHumanPersonOrItem(unit) && GetCreature(unit) != null;

    static string[] LoadWords(ILoader loader, string itemName) => SavedLists.ParseStrings(loader.LoadItem(itemName, ""), ' ');
}
