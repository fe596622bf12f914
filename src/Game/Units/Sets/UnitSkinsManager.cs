using System.Globalization;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The skins that the player has, and the current skin of each unit. Skin 0 is always available.</summary>
public sealed class UnitSkinsManager : IPlayerProgress
{
    public const int MaxSkinId = 9;
    public const int DefaultSkinId = 0;

    /// <summary>Marks a skin that isn't chosen yet.</summary>
    public const int UnsetSkinId = -1;

    const string CurrentKey = "unitskins.currentskins", OwnedKey = "unitskins.ownedskins";

    readonly Dictionary<CreatureType, int> currentSkins = [];
    readonly Dictionary<CreatureType, SortedSet<int>> ownedSkins = [];

    public static UnitSkinsManager Instance { get; } = new();

    public event Action<CreatureType> CurrentSkinChanged = delegate { };

    public int GetCurrentSkin(CreatureType realUnitId) => currentSkins.GetValueOrDefault(realUnitId, DefaultSkinId);

    /// <summary>Changes a unit's skin. Returns false if the player doesn't have it.</summary>
    public bool SetCurrentSkin(SkinnedCreature unit)
    {
        if (!IsSkinOwned(unit))
            return false;

        currentSkins[unit.CreatureType] = unit.Skin;
        CurrentSkinChanged(unit.CreatureType);
        return true;
    }

    public bool IsSkinOwned(SkinnedCreature unit) =>
        unit.Skin == DefaultSkinId || ownedSkins.TryGetValue(unit.CreatureType, out var skins) && skins.Contains(unit.Skin);

    /// <summary>Returns the player's skins for a unit, sorted, with the default skin first.</summary>
    public List<int> GetOwnedSkins(CreatureType unitId) => [DefaultSkinId, .. ownedSkins.GetValueOrDefault(unitId) ?? []];

    public void SetOwnedSkin(SkinnedCreature unit)
    {
        if (unit.Skin is <= DefaultSkinId or > MaxSkinId)
            return;

        if (!ownedSkins.TryGetValue(unit.CreatureType, out var skins))
        {
            skins = [];
            ownedSkins.Add(unit.CreatureType, skins);
        }

        skins.Add(unit.Skin);
    }

    /// <summary>Returns all skins that exist for a unit.</summary>
    public static List<int> GetAvailableSkins(CreatureType unitId) =>
        [DefaultSkinId, .. WebConfigParams.Instance.AvailableUnitSkins.GetValueOrDefault(unitId) ?? []];

    /// <summary>Returns the sets of the player's other skins for a unit.</summary>
    public IEnumerable<UnitSet> GetOtherAvailableUnitSets(CreatureType unitId) =>
        GetOwnedSkins(unitId).Where(skin => skin != GetCurrentSkin(unitId))
            .Select(skin => UnitSetManager.Instance.GetUnitSet(new SkinnedCreature(unitId, skin)))
            .Where(set => set != UnitSet.None);

    /// <summary>Returns the different sets that the unit could join by changing its skin.</summary>
    public IEnumerable<UnitSet> GetJoinableUnitSets(CreatureType unitId) =>
        GetOtherAvailableUnitSets(unitId).Distinct().Where(set => set != UnitSetManager.Instance.GetUnitSet(unitId));

    static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        var currentJson = new JsonObject();
        foreach (var (unit, skin) in currentSkins.Where(it => it.Value != DefaultSkinId))
            currentJson[unit.ToString()] = skin;

        var ownedJson = new JsonObject();
        foreach (var (unit, skins) in ownedSkins)
            ownedJson[unit.ToString()] = new JsonArray([.. skins.Select(skin => (JsonNode)skin)]);

        saverServer.SaveItem(CurrentKey, currentJson);
        saverServer.SaveItem(OwnedKey, ownedJson);
    }

    public void CleanupBeforeOnLoad()
    {
        currentSkins.Clear();
        ownedSkins.Clear();
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var (name, skins) in loaderServer.LoadItem(OwnedKey, (JsonObject?)null) ?? [])
        {
            if (CreatureTemplate.TryParseUnit(name, out var unit, warnIfFailed: true) && skins is JsonArray numbers)
                ownedSkins[unit] = [.. numbers.Select(skin => ParseNumber(skin!.ToString()))];
        }

        foreach (var (name, skin) in loaderServer.LoadItem(CurrentKey, (JsonObject?)null) ?? [])
        {
            if (CreatureTemplate.TryParseUnit(name, out var unit, warnIfFailed: true) && skin != null)
                currentSkins[unit] = ParseNumber(skin.ToString());
        }
    }
}
