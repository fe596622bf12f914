/*
 * Interpolates a float, vector or color as a Vector4, so that one calculation serves all these
 * types. The To overloads wrap the caller's getter and setter in conversions to and from four
 * components. Begin records the start and settles a relative goal, Show writes a value between the
 * two, and Return writes the start back. Begin must therefore come before the other two.
 */
namespace Skelmoor.Engine;

/// <summary>Moves a value of up to four numbers to a goal, starting from the value when the tween begins.</summary>
public sealed class Motion : Tween
{
    readonly Func<Vector4> get;
    readonly Action<Vector4> set;
    readonly double length;
    Vector4 start;
    Vector4 goal;
    Ease ease;
    float overshoot;
    bool relative;
    bool snapped;

    Motion(Func<Vector4> get, Action<Vector4> set, Vector4 goal, float seconds)
    {
        this.get = get;
        this.set = set;
        this.goal = goal;
        // A negative duration counts as 0, for which Show goes straight to the goal.
        length = Math.Max(seconds, 0);
    }

    public static Motion To(Func<float> get, Action<float> set, float goal, float seconds) =>
        new(() => new(get()), value => set(value.X), new(goal), seconds);

    public static Motion To(Func<Vector2> get, Action<Vector2> set, Vector2 goal, float seconds) =>
        new(() => new(get(), 0, 0), value => set(new(value.X, value.Y)), new(goal, 0, 0), seconds);

    public static Motion To(Func<Vector3> get, Action<Vector3> set, Vector3 goal, float seconds) =>
        new(() => new(get(), 0), value => set(new(value.X, value.Y, value.Z)), new(goal, 0), seconds);

    public static Motion To(Func<Color> get, Action<Color> set, Color goal, float seconds) =>
        new(() => FromColor(get()), value => set(new(value.X, value.Y, value.Z, value.W)), FromColor(goal), seconds);

    /// <summary>
    /// Reads the color again for each write, so that changes to its other channels during the tween
    /// are kept.
    /// </summary>
    public static Motion ToAlpha(Func<Color> get, Action<Color> set, float alpha, float seconds) =>
        To(() => get().A, value => set(get().WithAlpha(value)), alpha, seconds);

    static Vector4 FromColor(Color color) => new(color.R, color.G, color.B, color.A);

    /// <param name="ease">easing of the movement</param>
    /// <param name="overshoot">how strongly "back" overshoots the goal; 0 is not at all</param>
    public Motion Eased(Ease ease, float overshoot = Easing.UsualOvershoot)
    {
        this.ease = ease;
        this.overshoot = overshoot;
        return this;
    }

    /// <summary>Makes the goal relative to the start.</summary>
    public Motion Relative()
    {
        relative = true;
        return this;
    }

    /// <summary>Rounds all values to whole numbers, including the goal.</summary>
    public Motion Snapped()
    {
        snapped = true;
        return this;
    }

    internal override double Length => length;

    private protected override void Begin()
    {
        start = get();
        // Turns an offset into an absolute goal: start 3 and goal 2 give 5. A second call would
        // add the start again.
        if (relative)
            goal += start;
    }

    private protected override void Show(double seconds)
    {
        // The comparison also avoids dividing by a length of 0.
        float shareOfTime = seconds >= length ? 1 : (float)(seconds / length);
        float shareOfWay = ease.At(shareOfTime, overshoot);
        // A share of exactly 1 uses the goal itself, without rounding errors. Otherwise, start 2,
        // goal 10 and share 0.25 give 4.
        var value = shareOfWay == 1 ? goal : start + (goal - start) * shareOfWay;
        set(snapped ? Vector4.Round(value) : value);
    }

    /// <summary>
    /// The start is written as it was read, not rounded even if snapped.
    /// </summary>
    private protected override void Return() => set(start);
}
