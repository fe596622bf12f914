namespace Skelmoor;

/// <summary>A spinner over a darkened screen, shown while waiting for a service's response.</summary>
public sealed class WaitingIndicator : Component
{
    const float SecondsPerTurn = 1.2f;
    const string Name = "waiting";

    Graphic fadeFg = null!;
    SceneObject wheel = null!;
    Tweener? spinTween;

    /// <summary>Adds a spinner over a screen, hidden at first.</summary>
    public static WaitingIndicator Add(SceneObject screen) => screen.AddStretched(Name).Object.Add<WaitingIndicator>();

    /// <summary>Whether a spinner covers this element. Its fade only blocks pointers, not keys.</summary>
    public static bool Covers(SceneObject element)
    {
        for (var node = element; node != null; node = node.ParentOrNull)
        {
            if (node.FindChild(Name)?.Get<WaitingIndicator>() is { wheel.Active: true })
                return true;
        }

        return false;
    }

    protected override void OnCreate()
    {
        fadeFg = Object.AddFade();
        wheel = Object.AddIcon("bus/BusWheels1", TextAnchor.MiddleCenter, 0, 0, scale: 1.5f).Object;
        Hide();
    }

    public void Show()
    {
        fadeFg.Object.Active = true;
        wheel.Active = true;
        spinTween ??= wheel.TweenAngle(-360, SecondsPerTurn).WithEase(Ease.Linear).WithLoops().On(TweenClock.Unscaled);
    }

    public void Hide()
    {
        TweenUtils.KillAndNull(ref spinTween);
        fadeFg.Object.Active = false;
        wheel.Active = false;
    }
}
