namespace Skelmoor;

/// <summary>Two fingers moving together or apart, or a wheel step that simulates them.</summary>
public sealed class PinchEventData(PointerData pointerData, float pinchDistance) : EventData
{
    /// <summary>The pointer of the first finger, or the mouse. During a pinch it is between the two fingers.</summary>
    public PointerData PointerData { get; set; } = pointerData;

    /// <summary>Distance between the fingers in pixels, not its change. The wheel starts at 0.</summary>
    public float PinchDistance { get; set; } = pinchDistance;

    public Vector2 PointBetweenFingers => PointerData.Position;
}

public interface IBeginPinchHandler
{
    void OnBeginPinch(PinchEventData eventData);
}

public interface IPinchHandler
{
    void OnPinch(PinchEventData eventData);
}

public interface IEndPinchHandler
{
    void OnEndPinch(PinchEventData eventData);
}
