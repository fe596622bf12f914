namespace Skelmoor;

/// <summary>Exposes an object's drags as events. Its ancestors no longer receive them.</summary>
public sealed class DragEvents : Component, IBeginDragHandler, IInitializePotentialDragHandler, IDragHandler, IEndDragHandler
{
    public delegate void DragEvent(PointerData eventData);

    public event DragEvent BeginDrag = delegate { };
    public event DragEvent InitializePotentialDrag = delegate { };
    public event DragEvent Drag = delegate { };
    public event DragEvent EndDrag = delegate { };

    void IBeginDragHandler.OnBeginDrag(PointerData pointer) => BeginDrag(pointer);

    void IInitializePotentialDragHandler.OnInitializePotentialDrag(PointerData pointer) => InitializePotentialDrag(pointer);

    void IDragHandler.OnDrag(PointerData pointer) => Drag(pointer);

    void IEndDragHandler.OnEndDrag(PointerData pointer) => EndDrag(pointer);
}
