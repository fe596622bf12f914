namespace Skelmoor.Engine;

/// <summary>Shakes something around its resting position, with decreasing strength, until it is back at rest.</summary>
public sealed class Shake : Tween
{
    const float ShakesPerSecond = 20;

    readonly Action<Vector2> set;
    readonly double length;

    /// <summary>Offsets from the resting position at the start and after each shake.</summary>
    readonly Vector2[] offsets;

    /// <param name="set">receives the offset from the resting position</param>
    /// <param name="strength">maximum offset of the first shake, horizontally and vertically</param>
    /// <param name="from">initial offset, where an earlier shake was interrupted</param>
    public Shake(Action<Vector2> set, Vector2 strength, float seconds, Vector2 from = default)
    {
        this.set = set;
        length = Math.Max(seconds, 0);

        int shakeCount = Math.Max((int)MathF.Round(seconds * ShakesPerSecond), 1);
        offsets = new Vector2[shakeCount + 1];
        offsets[0] = from;

        float direction = GameRandom.Shared.NextSingle() * MathF.Tau;
        for (int i = 1; i < shakeCount; i++)
        {
            // To the other side, up to 90 degrees off straight back.
            direction += MathF.PI + (GameRandom.Shared.NextSingle() - 0.5f) * MathF.PI;
            var (up, sideways) = MathF.SinCos(direction);
            offsets[i] = strength * new Vector2(sideways, up) * (1 - (i - 1f) / shakeCount);
        }
    }

    internal override double Length => length;

    private protected override void RecordStart() { }

    private protected override void Show(double seconds)
    {
        int shakeCount = offsets.Length - 1;
        float shakesDone = seconds >= length ? shakeCount : (float)(seconds / length) * shakeCount;
        int index = Math.Min((int)shakesDone, shakeCount - 1);
        float progress = Ease.OutQuad.Evaluate(shakesDone - index);
        set(Vector2.Lerp(offsets[index], offsets[index + 1], progress));
    }

    private protected override void ReturnToStart() => set(offsets[0]);
}
