namespace Skelmoor.Engine;

/// <summary>
/// Calls one hook of many components in turn. The list may change while it runs: a component that is added waits for the next round, one
/// that is destroyed falls out, and an error stops one call only.
/// </summary>
sealed class CallList<T>(Action<T> call) where T : class
{
    readonly List<(Component Owner, T Item)> list = [];

    public void Add(Component owner, T item) => list.Add((owner, item));

    public void Clear() => list.Clear();

    public void Run()
    {
        int count = list.Count;
        int at = 0;
        int kept = 0;
        while (at < count)
        {
            // One guard for a whole row of calls: entering it for each would cost more than most calls do.
            try
            {
                while (at < count)
                {
                    var entry = list[at];
                    at++;
                    if (entry.Owner.Destroyed)
                        continue;
                    list[kept] = entry;
                    kept++;
                    if (entry.Owner.ReadyToRun())
                        call(entry.Item);
                }
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
        list.RemoveRange(kept, count - kept);
    }
}
