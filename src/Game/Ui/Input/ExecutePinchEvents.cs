namespace Skelmoor;

/// <summary>The pinch event kinds, sent like the engine's own.</summary>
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
