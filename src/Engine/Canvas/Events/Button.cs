namespace Skelmoor.Engine;

public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    /// <summary>Called by each click while the button reacts. Assigning replaces all listeners.</summary>
    public Action? Clicked { get; set; }

    public virtual void OnPointerClick(PointerData pointer) => Press();

    public virtual void OnSubmit(EventData data) => Press();

    /// <summary>Does what a click does, if the button reacts.</summary>
    public void Press()
    {
        if (Running && IsInteractable && Clicked != null)
            Log.Guard(Clicked);
    }
}
