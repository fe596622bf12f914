namespace Skelmoor;

/// <summary>Two fingers that move together or apart, or a turn of the wheel that stands for them.</summary>
public sealed class PinchEventData(PointerData pointerData, float pinchDistance) : EventData
{
    /// <summary>The pointer of the first finger, or the mouse. While two fingers pinch it stands between them.</summary>
    public PointerData PointerData { get; set; } = pointerData;

    /// <summary>Pixels between the fingers, not their change. The wheel starts at 0.</summary>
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
