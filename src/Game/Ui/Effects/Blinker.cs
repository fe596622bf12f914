namespace Skelmoor;

/// <summary>Flashes the picture or figure of its object white.</summary>
public class Blinker : Component
{
    const float Seconds = 0.3f;

    Tweener? tweener;

    /// <summary>Colour blended over the object by its opacity.</summary>
    protected Color Mix
    {
        get => Object.Get<Image>()?.Mix ?? Object.Get<Renderer>()?.Mix ?? Color.Clear;
        set
        {
            if (Object.Get<Image>() is { } image)
                image.Mix = value;
            else if (Object.Get<Renderer>() is { } renderer)
                renderer.Mix = value;
        }
    }

    /// <summary>Flashes once. A call during a flash restarts it.</summary>
    public void Blink()
    {
        if (tweener != null)
        {
            tweener.Restart();
            return;
        }

        Mix = Color.White;
        tweener = Tweener.To(() => Mix, value => Mix = value, Colors.TransparentWhite, Seconds).LinkedTo(Object)
            .OnKill(() => tweener = null);
    }

    protected bool IsBlinking => tweener != null;
}
