namespace Skelmoor.Engine;

/// <summary>Hears that the button or finger went down on the object, or on a child that doesn't handle this.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerData pointer);
}

/// <summary>Hears, on the object that took the press, that the button or finger went up, wherever that was.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerData pointer);
}

/// <summary>Hears that the object was clicked: the pointer went down on it, and up on it again.</summary>
public interface IPointerClickHandler
{
    void OnPointerClick(PointerData pointer);
}

/// <summary>Hears that the pointer came over the object or one of its children.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerData pointer);
}

public interface IPointerExitHandler
{
    void OnPointerExit(PointerData pointer);
}

/// <summary>Hears of a press that may become a drag. A view that still glides stops then.</summary>
public interface IInitializePotentialDragHandler
{
    void OnInitializePotentialDrag(PointerData pointer);
}

public interface IBeginDragHandler
{
    void OnBeginDrag(PointerData pointer);
}

/// <summary>Hears each move of a drag that began on the object, or on a child that doesn't handle this.</summary>
public interface IDragHandler
{
    void OnDrag(PointerData pointer);
}

public interface IEndDragHandler
{
    void OnEndDrag(PointerData pointer);
}

/// <summary>Hears that something was dragged here and let go over the object.</summary>
public interface IDropHandler
{
    void OnDrop(PointerData pointer);
}

public interface IScrollHandler
{
    void OnScroll(PointerData pointer);
}
