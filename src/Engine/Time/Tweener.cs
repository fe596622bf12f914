namespace Skelmoor.Engine;

/// <summary>Moves a value of up to four numbers to a target, starting from the value when the tween begins.</summary>
public sealed class Tweener : Tween
{
    readonly Func<Vector4> get;
    readonly Action<Vector4> set;
    readonly double length;
    Vector4 start;
    Vector4 target;
    Ease ease;
    float overshoot;
    bool relative;
    bool snapped;

    Tweener(Func<Vector4> get, Action<Vector4> set, Vector4 target, float seconds)
    {
        this.get = get;
        this.set = set;
        this.target = target;
        length = Math.Max(seconds, 0);
    }

    public static Tweener To(Func<float> get, Action<float> set, float target, float seconds) =>
        new(() => new Vector4(get()), value => set(value.X), new Vector4(target), seconds);

    /// <summary>Moves a value between two fixed numbers. The first isn't set until the tween begins.</summary>
    public static Tweener FromTo(float from, float to, Action<float> set, float seconds) => To(() => from, set, to, seconds);

    public static Tweener To(Func<Vector2> get, Action<Vector2> set, Vector2 target, float seconds) =>
        new(() => new Vector4(get(), 0, 0), value => set(new Vector2(value.X, value.Y)), new Vector4(target, 0, 0), seconds);

    public static Tweener To(Func<Vector3> get, Action<Vector3> set, Vector3 target, float seconds) =>
        new(() => new Vector4(get(), 0), value => set(new Vector3(value.X, value.Y, value.Z)), new Vector4(target, 0), seconds);

    public static Tweener To(Func<Color> get, Action<Color> set, Color target, float seconds) =>
        new(() => FromColor(get()), value => set(ToColor(value)), FromColor(target), seconds);

    public static Tweener ToAlpha(Func<Color> get, Action<Color> set, float alpha, float seconds) =>
        To(() => get().A, value => set(get().WithAlpha(value)), alpha, seconds);

    static Vector4 FromColor(Color color) => new(color.R, color.G, color.B, color.A);

    static Color ToColor(Vector4 value) => new(value.X, value.Y, value.Z, value.W);

    /// <param name="ease">easing of the movement</param>
    /// <param name="overshoot">how strongly "back" overshoots the target; 0 is not at all</param>
    public Tweener WithEase(Ease ease, float overshoot = Easing.DefaultOvershoot)
    {
        this.ease = ease;
        this.overshoot = overshoot;
        return this;
    }

    /// <summary>Makes the target relative to the start.</summary>
    public Tweener Relative()
    {
        relative = true;
        return this;
    }

    /// <summary>Rounds all values to whole numbers, including the target.</summary>
    public Tweener Snapped()
    {
        snapped = true;
        return this;
    }

    internal override double Length => length;

    private protected override void RecordStart()
    {
        start = get();
        if (relative)
            target += start;
    }

    private protected override void Show(double seconds)
    {
        float timeProgress = seconds >= length ? 1 : (float)(seconds / length);
        float valueProgress = ease.Evaluate(timeProgress, overshoot);
        var value = valueProgress == 1 ? target : start + (target - start) * valueProgress;
        set(snapped ? Vector4.Round(value) : value);
    }

    private protected override void ReturnToStart() => set(start);
}
