namespace Skelmoor;

/// <summary>Takes over the button of its object, and brings one if there is none.</summary>
public abstract class TKButton : Component
{
    protected override void OnStart() => (Object.Get<Button>() ?? Object.Add<Button>()).Clicked = OnClick;

    protected virtual void OnClick() { }
}
