namespace Skelmoor.Engine;

/// <summary>The course of one channel of one bone during a clip, with a cubic polynomial between each pair of keys.</summary>
sealed class Track
{
    /// <summary>Value = C0 + C1 t + C2 t² + C3 t³, with t relative to Start.</summary>
    readonly record struct Cubic(float Start, float C0, float C1, float C2, float C3);

    readonly Cubic[] cubics;

    /// <param name="name">bone and channel, such as "torso.r"</param>
    public Track(string name, BakedKey[] keys, bool loops)
    {
        int dot = name.LastIndexOf('.');
        Bone = name[..dot];
        Channel = BoneValues.GetChannel(name[(dot + 1)..]);

        cubics = new Cubic[keys.Length];
        for (int i = 0; i < keys.Length - 1; i++)
            cubics[i] = CreateCubic(keys, i, loops);

        cubics[^1] = new Cubic(keys[^1].Time, keys[^1].Value, 0, 0, 0);
    }

    public string Bone { get; }
    public int Channel { get; }
    public bool IsAnimated => cubics.Length > 1;

    /// <param name="time">from 0 to 1</param>
    public float Evaluate(float time)
    {
        var all = cubics;
        int i = 0;
        while (i + 1 < all.Length && time >= all[i + 1].Start)
            i++;

        ref readonly var cubic = ref all[i];
        float t = time - cubic.Start;
        return cubic.C0 + t * (cubic.C1 + t * (cubic.C2 + t * cubic.C3));
    }

    static Cubic CreateCubic(BakedKey[] keys, int i, bool loops)
    {
        var from = keys[i];
        var to = keys[i + 1];
        float length = to.Time - from.Time;
        float change = to.Value - from.Value;
        var (c1, c2, c3) = from.Ease switch
        {
            KeyEase.Linear => (change, 0, 0),
            KeyEase.In => (0, change, 0),
            KeyEase.Out => (2 * change, -change, 0),
            KeyEase.Hold => (0, 0, 0),
            _ => Smooth(change, GetSlope(keys, i, loops) * length, GetSlope(keys, i + 1, loops) * length),
        };
        return new Cubic(from.Time, from.Value, c1 / length, c2 / (length * length), c3 / (length * length * length));
    }

    /// <summary>Returns the cubic with the given speeds at its start and end.</summary>
    static (float C1, float C2, float C3) Smooth(float change, float startSlope, float endSlope) =>
        (startSlope, 3 * change - 2 * startSlope - endSlope, startSlope + endSlope - 2 * change);

    /// <summary>
    /// Returns the speed at a key: 0 at a peak and at the ends, otherwise the harmonic mean of both sides, which never overshoots.
    /// </summary>
    static float GetSlope(BakedKey[] keys, int i, bool loops)
    {
        int last = keys.Length - 1;
        bool isEnd = i == 0 || i == last;
        // A loop's movement continues from its last key to its first.
        bool continues = loops && last >= 2;
        if (isEnd && !continues)
            return 0;

        float before = i == 0 ? GetAverageSlope(keys, last - 1) : GetAverageSlope(keys, i - 1);
        float after = i == last ? GetAverageSlope(keys, 0) : GetAverageSlope(keys, i);
        return before * after > 0 ? 2 * before * after / (before + after) : 0;
    }

    static float GetAverageSlope(BakedKey[] keys, int i) => (keys[i + 1].Value - keys[i].Value) / (keys[i + 1].Time - keys[i].Time);
}
