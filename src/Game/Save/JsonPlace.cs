using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Where a reader or a writer stands in its tree of items: in the root, or in a subtree that it entered.</summary>
sealed class JsonPlace(JsonObject root)
{
    public JsonObject Root { get; } = root;
    public JsonObject Current { get; private set; } = root;

    /// <summary>Enters an object, or an element of an array. Stays where it is when there is no such subtree.</summary>
    /// <param name="create">makes what is missing: the object, or the element behind the last one</param>
    public void Enter(string? itemName, int arrayElement, bool create)
    {
        if (string.IsNullOrEmpty(itemName))
            return;
        if (create && Current[itemName] == null)
            Current[itemName] = arrayElement < 0 ? new JsonObject() : new JsonArray();
        var found = Current[itemName];
        if (arrayElement >= 0 && found is JsonArray array)
        {
            if (create && arrayElement == array.Count)
                array.Add(new JsonObject());
            found = arrayElement < array.Count ? array[arrayElement] : null;
        }
        Current = found as JsonObject ?? Current;
    }

    public void Leave()
    {
        var holder = Current.Parent is JsonArray array ? array.Parent : Current.Parent;
        Current = holder as JsonObject ?? Root;
    }
}
