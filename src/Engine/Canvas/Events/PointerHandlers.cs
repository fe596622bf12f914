namespace Skelmoor.Engine;

/// <summary>Called when the button or finger goes down on the object, or on a child that doesn't handle this.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerData pointer);
}

/// <summary>Called on the pressed object when the button or finger goes up anywhere.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerData pointer);
}

/// <summary>Called when the object is clicked: pressed and released on it.</summary>
public interface IPointerClickHandler
{
    void OnPointerClick(PointerData pointer);
}

/// <summary>Called when the pointer enters the object or one of its children.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerData pointer);
}

public interface IPointerExitHandler
{
    void OnPointerExit(PointerData pointer);
}

/// <summary>Called on a press that may become a drag. A gliding scroll view stops then.</summary>
public interface IInitializePotentialDragHandler
{
    void OnInitializePotentialDrag(PointerData pointer);
}

public interface IBeginDragHandler
{
    void OnBeginDrag(PointerData pointer);
}

/// <summary>Called on each move of a drag that began on the object, or on a child that doesn't handle this.</summary>
public interface IDragHandler
{
    void OnDrag(PointerData pointer);
}

public interface IEndDragHandler
{
    void OnEndDrag(PointerData pointer);
}

public interface IScrollHandler
{
    void OnScroll(PointerData pointer);
}
