namespace Skelmoor;

/// <summary>Exposes an object's presses and clicks as events. Like any handler, this keeps them from the object's ancestors.</summary>
public sealed class PointerEvents : Component,
    IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler, IPointerClickHandler
{
    public delegate void PointerEvent(PointerData eventData);

    public event PointerEvent PointerDown = delegate { };
    public event PointerEvent PointerUp = delegate { };
    public event PointerEvent PointerEnter = delegate { };
    public event PointerEvent PointerExit = delegate { };
    public event PointerEvent PointerClick = delegate { };

    void IPointerDownHandler.OnPointerDown(PointerData pointer) => PointerDown(pointer);

    void IPointerUpHandler.OnPointerUp(PointerData pointer) => PointerUp(pointer);

    void IPointerEnterHandler.OnPointerEnter(PointerData pointer) => PointerEnter(pointer);

    void IPointerExitHandler.OnPointerExit(PointerData pointer) => PointerExit(pointer);

    void IPointerClickHandler.OnPointerClick(PointerData pointer) => PointerClick(pointer);
}
