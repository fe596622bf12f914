namespace Skelmoor;

public sealed partial class FlyingMoney
{
    [Flags]
    public enum Options
    {
        None = 0,

        /// <summary>The flight starts immediately, and doesn't delay others.</summary>
        SkipDelay = 1,

        /// <summary>No flash or sound at the start of the flight.</summary>
        SkipExplosion = 2,
    }

    /// <summary>Targets without a bar, mostly buttons.</summary>
    public enum Goal { Team, BusUpgrade, Boxes, SafeCoins, Shop, Event, TimeBoxes, SetChange, Quests, News }

    /// <summary>Called when a piece starts or lands.</summary>
    /// <param name="amountInStep">the share that the piece carries</param>
    public delegate void AnimationStepCompletedCallback(int amountInStep);

    /// <summary>One end of a flight.</summary>
    /// <param name="Sprite">at the start, the picture that flies; at the end, the one that pulses with each landing</param>
    public sealed record AnimPosition(Vector3 WorldPos, Sprite? Sprite = null)
    {
        /// <summary>Whether screens cover this position, so that nothing pulses there.</summary>
        public bool IsBehindMenus { get; init; }

        /// <param name="localShift">the offset from its centre, in its parent's units</param>
        public AnimPosition(Image image, Vector2 localShift = default) : this(GetCenter(image, localShift), image.Sprite) { }

        static Vector3 GetCenter(Image image, Vector2 localShift)
        {
            var offset = Vector2.TransformNormal(localShift, image.Object.Parent.World);
            return new Vector3(image.Rect.GetWorldCenter() + offset, image.Object.WorldDepth);
        }
    }

    /// <summary>The contents of a flight.</summary>
    /// <param name="GetSprite">returns the picture of a piece, by its index in the burst</param>
    /// <param name="AmountPerItem">the maximum that one flying piece carries, if there are enough pieces</param>
    public sealed record Load(Func<int, Sprite?> GetSprite, int TotalAmount, int AmountPerItem, AnimationStepCompletedCallback? PieceLanded)
    {
        /// <summary>Called for each piece when it starts.</summary>
        public AnimationStepCompletedCallback? StartCallback { get; init; }

        /// <summary>Seconds in which a piece drifts out, by its index; null for random times.</summary>
        public Func<int, float>? GetPhase1Duration { get; init; }

        /// <summary>Seconds in which a piece flies to the target, by its index; null for the default.</summary>
        public Func<int, float>? GetPhase2Duration { get; init; }

        public TweenClock Clock { get; init; }

        /// <summary>The scale of pieces and pulses. Flights within a table are smaller, so that they don't cover it.</summary>
        public float Scale { get; init; } = 1;
    }
}
