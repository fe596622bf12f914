namespace Skelmoor.Debugging;

/// <summary>Zooms the content of a view with two fingers. The point between them stays in place.</summary>
sealed class PinchZoom : Component, IBeginPinchHandler, IPinchHandler
{
    /// <summary>Change of finger distance, in pixels, that doubles the zoom.</summary>
    const float DoublingDistance = 400;

    float startDistance;
    float startScale;

    public required Rect Content { get; init; }

    public void OnBeginPinch(PinchEventData eventData)
    {
        startDistance = eventData.PinchDistance;
        startScale = Content.Object.Scale.X;
    }

    public void OnPinch(PinchEventData eventData)
    {
        float scale = startScale * MathF.Pow(2, (eventData.PinchDistance - startDistance) / DoublingDistance);
        scale = Math.Clamp(scale, 0.5f, 3);

        if (!Matrix3x2.Invert(Object.World, out var inverse))
            return;

        var camera = Object.CanvasCamera;
        var pinchCenter = Vector2.Transform(camera.ToWorld(eventData.PointBetweenFingers), inverse);
        var pivot = new Vector2(Content.Object.Position.X, Content.Object.Position.Y);

        // scaling moves everything but the pivot, so the point between the fingers is moved back
        float growth = scale / Content.Object.Scale.X;
        Content.AnchoredPosition += (pinchCenter - pivot) * (1 - growth);
        Content.Object.Scale = new Vector2(scale);
    }
}
