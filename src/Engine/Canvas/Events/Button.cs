namespace Skelmoor.Engine;

public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    /// <summary>Called on each click while the button is interactable. Assigning replaces all listeners.</summary>
    public Action? Clicked { get; set; }

    public virtual void OnPointerClick(PointerData pointer) => Click();

    public virtual void OnSubmit(EventData data) => Click();

    /// <summary>Does the same as a click, if the button is interactable.</summary>
    public void Click()
    {
        if (IsActiveInScene && IsInteractable && Clicked != null)
            Log.SafeInvoke(Clicked);
    }
}
