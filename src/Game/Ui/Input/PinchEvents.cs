namespace Skelmoor;

/// <summary>Exposes an object's pinches as events.</summary>
public sealed class PinchEvents : Component, IBeginPinchHandler, IPinchHandler, IEndPinchHandler
{
    public delegate void PinchEvent(PinchEventData eventData);

    public event PinchEvent BeginPinch = delegate { };
    public event PinchEvent Pinch = delegate { };
    public event PinchEvent EndPinch = delegate { };

    void IBeginPinchHandler.OnBeginPinch(PinchEventData eventData) => BeginPinch(eventData);

    void IPinchHandler.OnPinch(PinchEventData eventData) => Pinch(eventData);

    void IEndPinchHandler.OnEndPinch(PinchEventData eventData) => EndPinch(eventData);
}
