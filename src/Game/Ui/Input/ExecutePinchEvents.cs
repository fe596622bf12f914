namespace Skelmoor;

/// <summary>The kinds of pinch events, to be sent as the engine's own kinds are.</summary>
public static class ExecutePinchEvents
{
    public static EventFunction<IBeginPinchHandler> BeginPinchHandler { get; } = BeginPinch;
    public static EventFunction<IPinchHandler> PinchHandler { get; } = Pinch;
    public static EventFunction<IEndPinchHandler> EndPinchHandler { get; } = EndPinch;

    public static void BeginPinch(IBeginPinchHandler handler, EventData eventData) =>
        handler.OnBeginPinch(eventData.As<PinchEventData>());

    public static void Pinch(IPinchHandler handler, EventData eventData) => handler.OnPinch(eventData.As<PinchEventData>());

    public static void EndPinch(IEndPinchHandler handler, EventData eventData) => handler.OnEndPinch(eventData.As<PinchEventData>());
}
