using static Skelmoor.ExecutePinchEvents;

namespace Skelmoor;

/// <summary>Sends events for two fingers on the same object: a pinch, and a drag by the point between them.</summary>
public sealed partial class TwoFingerInputModule
{
    void ProcessTwoFingers()
    {
        var first = firstFinger;
        var second = secondFinger;
        var pointer = CreateOrGetPinchEvent(first);
        var other = CreateOrGetPinchEvent(second);
        var target = first.PinchDragTarget;
        if (target == null || target != second.PinchDragTarget)
        {
            // The second finger is on something else, so handle the first one alone.
            ProcessSingleFinger(first);
            return;
        }

        bool isBeginning = !first.IsPinching || !second.IsPinching;
        if (isBeginning)
        {
            CancelPress(pointer);
            CancelPress(other);
        }

        var midpoint = first.Pinch(second, out float distance);
        pointer.Delta = midpoint - pointer.Position;
        pointer.Position = midpoint;

        var pinch = first.PinchEvent ?? new PinchEventData(pointer, distance);
        pinch.PointerData = pointer;
        pinch.PinchDistance = distance;
        first.PinchEvent = pinch;
        second.PinchEvent = pinch;

        if (!isBeginning)
        {
            target.Send(PinchHandler, pinch);
            target.Send(EventKinds.Drag, pointer);
            return;
        }

        // A drag by the first finger alone ends here, and one by the point between the fingers begins.
        if (pointer.IsDragging)
            target.Send(EventKinds.EndDrag, pointer);

        // Stays false during the pinch, so that a finger that remains afterwards begins a new drag.
        pointer.IsDragging = false;
        pointer.DragStart = midpoint;
        target.Send(BeginPinchHandler, pinch);
        target.Send(EventKinds.InitializePotentialDrag, pointer);
        target.Send(EventKinds.BeginDrag, pointer);
    }

    /// <summary>Returns the finger's pointer, and finds its pinch target if needed.</summary>
    PointerData CreateOrGetPinchEvent(FingerData finger)
    {
        if (finger.PinchEvent != null)
            return finger.PinchEvent.PointerData;

        var pointer = GetPointerData(finger);
        SetPinchTarget(finger, pointer);
        return pointer;
    }

    /// <summary>Ends a press without a click, because the pinch target takes over from a button inside it.</summary>
    static void CancelPress(PointerData pointer)
    {
        pointer.CanClick = false;
        // After the pinch, either finger may continue as a drag, which needs a pressed object.
        pointer.PressHit = pointer.Hit;

        pointer.Pressed.Send(EventKinds.PointerUp, pointer);
        pointer.Pressed = null;
    }

    /// <summary>Ends a pinch when a finger is lifted. The other finger continues as a drag.</summary>
    void EndPinches()
    {
        bool hasFirstEnded = firstFinger.JustEndedPinching, hasSecondEnded = secondFinger.JustEndedPinching;
        if (!hasFirstEnded && !hasSecondEnded)
            return;

        var endedFinger = hasFirstEnded ? firstFinger : secondFinger;
        var remainingFinger = hasFirstEnded ? secondFinger : firstFinger;
        var target = firstFinger.PinchDragTarget;
        var pointer = GetPointerData(firstFinger);
        firstFinger.StopPinching();
        secondFinger.StopPinching();
        target.Send(EndPinchHandler, new PinchEventData(pointer, pinchDistance: 0));
        target.Send(EventKinds.EndDrag, pointer);

        if (hasFirstEnded && hasSecondEnded)
        {
            ResetTouches();
            return;
        }

        endedFinger.Reset();

        // A listener may have opened a screen, which cancels all touches.
        if (remainingFinger.IsDead)
            return;

        // The slot of the first finger is the one that drags.
        (firstFinger, secondFinger) = (remainingFinger, endedFinger);

        // Both fingers shared an event during the pinch. The remaining one gets its own again.
        remainingFinger.PinchEvent = new PinchEventData(GetPointerData(remainingFinger), pinchDistance: 0);
        target.Send(EventKinds.InitializePotentialDrag, remainingFinger.PinchEvent.PointerData);
    }
}
