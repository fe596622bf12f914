namespace Skelmoor;

/// <summary>
/// The game's standard button, in any colour and shape. Its content moves down while held, a glow marks it as worth pressing, and grey as
/// locked. <see cref="Buttons"/> creates them.
/// </summary>
public partial class GreenButton : Button
{
    /// <summary>Units by which the content moves down.</summary>
    const float MoveContentDistY = 3;

    const float RiseSeconds = 0.1f;

    static readonly Engine.Color hoverTint = Engine.Color.FromHex("fff6c81a");

    Rect? transformToMove;
    Tweener? riseTween;
    float contentOrigY;
    bool isHovered;

    /// <summary>The part that moves down; by default the first child.</summary>
    public Rect? TransformToMove
    {
        get => transformToMove;
        init => transformToMove = value;
    }

    /// <summary>The parent for the button's content, which moves down with it.</summary>
    public SceneObject Face => transformToMove?.Object ?? Object;

    /// <summary>The button's text. Throws if it only has a picture.</summary>
    public TextV2 Text
    {
        get => TextOrNull ?? throw new InvalidOperationException($"'{Object.Name}' has no text.");
        set => TextOrNull = value;
    }

    public TextV2? TextOrNull { get; private set; }

    /// <summary>The button's picture. Throws if it only has a text.</summary>
    public Image Icon
    {
        get => field ?? throw new InvalidOperationException($"'{Object.Name}' has no icon.");
        set;
    }

    /// <summary>The amount at the right end of a button with a price; null without one.</summary>
    public TextV2? AmountText { get; set; }

    public bool HasClickSound { get; init; } = true;

    /// <summary>Whether the button's owner moves the content, not the pointer.</summary>
    public bool ManualControl { get; set; }

    /// <summary>Whether content that is down stays down.</summary>
    public bool DenyContentUp { get; set; }

    /// <summary>Whether the content is lowered, as on a pressed button.</summary>
    public bool ContentDown { get; private set; }

    protected override void OnCreate()
    {
        var content = transformToMove ?? Object.Children.FirstOrDefault()?.RectOrNull;
        if (content != null)
            SetTransformToMove(content, moveContentUp: false);
        if (HasClickSound && Object.Get<OnClickSound>() == null)
            Object.Add<OnClickSound>();
    }

    /// <summary>Replaces the moving content. The new one must be at rest.</summary>
    /// <param name="moveContentUp">whether the old content moves up first</param>
    public void SetTransformToMove(Rect content, bool moveContentUp = true)
    {
        if (moveContentUp)
        {
            MoveContentUp();
            TweenUtils.KillAndNull(ref riseTween, complete: true);
        }

        transformToMove = content;
        contentOrigY = content.AnchoredPosition.Y;
    }

    public void MoveContentDown()
    {
        if (transformToMove == null)
            return;

        TweenUtils.KillAndNull(ref riseTween);
        ContentY = contentOrigY - MoveContentDistY;

        if (ContentDown)
            return;

        ContentDown = true;
        UpdateGlow();
    }

    public void MoveContentUp()
    {
        if (DenyContentUp || transformToMove == null || !ContentDown)
            return;

        ContentDown = false;
        // Unscaled, because windows also react during a pause.
        riseTween = Tweener.To(() => ContentY, y => ContentY = y, contentOrigY, RiseSeconds).On(TweenClock.Unscaled).LinkedTo(Object);
        UpdateGlow();
    }

    /// <summary>The height of the moving content, which must exist.</summary>
    float ContentY
    {
        get => transformToMove!.AnchoredPosition.Y;
        set => transformToMove!.AnchoredPosition = transformToMove.AnchoredPosition with { Y = value };
    }

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        if (!ManualControl && IsInteractable)
            MoveContentDown();
    }

    public override void OnPointerUp(PointerData pointer)
    {
        base.OnPointerUp(pointer);
        if (!ManualControl)
            MoveContentUp();
    }

    public override void OnPointerExit(PointerData pointer)
    {
        base.OnPointerExit(pointer);
        if (!ManualControl)
            MoveContentUp();
    }

    public override void OnPointerEnter(PointerData pointer)
    {
        base.OnPointerEnter(pointer);
        // If a held pointer returns, the button is pressed again, and the content must move down again.
        if (!ManualControl && State == SelectableState.Pressed)
            MoveContentDown();
    }

    protected override void Show(SelectableState state)
    {
        base.Show(state);
        // A button is slightly lighter under the mouse.
        bool wasHovered = isHovered;
        isHovered = state == SelectableState.Highlighted;
        if (isHovered != wasHovered && Image != null)
            Image.Mix = isHovered ? hoverTint : Engine.Color.Clear;
    }
}
