/*
 * Saves the player's item counts as one string, such as "item_bread 3|item_glue 1", and hands the
 * slots to UnitReservedItems. The counts include items in slots, so both belong to the same save.
 * CleanupBeforeOnLoad must run before OnLoad, which adds to the counts already there.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class ItemStorage : IPlayerProgress
{
    const string InventoryKey = "ItemStorage.inventory";

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        var entries = inventory.Select(it => string.Create(CultureInfo.InvariantCulture, $"{it.Key} {it.Value}"));
        saverServer.SaveItem(InventoryKey, string.Join('|', entries));
        UnitReservedItems.OnSave(saverLocal, saverServer);
    }

    /// <summary>Returns only the filled slots of units. An item that was put into a slot and taken out again leaves an empty one.</summary>
    public JsonNode? RemoveSeen(JsonNode? item)
    {
        if (item is not JsonObject savedSlots)
            return item;

        var filledSlots = new JsonObject();
        foreach (var (unit, slots) in savedSlots)
        {
            foreach (var (position, id) in (slots as JsonArray ?? []).Index())
            {
                // Slots [null, "item_glue"] yield one entry, whose key ends in position 1. The id
                // is cloned because a JsonNode can have only one parent.
                if (id != null)
                    filledSlots[$"{unit} {position}"] = id.DeepClone();
            }
        }

        return filledSlots;
    }

    public void CleanupBeforeOnLoad()
    {
        inventory.Clear();
        UnitReservedItems.CleanupBeforeOnLoad();
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        string savedInventory = loaderServer.LoadItem(InventoryKey, "") ?? "";
        foreach (string entry in savedInventory.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = entry.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // NumberStyles.None rejects signs, so a negative count is logged and skipped here
            // instead of making Add throw. The other entries still load.
            if (parts.Length == 2 && int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out int count))
                LoadEntry(parts[0], count);
            else
                Log.Error("failed to parse inventory: " + savedInventory);
        }

        UnitReservedItems.OnLoad(loaderLocal, loaderServer);
    }

    /// <summary>Adds saved items. Items that no longer exist are replaced by random ones.</summary>
    void LoadEntry(string id, int count)
    {
        if (IsValidItemId(id))
        {
            // Unlike AddItem, Add raises no event and posts no achievement progress for items
            // being restored.
            Add(id, count);
            return;
        }

        Log.Warning($"Found unknown inventory item {id}, replacing with {count} random items");

        // Each lost item gets its own draw, so the replacements can differ.
        for (int i = 0; i < count; i++)
        {
            if (GetRandomItem(except: [], availableCategories: null, DropManager.RandomSeed.Common) is { } item)
                Add(item.Id, 1);
        }
    }
}
