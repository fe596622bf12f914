namespace Skelmoor;

/// <summary>Handles clicks on its object's button, which is added if missing.</summary>
public abstract class TKButton : Component
{
    protected override void OnStart() => (Object.Get<Button>() ?? Object.Add<Button>()).Clicked = OnClick;

    protected virtual void OnClick() { }
}
