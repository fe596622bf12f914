namespace Skelmoor.Engine;

/// <summary>The button or finger went down on the object, or on one of its children that doesn't care.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerData pointer);
}

/// <summary>The object that took the press gets its end, wherever the pointer is by then.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerData pointer);
}

/// <summary>Pressed and let go on the object.</summary>
public interface IPointerClickHandler
{
    void OnPointerClick(PointerData pointer);
}

/// <summary>The pointer came over the object or one of its children.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerData pointer);
}

public interface IPointerExitHandler
{
    void OnPointerExit(PointerData pointer);
}

/// <summary>The press may become a drag; a view that still glides stops here.</summary>
public interface IInitializePotentialDragHandler
{
    void OnInitializePotentialDrag(PointerData pointer);
}

public interface IBeginDragHandler
{
    void OnBeginDrag(PointerData pointer);
}

/// <summary>The nearest object that handles this takes all drags that begin on it or on its children.</summary>
public interface IDragHandler
{
    void OnDrag(PointerData pointer);
}

public interface IEndDragHandler
{
    void OnEndDrag(PointerData pointer);
}

/// <summary>Something that was dragged here was let go over the object.</summary>
public interface IDropHandler
{
    void OnDrop(PointerData pointer);
}

public interface IScrollHandler
{
    void OnScroll(PointerData pointer);
}
