using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Skedra;

namespace Skelmoor.SaveGame;

/// <summary>
/// Saves automatically: on the map, anything that the player gains or spends is saved within two seconds. No manager has to request it.
/// </summary>
public sealed partial class SaveGameService
{
    const double CheckIntervalSeconds = 1.5, RetryIntervalSeconds = 10;

    double nextCheck;

    /// <summary>Whether a check on the map is overdue because a save is running. The player may leave the map meanwhile.</summary>
    bool hasMissedCheck;

    /// <summary>The profile at the last check; null before the first.</summary>
    JsonObject? lastProfile;

    void SaveChanges()
    {
        if (Clock.Unscaled < nextCheck || IsServerModeSaveBlocked || IsCrashed)
            return;

        bool isOnMap = Scene.Name == nameof(SceneSwitcher.Scene.Map);
        bool isSaving = saveTask != null;
        if (isSaving)
        {
            // A second save would block the game until the first one has ended.
            hasMissedCheck |= isOnMap;
            return;
        }

        if (HasFailed)
            RetrySaving();
        else if (isOnMap || hasMissedCheck)
            SaveChangedProgress();
    }

    /// <summary>Saves again after a failure, also in battles, because the unsaved progress may be the last battle's reward.</summary>
    void RetrySaving()
    {
        nextCheck = Clock.Unscaled + RetryIntervalSeconds;
        SaveInBackground("the last save failed");
    }

    void SaveChangedProgress()
    {
        nextCheck = Clock.Unscaled + CheckIntervalSeconds;
        hasMissedCheck = false;

        var profile = CollectProfile();
        var changes = FindChanges(lastProfile ?? [], profile);
        if (changes.Length > 0)
            SaveInBackground(lastProfile == null ? "on the map" : "changed: " + string.Join(", ", changes));

        lastProfile = profile;
    }

    /// <summary>
    /// Saves on another thread, so that the picture doesn't stand still. A busy disk takes seconds, and so does a file that can't be
    /// written until it is given up.
    /// </summary>
    void SaveInBackground(string reason)
    {
        // Tests and tools run frames faster than any disk, and may start the next game before this one is saved.
        if (Clock.IsRealTime)
            Timing.RunRoutine(CoSaveUserData(reason, SaveMode.LocalAndServer), Segment.Realtime);
        else
            SaveUserData(reason);
    }

    /// <summary>Returns the profile as a save would write it now.</summary>
    internal JsonObject CollectProfile()
    {
        var saver = new SaveGameJsonSaver();
        // The default saver discards the local items.
        Collect(SaveGameSavers.Default, saver);
        return saver.JsonObject;
    }

    /// <summary>Returns the part of the profile that <see cref="HasChangedSince(JsonObject)"/> compares. It needs no account.</summary>
    internal JsonObject CollectProgress()
    {
        var saver = new SaveGameJsonSaver();
        foreach (var owner in saveables.OfType<IPlayerProgress>())
            owner.OnSave(SaveGameSavers.Default, saver);

        return saver.JsonObject;
    }

    /// <summary>
    /// Whether the player has gained or lost something since this profile. Flags are ignored: they only record what was seen.
    /// </summary>
    internal bool HasChangedSince(JsonObject profile) =>
        saveables.OfType<IPlayerProgress>().Any(owner => HasChangedSince(profile, owner));

    static bool HasChangedSince(JsonObject profile, IPlayerProgress owner)
    {
        var saver = new SaveGameJsonSaver();
        owner.OnSave(SaveGameSavers.Default, saver);
        foreach (string item in owner.IgnoredKeys)
            saver.JsonObject.Remove(item);

        return saver.JsonObject.Any(item =>
            !IsFlag(item.Value) && !JsonNode.DeepEquals(owner.RemoveSeen(item.Value), owner.RemoveSeen(profile[item.Key])));
    }

    static bool IsFlag(JsonNode? item) => item?.GetValueKind() is JsonValueKind.True or JsonValueKind.False;

    /// <summary>Returns the names of items that were added, removed or changed. The stored date is ignored.</summary>
    internal static string[] FindChanges(JsonObject before, JsonObject now)
    {
        var names = now.Concat(before).Select(item => item.Key).Distinct().Where(name => name != TimeManager.LocalDateKey);
        return [.. names.Where(name => !JsonNode.DeepEquals(before[name], now[name]))];
    }
}
