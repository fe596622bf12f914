namespace Skelmoor.Engine;

/// <summary>A switch that each click flips. In a group, turning one on turns the others off.</summary>
public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    bool isOn;
    ToggleGroup? group;

    /// <summary>The check mark, which is only visible while the toggle is on.</summary>
    public Graphic? Mark { get; set; }

    public Action<bool>? ValueChanged { get; set; }

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (Turn(value) && ValueChanged != null)
                Log.Guard(ValueChanged, isOn);
        }
    }

    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Leave(this);
            group = value;
            group?.Join(this);
        }
    }

    public void SetIsOnWithoutNotify(bool value) => Turn(value);

    /// <returns>whether the state changed</returns>
    bool Turn(bool on)
    {
        bool mustStayOn = !on && group != null && group.Needs(this);
        if (isOn == on || mustStayOn)
            return false;
        isOn = on;
        ShowMark();
        if (on)
            group?.TurnOffOthers(this);
        return true;
    }

    void ShowMark()
    {
        if (Mark != null)
            Mark.Enabled = isOn;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowMark();
    }

    protected override void OnDestroy() => Group = null;

    public virtual void OnPointerClick(PointerData pointer) => Flip();

    public virtual void OnSubmit(EventData data) => Flip();

    void Flip()
    {
        if (Running && IsInteractable)
            IsOn = !IsOn;
    }
}
