namespace Skelmoor.Engine;

/// <summary>Keeps all renderers, oldest first, and draws them from back to front.</summary>
static class RendererList
{
    const int IndexBits = 20;
    const int DepthBits = 28;

    /// <summary>Much finer than 0.01, the smallest difference in depth that matters.</summary>
    const float DepthSteps = 1024;

    static readonly List<Renderer> all = [];

    /// <summary>One sort key per picture or shadow to be drawn; see <see cref="Key"/>.</summary>
    static ulong[] keys = new ulong[1024];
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
        int at = 0;
        while (at < count)
        {
            // One try block for many calls; an exception only skips the renderer that threw it.
            try
            {
                while (at < count)
                {
                    ulong key = keys[at];
                    at++;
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
        int index = (int)(key & (1 << IndexBits) - 1);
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
            if (!renderer.Running || !renderer.Visible)
                continue;
            bool isOnLayer = (layers >> renderer.Object.Layer & 1) != 0;
            if (!isOnLayer || renderer.IsInCanvas)
                continue;
            if (count + 2 > keys.Length)
                Array.Resize(ref keys, keys.Length * 2);
            keys[count] = Key(renderer.Order, renderer.Object.WorldDepth, i * 2 + 1);
            count++;
            if (!renderer.HasShadow)
                continue;
            keys[count] = Key(renderer.Order, Renderer.ShadowDepth, i * 2);
            count++;
        }
        return count;
    }

    /// <summary>Returns a key that sorts by order, then from far to near, then by age. The last bit is 0 for a shadow.</summary>
    static ulong Key(int order, float depth, int index)
    {
        const int center = 1 << DepthBits - 1;
        uint rank = (ushort)(Math.Clamp(order, short.MinValue, short.MaxValue) - short.MinValue);
        uint nearness = (uint)(center - Math.Clamp(MathF.Round(depth * DepthSteps), -center + 1, center));
        return (ulong)rank << DepthBits + IndexBits | (ulong)nearness << IndexBits | (uint)index;
    }
}
