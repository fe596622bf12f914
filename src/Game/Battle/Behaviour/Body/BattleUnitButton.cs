namespace Skelmoor;

/// <summary>The button over a unit that starts its special action.</summary>
public sealed class BattleUnitButton : Component
{
    public enum Type { None, Grenade, Chopper }

    /// <summary>Draw order: in front of bars and signs, behind speech balloons.</summary>
    const int DrawOrder = 2;

    Button button = null!;

    public event Action Clicked = delegate { };

    protected override void OnCreate()
    {
        // Without a window there is no camera, and nobody to click the button.
        if (GameController.Instance.BattleEffects.Camera is { } camera)
            Object.Add(new Canvas { IsWorldSpace = true, Camera = camera, Order = DrawOrder });

        button = Object.Add(new Button { Clicked = () => Clicked() });
    }

    public void Init(Type buttonType)
    {
        if (Object.Canvas == null)
            return;

        string picture = "ui/unit-button-" + buttonType;
        Object.GetOrAdd<Image>().SetSprite(Assets.GetSprite(picture));
        button.Sprites = button.Sprites with { Pressed = Assets.GetSprite(picture + "Tap") };
    }

    public void Toggle(bool active) => Object.Active = active;
}
