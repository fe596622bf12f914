using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>The position of a reader or writer in its JSON tree: the root, or a subtree.</summary>
sealed class JsonCursor(JsonObject root)
{
    public JsonObject Root { get; } = root;
    public JsonObject Current { get; private set; } = root;

    /// <summary>Enters an object or an element of an array. Does nothing if it doesn't exist.</summary>
    /// <param name="create">creates a missing object, or appends an element if the index is one past the end</param>
    public void Enter(string? itemName, int arrayElement, bool create)
    {
        if (string.IsNullOrEmpty(itemName))
            return;

        if (create && Current[itemName] == null)
            Current[itemName] = arrayElement < 0 ? new JsonObject() : new JsonArray();

        var child = Current[itemName];
        if (arrayElement >= 0 && child is JsonArray array)
        {
            if (create && arrayElement == array.Count)
                array.Add(new JsonObject());

            child = arrayElement < array.Count ? array[arrayElement] : null;
        }

        Current = child as JsonObject ?? Current;
    }

    public void Leave()
    {
        var holder = Current.Parent is JsonArray array ? array.Parent : Current.Parent;
        Current = holder as JsonObject ?? Root;
    }
}
