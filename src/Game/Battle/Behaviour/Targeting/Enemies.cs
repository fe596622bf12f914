using System.Collections;

namespace Skelmoor;

/// <summary>
/// All current targets of one side, which belong to the two other sides. Enumerating them allocates nothing, because each decision does it
/// several times.
/// </summary>
/// <param name="predicate">filter; null includes all targets</param>
public sealed class Enemies(SlotSet<ICommonBehaviour> first,
    SlotSet<ICommonBehaviour> second, Func<ICommonBehaviour, bool>? predicate = null)
    : IEnumerable<ICommonBehaviour>
{
    /// <summary>Returns the targets that fit this filter, which replaces any earlier one.</summary>
    public Enemies Filter(Func<ICommonBehaviour, bool> predicate) => new(first, second, predicate);

    public Enumerator GetEnumerator() => new(first, second, predicate);

    IEnumerator<ICommonBehaviour> IEnumerable<ICommonBehaviour>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct Enumerator(SlotSet<ICommonBehaviour> first, SlotSet<ICommonBehaviour> second, Func<ICommonBehaviour, bool>? predicate)
        : IEnumerator<ICommonBehaviour>
    {
        SlotSet<ICommonBehaviour>.Enumerator side = first.GetEnumerator();
        bool isSecond;

        public readonly ICommonBehaviour Current => side.Current;

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (Advance())
            {
                if (predicate == null || predicate(side.Current))
                    return true;
            }

            return false;
        }

        bool Advance()
        {
            if (side.MoveNext())
                return true;
            if (isSecond)
                return false;

            isSecond = true;
            side = second.GetEnumerator();
            return side.MoveNext();
        }

        public void Reset()
        {
            side = first.GetEnumerator();
            isSecond = false;
        }

        public readonly void Dispose() { }
    }
}
