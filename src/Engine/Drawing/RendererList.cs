namespace Skelmoor.Engine;

/// <summary>Keeps all renderers, oldest first, and draws them from back to front.</summary>
static class RendererList
{
    // A sort key consists of 16 bits for the order, then 28 for the depth, and 20 for the index.
    const int IndexBits = 20;
    const int DepthBits = 28;

    /// <summary>Much finer than 0.01, the smallest difference in depth that matters.</summary>
    const float DepthStepsPerUnit = 1024;

    static readonly List<Renderer> all = [];

    /// <summary>One sort key per picture or shadow to be drawn; see <see cref="CreateSortKey"/>.</summary>
    static ulong[] keys = new ulong[1024];

    /// <summary>Number of renderers at which the next one removes those that were destroyed.</summary>
    static int cleanupCount = 1024;

    public static void Add(Renderer renderer)
    {
        // Nothing is drawn without a window, but destroyed renderers must still leave the list.
        if (all.Count >= cleanupCount)
            RemoveDestroyed();

        all.Add(renderer);
    }

    /// <summary>Removes destroyed renderers, which would keep their whole scene in memory.</summary>
    internal static void RemoveDestroyed()
    {
        all.RemoveAll(renderer => renderer.Destroyed);
        cleanupCount = Math.Max(1024, all.Count * 2);
    }

    /// <summary>Adds all renderers on these layers to the batch, except those that a canvas draws.</summary>
    public static void Draw(SpriteBatch batch, uint layers)
    {
        int count = Collect(layers);
        Array.Sort(keys, 0, count);

        int next = 0;
        while (next < count)
        {
            // One try block for many calls; an exception only skips the renderer that threw it.
            try
            {
                while (next < count)
                {
                    ulong key = keys[next];
                    next++;
                    DrawOne(key, batch);
                }
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    static void DrawOne(ulong key, SpriteBatch batch)
    {
        int index = (int)(key & ((1 << IndexBits) - 1));
        var renderer = all[index / 2];
        bool isShadow = index % 2 == 0;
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
            if (!renderer.IsActiveInScene || !renderer.Visible)
                continue;

            bool isOnLayer = (layers >> renderer.Object.Layer & 1) != 0;
            if (!isOnLayer || renderer.IsInCanvas)
                continue;

            if (count + 2 > keys.Length)
                Array.Resize(ref keys, keys.Length * 2);

            keys[count] = CreateSortKey(renderer.Order, renderer.Object.WorldDepth, i * 2 + 1);
            count++;

            if (!renderer.HasShadow)
                continue;

            keys[count] = CreateSortKey(renderer.Order, Renderer.ShadowDepth, i * 2);
            count++;
        }

        return count;
    }

    /// <summary>Returns a key that sorts by order, then from far to near, then by age.</summary>
    /// <param name="index">twice the renderer's index in the list, plus 1 for the picture or 0 for its shadow</param>
    static ulong CreateSortKey(int order, float depth, int index)
    {
        const int center = 1 << (DepthBits - 1);
        uint rank = (ushort)(Math.Clamp(order, short.MinValue, short.MaxValue) - short.MinValue);
        uint nearness = (uint)(center - Math.Clamp(MathF.Round(depth * DepthStepsPerUnit), -center + 1, center));
        return ((ulong)rank << (DepthBits + IndexBits)) | ((ulong)nearness << IndexBits) | (uint)index;
    }
}
