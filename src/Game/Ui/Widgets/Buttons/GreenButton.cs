namespace Skelmoor;

/// <summary>
/// The game's button, of whatever colour and shape. Its content sinks while it is held, a stripe of light says that it is worth pressing,
/// and grey that it is locked. <see cref="Buttons"/> makes them.
/// </summary>
public partial class GreenButton : Button
{
    /// <summary>Units by which the content sinks.</summary>
    const float MoveContentDistY = 3;

    const float SecondsToRise = 0.1f;

    static readonly Engine.Color hovered = Engine.Color.FromHex("fff6c81a");

    Rect? transformToMove;
    Motion? rise;
    float contentOrigY;
    bool isHovered;

    /// <summary>What sinks; the first child unless another is given.</summary>
    public Rect? TransformToMove
    {
        get => transformToMove;
        init => transformToMove = value;
    }

    /// <summary>What the button carries; things that are put on it sink along.</summary>
    public SceneObject Face => transformToMove?.Object ?? Object;

    /// <summary>The words on the button. Throws if it shows only a picture.</summary>
    public TextV2 Text
    {
        get => TextOrNull ?? throw new InvalidOperationException($"'{Object.Name}' has no text.");
        set => TextOrNull = value;
    }

    public TextV2? TextOrNull { get; private set; }

    public bool AddClickSound { get; init; } = true;

    /// <summary>Whether the button's owner moves the content, not the pointer.</summary>
    public bool ManualControl { get; set; }

    /// <summary>Whether content that is down stays down.</summary>
    public bool DenyContentUp { get; set; }

    public bool ContentDown { get; private set; }

    protected override void OnCreate()
    {
        if ((transformToMove ?? Object.Children.FirstOrDefault()?.RectOrNull) is { } content)
            SetTransformToMove(content, moveContentUp: false);
        if (AddClickSound && Object.Get<OnClickSound>() == null)
            Object.Add<OnClickSound>();
    }

    /// <summary>Takes another content, which must be at rest.</summary>
    /// <param name="moveContentUp">the old one rises first</param>
    public void SetTransformToMove(Rect content, bool moveContentUp = true)
    {
        if (moveContentUp)
        {
            MoveContentUp();
            TweenUtils.KillAndNull(ref rise, complete: true);
        }
        transformToMove = content;
        contentOrigY = content.AnchoredPosition.Y;
    }

    public void MoveContentDown()
    {
        if (transformToMove == null)
            return;
        TweenUtils.KillAndNull(ref rise);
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
        // Windows stay alive while the game's own time stands still.
        rise = Motion.To(() => ContentY, y => ContentY = y, contentOrigY, SecondsToRise).On(TweenClock.Unscaled).TiedTo(Object);
        UpdateGlow();
    }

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
        // A pointer that is still held may come back: then the face sinks again, and so must the content.
        if (!ManualControl && State == SelectableState.Pressed)
            MoveContentDown();
    }

    protected override void Show(SelectableState state)
    {
        base.Show(state);
        // A button under the mouse is a little lighter.
        bool wasHovered = isHovered;
        isHovered = state == SelectableState.Highlighted;
        if (isHovered != wasHovered && Image != null)
            Image.Mix = isHovered ? hovered : Engine.Color.Clear;
    }
}
