namespace Skelmoor.Engine;

/// <summary>
/// Calls one hook on many components in turn. The list may change meanwhile: new components wait for the next round, destroyed ones are
/// removed. An exception only affects the component that threw it.
/// </summary>
sealed class CallList<T>(Action<T> call) where T : class
{
    readonly List<(Component Owner, T Item)> list = [];

    public void Add(Component owner, T item) => list.Add((owner, item));

    public void Clear() => list.Clear();

    public void Run()
    {
        int count = list.Count;
        int next = 0;
        int kept = 0;
        while (next < count)
        {
            // One try block for many calls, because entering one per call would cost more than most calls do.
            try
            {
                while (next < count)
                {
                    var entry = list[next];
                    next++;

                    if (entry.Owner.Destroyed)
                        continue;

                    list[kept] = entry;
                    kept++;

                    if (entry.Owner.EnsureStarted())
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
