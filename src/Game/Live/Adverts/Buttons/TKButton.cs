namespace Skelmoor;

/// <summary>Handles clicks on its object's button. If the object has none, it gets one.</summary>
public abstract class TKButton : Component
{
    protected override void OnStart() => (Object.Get<Button>() ?? Object.Add<Button>()).Clicked = OnClick;

    protected virtual void OnClick() { }
}
