namespace Skelmoor;

/// <summary>A panel that unfolds from a gear button, and folds when the player presses anything else.</summary>
public sealed class DropDownMenu : Component, IFrameHandler
{
    const float RotationSeconds = 0.2f;

    bool optionsMenuCollapsed = true;
    bool isAnimating;
    Vector2 targetSize;
    Tweener? rotationTween;

    /// <summary>The gear button; its angle shows whether the panel is open.</summary>
    public required Button SettingsButton { get; init; }

    public required Rect Panel { get; init; }

    public bool AutoCollapseOnScreenPress { get; init; } = true;

    /// <summary>Whether the panel opens downwards instead of sideways.</summary>
    public bool OpensDownwards { get; init; } = true;

    /// <summary>Speed of opening and closing, in units per second.</summary>
    public float ResizeSpeed { get; init; } = 2000;

    public Vector2 CollapsedSize { get; private set; }
    public Vector2 OpenSize { get; private set; }
    public float CollapsedRotation { get; init; } = 90;
    public float OpenRotation { get; init; } = 45;

    public bool IsOpen => !optionsMenuCollapsed;

    protected override void OnCreate() => SettingsButton.Clicked += OpenCollapseMenu;

    protected override void OnStart()
    {
        // The panel is built open.
        OpenSize = Panel.Size;
        CollapsedSize = OpensDownwards ? new Vector2(OpenSize.X, 0) : new Vector2(0, OpenSize.Y);
        SetCollapsed();
    }

    /// <summary>Opens or closes the panel.</summary>
    public void OpenCollapseMenu() => MoveTo(collapsed: IsOpen);

    public void CollapseMenu()
    {
        if (IsOpen)
            MoveTo(collapsed: true);
    }

    void MoveTo(bool collapsed)
    {
        optionsMenuCollapsed = collapsed;
        targetSize = collapsed ? CollapsedSize : OpenSize;
        isAnimating = true;
        TweenUtils.KillAndNull(ref rotationTween);

        float angle = collapsed ? CollapsedRotation : OpenRotation;
        rotationTween = SettingsButton.Object.TweenAngle(angle, RotationSeconds).WithEase(Ease.InOutQuad);
    }

    /// <summary>Closes the panel without animation.</summary>
    public void SetCollapsed()
    {
        TweenUtils.KillAndNull(ref rotationTween);
        optionsMenuCollapsed = true;
        targetSize = CollapsedSize;
        Panel.Size = CollapsedSize;
        SettingsButton.Object.Angle = CollapsedRotation;
    }

    public void OnFrame()
    {
        if (isAnimating)
            Resize();
        if (AutoCollapseOnScreenPress && IsOpen && EventSystem.WasPointerPressed && !IsMenuTouched)
            CollapseMenu();
    }

    void Resize()
    {
        var remaining = targetSize - Panel.Size;
        float step = ResizeSpeed * Clock.DeltaTime;
        if (remaining.Length() > step)
        {
            Panel.Size += Vector2.Normalize(remaining) * step;
            return;
        }

        Panel.Size = targetSize;
        isAnimating = false;
    }

    bool IsMenuTouched
    {
        get
        {
            var touchedObject = PointerHit.At(Input.PointerPosition).Object;
            return touchedObject != null && (Object.Contains(touchedObject) || SettingsButton.Object.Contains(touchedObject));
        }
    }
}
