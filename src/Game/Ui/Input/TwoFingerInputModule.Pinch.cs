using static Skelmoor.ExecutePinchEvents;

namespace Skelmoor;

public sealed partial class TwoFingerInputModule
{
    void ProcessTwoFingers()
    {
        var first = firstFinger;
        var second = secondFinger;
        bool isBeginning = !first.IsPinching || !second.IsPinching;
        var record = CreateOrGetPinchEvent(first);
        var other = CreateOrGetPinchEvent(second);
        var target = first.PinchDragTarget;
        if (target == null || target != second.PinchDragTarget)
        {
            // The second finger is on something else, so handle the first one alone.
            ProcessSingleFinger(first);
            return;
        }

        if (isBeginning)
        {
            CancelPress(record);
            CancelPress(other);
        }
        var between = first.Pinch(second, out float distance);
        record.Delta = between - record.Position;
        record.Position = between;
        var pinch = first.PinchEvent ?? new PinchEventData(record, distance);
        pinch.PointerData = record;
        pinch.PinchDistance = distance;
        first.PinchEvent = pinch;
        second.PinchEvent = pinch;
        if (!isBeginning)
        {
            target.Send(PinchHandler, pinch);
            target.Send(EventKinds.Drag, record);
            return;
        }
        if (record.IsDragging)
            target.Send(EventKinds.EndDrag, record);
        record.IsDragging = false;
        target.Send(BeginPinchHandler, pinch);
        target.Send(EventKinds.InitializePotentialDrag, record);
        target.Send(EventKinds.BeginDrag, record);
    }

    /// <summary>Returns the finger's pointer, and finds its pinch target if needed.</summary>
    PointerData CreateOrGetPinchEvent(FingerData finger)
    {
        if (finger.PinchEvent != null)
            return finger.PinchEvent.PointerData;
        var record = GetPointerData(finger);
        SetPinchTarget(finger, record);
        return record;
    }

    /// <summary>Ends a press without a click, because the pinch target takes over from a button inside it.</summary>
    static void CancelPress(PointerData record)
    {
        record.CanClick = false;
        record.PressHit = record.Hit;
        if (record.Pressed == null || record.Pressed == record.Hit.Object)
            return;
        record.Pressed.Send(EventKinds.PointerUp, record);
        record.Pressed = null;
    }

    /// <summary>Ends a pinch when a finger is lifted. The other finger continues as a drag.</summary>
    void EndPinches()
    {
        bool hasFirstEnded = firstFinger.JustEndedPinching, hasSecondEnded = secondFinger.JustEndedPinching;
        if (!hasFirstEnded && !hasSecondEnded)
            return;
        var ended = hasFirstEnded ? firstFinger : secondFinger;
        var left = hasFirstEnded ? secondFinger : firstFinger;
        var target = firstFinger.PinchDragTarget;
        var record = GetPointerData(firstFinger);
        firstFinger.StopPinching();
        secondFinger.StopPinching();
        target.Send(EndPinchHandler, new PinchEventData(record, 0));
        target.Send(EventKinds.EndDrag, record);
        if (hasFirstEnded && hasSecondEnded)
        {
            ResetFingers();
            return;
        }
        ended.Reset();
        // A listener may have opened a screen.
        if (left.IsDead)
            return;
        (firstFinger, secondFinger) = (left, ended);
        left.PinchEvent = new PinchEventData(GetPointerData(left), 0);
        target.Send(EventKinds.InitializePotentialDrag, left.PinchEvent.PointerData);
    }
}
