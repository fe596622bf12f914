namespace Skelmoor;

public sealed partial class TwoFingerInputModule
{
    /// <summary>One of the two tracked fingers, or an unused slot.</summary>
    public sealed class FingerData
    {
        const int NoFinger = -1;

        public int Id { get; private set; } = NoFinger;
        public Vector2 Position { get; private set; }

        /// <summary>The last state of the touch.</summary>
        public Touch Touch { get; private set; }

        /// <summary>Whether the finger was seen in this frame.</summary>
        public bool IsDirty { get; set; }

        /// <summary>The finger's pinch event. During a pinch, both fingers share one.</summary>
        public PinchEventData? PinchEvent { get; set; }
        public bool IsPinching { get; private set; }

        /// <summary>The object that receives drags starting here, or otherwise pinches.</summary>
        public SceneObject? PinchDragTarget { get; set; }

        /// <summary>Whether this slot is unused.</summary>
        public bool IsDead => Id == NoFinger;
        public bool JustEndedPinching => !IsDead && IsPinching && Touch.Phase == TouchPhase.Ended;

        /// <summary>Assigns the slot to this touch's finger.</summary>
        public void GetDataFrom(Touch touch)
        {
            UpdateDataFrom(touch);
            Id = touch.Finger;
        }

        public void UpdateDataFrom(Touch touch)
        {
            Position = touch.Position;
            IsDirty = true;
            Touch = touch;
        }

        /// <summary>Marks both fingers as pinching.</summary>
        /// <returns>the point between them</returns>
        public Vector2 Pinch(FingerData companion, out float distance)
        {
            IsPinching = true;
            companion.IsPinching = true;
            distance = Vector2.Distance(Position, companion.Position);
            return (Position + companion.Position) / 2;
        }

        public void StopPinching() => IsPinching = false;

        public void Reset()
        {
            IsPinching = false;
            PinchEvent = null;
            Id = NoFinger;
            PinchDragTarget = null;
        }
    }
}
