namespace Skelmoor.Engine;

/// <summary>How the content glides and springs back, and the reporting of changes.</summary>
public partial class ScrollRect
{
    /// <summary>Units per second below which the content stops.</summary>
    const float MinSpeed = 1;

    float FrameSeconds => UseIndependentUpdate ? Clock.UnscaledDeltaTime : Clock.DeltaTime;

    // The values last reported by ValueChanged.
    readonly Span[] reportedView = new Span[2];
    readonly Span[] reportedContent = new Span[2];
    Vector2 reportedPosition;

    public virtual void OnLateFrame()
    {
        if (!Content.Exists())
            return;

        // OnEndDrag isn't called if a screen opens during a two-finger drag.
        bool isAnyPointerDown = Input.IsPointerDown || Input.SecondFinger != null;
        if (!isAnyPointerDown)
            isDragging = false;

        EnsureLayoutHasRebuilt();
        UpdateBounds();

        float delta = FrameSeconds;
        if (delta <= 0)
            return;

        var offset = CalculateOffset(delta: default);
        if (!isDragging && (offset != default || Velocity != default))
            Glide(offset, delta);

        if (isDragging && Inertia)
            MeasureSpeed(delta);

        if (HasChanged)
            Report(offset);

        ArrangeScrollbars();
        hasWheelTurned = false;
    }

    /// <summary>Adds this frame's movement to the speed of a drag, which is smoothed over about a tenth of a second.</summary>
    void MeasureSpeed(float delta)
    {
        // The reported position is still that of the last frame.
        var speed = (Content.AnchoredPosition - reportedPosition) / delta;
        Velocity = Vector2.Lerp(Velocity, speed, MathF.Min(delta * 10, 1));
    }

    void Glide(Vector2 offset, float delta)
    {
        var position = Content.AnchoredPosition;
        var velocity = Velocity;
        bool isElastic = Movement is MovementType.Elastic or MovementType.ElasticClamped;
        for (int axis = 0; axis < 2; axis++)
        {
            float speed = velocity[axis];
            if (offset[axis] != 0 && isElastic)
                position[axis] = SpringBack(position[axis], offset[axis], ref speed, axis, delta);
            else if (Inertia)
                position[axis] += Slow(ref speed, delta) * delta;
            else
                speed = 0;

            velocity[axis] = speed;
        }

        Velocity = velocity;
        if (velocity == default)
            return;

        if (Movement == MovementType.Clamped)
            position += CalculateOffset(position - Content.AnchoredPosition);

        SetContentAnchoredPosition(position);
    }

    float SpringBack(float from, float offset, ref float speed, int axis, float delta)
    {
        float edge = from + offset;
        // While the wheel turns, the content springs back more slowly.
        float seconds = hasWheelTurned ? Elasticity * 3 : Elasticity;
        float position = Spring.Step(from, edge, ref speed, seconds, delta);
        if (MathF.Abs(speed) < MinSpeed)
            speed = 0;

        if (Movement != MovementType.ElasticClamped)
            return position;

        float zone = ElasticClampedZoneSize[axis];
        float limitedPosition = offset > 0 ? MathF.Max(position, edge - zone) : MathF.Min(position, edge + zone);
        if (limitedPosition != position)
            speed = 0;

        return limitedPosition;
    }

    /// <summary>Slows the gliding content down, and returns its new speed.</summary>
    float Slow(ref float speed, float delta)
    {
        speed *= MathF.Pow(DecelerationRate, delta);
        if (MathF.Abs(speed) < MinSpeed)
            speed = 0;

        return speed;
    }

    void EnsureLayoutHasRebuilt()
    {
        // Sizes are only known after a layout pass, and this can't wait for the regular one.
        if (isLaidOut)
            return;

        isLaidOut = true;
        Canvas.UpdateLayouts();
        UpdateBounds();
        UpdateScrollbars(offset: default);
        SaveReported();
    }

    bool HasChanged =>
        Content.AnchoredPosition != reportedPosition
        || !view.AsSpan().SequenceEqual(reportedView)
        || !content.AsSpan().SequenceEqual(reportedContent);

    void Report(Vector2 offset)
    {
        UpdateScrollbars(offset);
        if (ValueChanged != null)
            Log.SafeInvoke(ValueChanged, NormalizedPosition);

        SaveReported();
    }

    void SaveReported()
    {
        reportedPosition = Content.Exists() ? Content.AnchoredPosition : default;
        view.CopyTo(reportedView, 0);
        content.CopyTo(reportedContent, 0);
    }
}
