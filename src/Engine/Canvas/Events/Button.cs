namespace Skelmoor.Engine;

/// <summary>Something to click.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    /// <summary>Raised by each click while the button reacts. Assigning replaces all who listened.</summary>
    public Action Clicked { get; set; } = delegate { };

    public virtual void OnPointerClick(PointerData pointer) => Click();

    public virtual void OnSubmit(EventData data) => Click();

    void Click()
    {
        if (Running && IsInteractable)
            Log.Guard(Clicked);
    }
}
