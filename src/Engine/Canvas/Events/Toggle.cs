namespace Skelmoor.Engine;

/// <summary>A switch that each click flips. In a group, turning one on turns the others off.</summary>
public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    bool isOn;
    ToggleGroup? group;

    /// <summary>The check mark, which is only visible while the toggle is on.</summary>
    public Graphic? Checkmark { get; set; }

    public Action<bool>? ValueChanged { get; set; }

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (SetIsOn(value) && ValueChanged != null)
                Log.SafeInvoke(ValueChanged, isOn);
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

    public void SetIsOnWithoutNotify(bool value) => SetIsOn(value);

    /// <returns>whether the state changed</returns>
    bool SetIsOn(bool on)
    {
        bool mustStayOn = !on && group != null && group.MustStayOn(this);
        if (isOn == on || mustStayOn)
            return false;

        isOn = on;
        UpdateCheckmark();

        if (on)
            group?.TurnOffOthers(this);

        return true;
    }

    void UpdateCheckmark()
    {
        if (Checkmark != null)
            Checkmark.Enabled = isOn;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateCheckmark();
    }

    protected override void OnDestroy() => Group = null;

    public virtual void OnPointerClick(PointerData pointer) => Flip();

    public virtual void OnSubmit(EventData data) => Flip();

    void Flip()
    {
        if (IsActiveInScene && IsInteractable)
            IsOn = !IsOn;
    }
}
