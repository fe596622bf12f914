using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>
/// A set that keeps its order: a new item takes the slot that was vacated last, or a new one at the end. This order decides all ties in a
/// fight. The set may change while it is enumerated; copy it first if that matters.
/// </summary>
public sealed class SlotSet<T> : IReadOnlyCollection<T> where T : class
{
    readonly List<T?> slots = [];
    readonly Stack<int> freeSlots = [];
    readonly Dictionary<T, int> slotByItem = [];

    public int Count => slotByItem.Count;

    public bool Contains(T item) => slotByItem.ContainsKey(item);

    /// <returns>false if it already contains the item</returns>
    public bool Add(T item)
    {
        if (slotByItem.ContainsKey(item))
            return false;

        if (freeSlots.TryPop(out int slot))
        {
            slots[slot] = item;
        }
        else
        {
            slot = slots.Count;
            slots.Add(item);
        }

        slotByItem[item] = slot;
        return true;
    }

    /// <returns>false if it didn't contain the item</returns>
    public bool Remove(T item)
    {
        if (!slotByItem.Remove(item, out int slot))
            return false;

        slots[slot] = null;
        freeSlots.Push(slot);
        return true;
    }

    public Enumerator GetEnumerator() => new(slots);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>A foreach over the set itself doesn't allocate.</summary>
    public struct Enumerator(List<T?> slots) : IEnumerator<T>
    {
        int slot = -1;

        [AllowNull]
        public T Current { get; private set; }

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (++slot < slots.Count)
            {
                if (slots[slot] is not { } item)
                    continue;

                Current = item;
                return true;
            }

            return false;
        }

        public void Reset() => slot = -1;

        public readonly void Dispose() { }
    }
}
