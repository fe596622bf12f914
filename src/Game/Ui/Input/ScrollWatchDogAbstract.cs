namespace Skelmoor;

/// <summary>Requests the high frame rate from the first touch of a scroll view until the view stops moving.</summary>
public abstract class ScrollWatchDogAbstract : Component, IFrameHandler
{
    static int idGenerator;

    bool isPointerDown;
    bool isDragging;
    bool didPushFps;
    string fpsSender = "";

    protected abstract Vector2 GetScrollVelocity();

    protected override void OnCreate()
    {
        idGenerator++;
        fpsSender = GetType().Name + idGenerator;

        var pointerEvents = Object.GetOrAdd<PointerEvents>();
        pointerEvents.PointerDown += OnPointerDown;
        pointerEvents.PointerUp += OnPointerUp;

        var dragEvents = Object.GetOrAdd<DragEvents>();
        dragEvents.BeginDrag += OnScrollViewBeginDrag;
        dragEvents.EndDrag += OnScrollViewEndDrag;
    }

    protected override void OnDisable()
    {
        isPointerDown = false;
        isDragging = false;
        PopFps();
    }

    public void OnFrame() => PopFpsIfIdle();

    void OnPointerDown(PointerData eventData)
    {
        isPointerDown = true;
        PushFps();
    }

    void OnPointerUp(PointerData eventData)
    {
        isPointerDown = false;
        PopFpsIfIdle();
    }

    void OnScrollViewBeginDrag(PointerData eventData)
    {
        isDragging = true;
        PushFps();
    }

    void OnScrollViewEndDrag(PointerData eventData)
    {
        isDragging = false;
        PopFpsIfIdle();
    }

    void PushFps()
    {
        if (didPushFps)
            return;

        FpsManager.Instance.PushHighFps(fpsSender);
        didPushFps = true;
    }

    void PopFps()
    {
        if (!didPushFps)
            return;

        FpsManager.Instance.PopFps(fpsSender);
        didPushFps = false;
    }

    void PopFpsIfIdle()
    {
        if (didPushFps && NeedPopFps())
            PopFps();
    }

    bool NeedPopFps() => !isPointerDown && !isDragging && GetScrollVelocity() == default;
}

/// <summary>Requests the high frame rate while a <see cref="ScrollRect"/> is touched or moves.</summary>
public sealed class ScrollRectWatchDog : ScrollWatchDogAbstract
{
    protected override Vector2 GetScrollVelocity() => Object.Get<ScrollRect>()?.Velocity ?? default;
}

/// <summary>Requests the high frame rate while an <see cref="InverseScrollRect"/> is touched or moves.</summary>
public sealed class InverseScrollRectWatchDog : ScrollWatchDogAbstract
{
    protected override Vector2 GetScrollVelocity() => Object.Get<InverseScrollRect>()?.Velocity ?? default;
}
