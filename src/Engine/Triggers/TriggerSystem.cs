using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// Finds the footprints on the road that touch, in each fixed step, and notifies the triggers. Objects aren't pushed apart. Fast
/// footprints are swept from their last position, so that they touch everything on the way, nearest first.
/// </summary>
public static class TriggerSystem
{
    /// <summary>One for each bit of a mask.</summary>
    const int Layers = 32;

    /// <summary>The range along the road that a footprint covered in this step. This alone rules out most pairs.</summary>
    record struct Extent(float Left, float Right, uint Layer);

    /// <param name="Time">share of the step elapsed at the first touch</param>
    record struct Touch(float Time, Footprint Other);

    /// <summary>For each layer, a bit mask of the layers that it can touch.</summary>
    static readonly uint[] layerMasks = new uint[Layers];
    static readonly List<Footprint> footprints = [];
    static readonly List<Extent> extents = [];
    static readonly List<Touch> touches = [];

    /// <summary>Lets the objects of two layers touch. By default none do.</summary>
    public static void AllowCollision(int layer, int other)
    {
        layerMasks[layer] |= 1u << other;
        layerMasks[other] |= 1u << layer;
    }

    internal static void Add(Footprint footprint) => footprints.Add(footprint);

    internal static void Reset()
    {
        footprints.Clear();
        Array.Clear(layerMasks);
    }

    internal static void Step()
    {
        footprints.RemoveAll(it => it.Destroyed);
        UpdateExtents();

        // A footprint added during the callbacks has no extent yet and takes part from the next step on.
        for (int i = 0; i < extents.Count; i++)
        {
            var trigger = footprints[i];
            if (!trigger.IsTrigger || !trigger.IsActiveInScene)
                continue;

            // Find touches before removing: a footprint that separates in this step still touched at its start, and would be found again.
            FindTouches(trigger, extents[i]);
            RemoveSeparated(trigger);
            ReportTouches(trigger);
        }

        touches.Clear();
    }

    static void UpdateExtents()
    {
        extents.Clear();

        foreach (var it in footprints)
        {
            if (!it.IsActiveInScene)
            {
                // Without a layer, it touches nothing.
                extents.Add(default);
                continue;
            }

            it.FollowObject();

            float reach = it.Size.X / 2 + it.Radius;
            float left = Math.Min(it.Last.X, it.Now.X) - reach;
            float right = Math.Max(it.Last.X, it.Now.X) + reach;
            extents.Add(new(left, right, 1u << it.Object.Layer));
        }
    }

    static void RemoveSeparated(Footprint trigger)
    {
        var touching = trigger.Touching;
        for (int i = touching.Count - 1; i >= 0; i--)
        {
            if (!touching[i].IsActiveInScene || !Overlap(trigger, touching[i]))
                touching.RemoveAt(i);
        }
    }

    static void FindTouches(Footprint trigger, Extent own)
    {
        touches.Clear();

        uint mask = layerMasks[trigger.Object.Layer];
        var all = CollectionsMarshal.AsSpan(extents);
        for (int i = 0; i < all.Length; i++)
        {
            ref var other = ref all[i];
            if ((other.Layer & mask) == 0 || other.Left > own.Right || other.Right < own.Left)
                continue;

            var candidate = footprints[i];
            if (candidate == trigger || trigger.Touching.Contains(candidate))
                continue;

            var box = GetCombinedBox(trigger, candidate);
            var offsetBefore = trigger.Last - candidate.Last;
            var offsetNow = trigger.Now - candidate.Now;
            if (box.FindFirstTouch(offsetBefore, offsetNow) is { } time)
                touches.Add(new(time, candidate));
        }
    }

    static void ReportTouches(Footprint trigger)
    {
        // Few objects touch in one step. Insertion sort keeps the registration order of equal times.
        for (int i = 1; i < touches.Count; i++)
        {
            for (int j = i; j > 0 && touches[j].Time < touches[j - 1].Time; j--)
                (touches[j], touches[j - 1]) = (touches[j - 1], touches[j]);
        }

        foreach (var (_, other) in touches)
        {
            if (!trigger.IsActiveInScene)
                return;
            if (!other.IsActiveInScene)
                continue;

            // A fast footprint may already have passed through.
            if (Overlap(trigger, other))
                trigger.Touching.Add(other);

            trigger.Report(other);
        }
    }

    static bool Overlap(Footprint one, Footprint other) => GetCombinedBox(one, other).Contains(one.Now - other.Now);

    static RoundedBox GetCombinedBox(Footprint one, Footprint other) => new((one.Size + other.Size) / 2, one.Radius + other.Radius);
}
