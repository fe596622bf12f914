namespace Skelmoor;

public sealed partial class FlyingMoney
{
    [Flags]
    public enum Options
    {
        None = 0,

        /// <summary>The flight starts at once, and keeps no other waiting.</summary>
        SkipDelay = 1,

        /// <summary>No flash and no bang where the flight starts.</summary>
        SkipExplosion = 2,
    }

    /// <summary>Where things fly that have no bar: mostly to buttons.</summary>
    public enum Goal { Team, BusUpgrade, Boxes, SafeCoins, Shop, Event, TimeBoxes, SetChange, Quests, News }

    /// <param name="amountInStep">what that piece carries</param>
    public delegate void AnimationStepCompletedCallback(int amountInStep);

    /// <summary>One end of a flight.</summary>
    /// <param name="Sprite">at the start it is what flies; at the end it pulses with each landing</param>
    public sealed record AnimPosition(Vector3 WorldPos, Sprite? Sprite = null)
    {
        /// <summary>Whether screens cover this place. Then nothing pulses there.</summary>
        public bool LiesUnderScreens { get; init; }

        /// <param name="localShift">from its middle, in the units of its parent</param>
        public AnimPosition(Image image, Vector2 localShift = default) : this(MiddleOf(image, localShift), image.Sprite) { }

        static Vector3 MiddleOf(Image image, Vector2 localShift)
        {
            var shift = Vector2.TransformNormal(localShift, image.Object.Parent.World);
            return new Vector3(image.Rect.ToWorld(new Vector2(0.5f)) + shift, image.Object.WorldDepth);
        }
    }

    /// <summary>What a flight carries.</summary>
    /// <param name="SpriteOf">by the number of the piece in its burst</param>
    /// <param name="AmountPerItem">what a piece carries at most, as long as there are pieces enough</param>
    public sealed record Load(Func<int, Sprite?> SpriteOf, int Amount, int AmountPerItem, AnimationStepCompletedCallback? Landed)
    {
        public AnimationStepCompletedCallback? Started { get; init; }

        /// <summary>Seconds in which a piece drifts out, by its number; null leaves them to chance.</summary>
        public Func<int, float>? GetPhase1Duration { get; init; }

        /// <summary>Seconds in which a piece flies on from there, by its number; null for the usual time.</summary>
        public Func<int, float>? GetPhase2Duration { get; init; }

        public TweenClock Clock { get; init; }

        /// <summary>How large pieces and pulses are, against the usual size: what flies within a table mustn't cover it.</summary>
        public float Scale { get; init; } = 1;
    }
}
