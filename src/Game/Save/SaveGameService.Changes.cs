using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>
/// Saves by itself: on the map, what the player gains or spends is on the disk within two seconds. No manager has to ask for it.
/// </summary>
public sealed partial class SaveGameService
{
    const double SecondsBetweenLooks = 1.5, SecondsBetweenTries = 10;

    double nextLook;
    JsonObject? seenProfile;

    void SaveChanges()
    {
        if (Clock.Unscaled < nextLook || IsServerModeSaveBlocked || IsCrashed)
            return;
        if (HasFailed)
            TrySavingAgain();
        else if (Scene.Name == nameof(SceneSwitcher.Scene.Map))
            SaveChangedProgress();
    }

    // Also in a battle: what isn't saved yet may be the prize of the one before.
    void TrySavingAgain()
    {
        nextLook = Clock.Unscaled + SecondsBetweenTries;
        SaveUserData("the last save failed");
    }

    void SaveChangedProgress()
    {
        nextLook = Clock.Unscaled + SecondsBetweenLooks;
        var profile = CollectProfile();
        var changes = FindChanges(seenProfile ?? [], profile);
        if (changes.Length > 0)
            SaveUserData(seenProfile == null ? "on the map" : "changed: " + string.Join(", ", changes));
        seenProfile = profile;
    }

    /// <summary>Returns the profile as a save would write it now.</summary>
    internal JsonObject CollectProfile()
    {
        var saver = new SaveGameJsonSaver();
        Collect(SaveGameSavers.Default, saver);
        return saver.JsonObject;
    }

    /// <summary>
    /// Whether the player has gained or lost something since that profile. Flags don't count: they only note what was seen.
    /// </summary>
    internal bool HoldsOtherThan(JsonObject profile)
    {
        var saver = new SaveGameJsonSaver();
        foreach (var owner in saveables.OfType<IHoldings>())
        {
            owner.OnSave(SaveGameSavers.Default, saver);
            foreach (string item in owner.SeenItems)
                saver.JsonObject.Remove(item);
        }
        return saver.JsonObject.Any(item => !IsFlag(item.Value) && !JsonNode.DeepEquals(item.Value, profile[item.Key]));
    }

    static bool IsFlag(JsonNode? item) => item?.GetValueKind() is JsonValueKind.True or JsonValueKind.False;

    /// <summary>Returns the names of items that are new, gone or different. The stored date doesn't count.</summary>
    internal static string[] FindChanges(JsonObject before, JsonObject now) =>
    [
        .. now.Concat(before).Select(item => item.Key).Distinct()
            .Where(name => name != TimeManager.LocalDateItem && !JsonNode.DeepEquals(before[name], now[name])),
    ];
}
