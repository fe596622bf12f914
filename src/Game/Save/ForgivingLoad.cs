using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Loads a manager even from damaged data: items that make it throw count as missing, and all others are kept.</summary>
static class ForgivingLoad
{
    /// <summary>Records which items a manager reads, and hides some from it.</summary>
    sealed class RecordingLoader(ILoader inner, string side, List<string> readItems, IReadOnlySet<string> skippedItems) : ILoader
    {
        readonly Stack<string> path = new([side]);

        public int LoaderVersion => inner.LoaderVersion;
        public int LoadedVersion => inner.LoadedVersion;

        public bool TryGetItem(string itemName, out JsonNode? value)
        {
            value = null;
            string name = $"{path.Peek()} {itemName}";
            bool isFound = !skippedItems.Contains(name) && inner.TryGetItem(itemName, out value);
            if (isFound)
                readItems.Add(name);

            return isFound;
        }

        public bool LoadFromStorage() => inner.LoadFromStorage();

        public void EnterSubtree(string? itemName, int arrayElement = -1)
        {
            path.Push($"{path.Peek()} {itemName} {arrayElement}");
            inner.EnterSubtree(itemName, arrayElement);
        }

        public void LeaveSubtree()
        {
            path.Pop();
            inner.LeaveSubtree();
        }

        /// <summary>Returns to the root after a manager threw inside a subtree.</summary>
        public void ReturnToRoot()
        {
            while (path.Count > 1)
                LeaveSubtree();
        }
    }

    /// <summary>Loads a manager, without any items that make it throw.</summary>
    public static void Load(ISaveable saveable, ILoader local, ILoader profile)
    {
        HashSet<string> skippedItems = [];
        var error = CatchLoadError(saveable, local, profile, skippedItems, out var readItems);
        if (error == null)
            return;

        while (readItems.Count > 0)
        {
            // The last item read is usually the culprit. If leaving out a single item doesn't help, drop the last one and search again.
            string culprit = readItems.AsEnumerable().Reverse().FirstOrDefault(LoadsWithout, readItems[^1]);
            skippedItems.Add(culprit);
            Log.Warning($"{saveable.GetType().Name} can't read the saved item {culprit}, and ignores it: {error.Message}");

            if (Retry(skippedItems, out readItems))
                return;
        }

        throw new InvalidOperationException($"{saveable.GetType().Name} can't load, even without any saved items.", error);

        bool LoadsWithout(string item) => Retry([.. skippedItems, item], out _);

        bool Retry(HashSet<string> itemsToSkip, out List<string> itemsRead)
        {
            // The first try needs no cleanup, because all managers were reset before it.
            saveable.CleanupBeforeOnLoad();
            return CatchLoadError(saveable, local, profile, itemsToSkip, out itemsRead) == null;
        }
    }

    /// <returns>the exception; null on success</returns>
    static Exception? CatchLoadError(
        ISaveable saveable, ILoader local, ILoader profile, HashSet<string> skippedItems, out List<string> readItems)
    {
        readItems = [];
        RecordingLoader[] readers = [new(local, "local", readItems, skippedItems), new(profile, "profile", readItems, skippedItems)];
        try
        {
            saveable.OnLoad(readers[0], readers[1]);
            return null;
        }
        catch (Exception error)
        {
            Array.ForEach(readers, it => it.ReturnToRoot());
            return error;
        }
    }
}
