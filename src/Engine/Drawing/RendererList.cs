namespace Skelmoor.Engine;

/// <summary>All renderers, oldest first, and the pass that draws them from back to front.</summary>
static class RendererList
{
    const int IndexBits = 20;
    const int DepthBits = 28;

    /// <summary>Much finer than the 0.01 that decides what stands in front.</summary>
    const float DepthSteps = 1024;

    static readonly List<Renderer> all = [];
    static ulong[] keys = new ulong[1024];
    static int sweepAt = 1024;

    public static void Add(Renderer renderer)
    {
        // Without a window nothing is drawn, yet destroyed renderers must leave the list.
        if (all.Count >= sweepAt)
            Sweep();
        all.Add(renderer);
    }

    /// <summary>Those that are gone would hold their whole scene.</summary>
    internal static void Sweep()
    {
        all.RemoveAll(renderer => renderer.Destroyed);
        sweepAt = Math.Max(1024, all.Count * 2);
    }

    public static void Draw(SpriteBatch batch, uint layers)
    {
        int count = Collect(layers);
        Array.Sort(keys, 0, count);
        int at = 0;
        while (at < count)
        {
            // One guard for a whole row of calls; an error stops one call only.
            try
            {
                while (at < count)
                    DrawOne(keys[at++], batch);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    static void DrawOne(ulong key, SpriteBatch batch)
    {
        var renderer = all[(int)(key & (1 << IndexBits) - 1) >> 1];
        bool isShadow = (key & 1) == 0;
        if (isShadow)
            renderer.ShowShadow(batch);
        else
            renderer.Show(batch);
    }

    static int Collect(uint layers)
    {
        int count = 0;
        for (int i = 0; i < all.Count; i++)
        {
            var renderer = all[i];
            if (!renderer.Running || !renderer.Visible || (layers >> renderer.Object.Layer & 1) == 0 || renderer.IsInCanvas)
                continue;
            if (count + 2 > keys.Length)
                Array.Resize(ref keys, keys.Length * 2);
            keys[count++] = Key(renderer.Order, renderer.Object.WorldDepth, i * 2 + 1);
            if (renderer.HasShadow)
                keys[count++] = Key(renderer.Order, Renderer.ShadowDepth, i * 2);
        }
        return count;
    }

    /// <summary>Sorts by order, then from far to near, then by age; the last bit is 0 for a shadow.</summary>
    static ulong Key(int order, float depth, int index)
    {
        const int middle = 1 << DepthBits - 1;
        uint rank = (ushort)(Math.Clamp(order, short.MinValue, short.MaxValue) - short.MinValue);
        uint nearness = (uint)(middle - Math.Clamp(MathF.Round(depth * DepthSteps), -middle + 1, middle));
        return (ulong)rank << DepthBits + IndexBits | (ulong)nearness << IndexBits | (uint)index;
    }
}
