namespace Skelmoor;

/// <summary>Pages side by side in a scroll view, with arrows to the previous and next one.</summary>
public sealed class HorizontalSwitcher : Component
{
    const float MoveSeconds = 0.3f;

    Tweener? scrollTween;
    int currentChildIndex;

    /// <summary>
    /// The scroll view, whose content has one child per page. The content's width is the distance between the first and the last page.
    /// </summary>
    public required ScrollRect Scroll { get; init; }
    public required Button ArrowLeft { get; init; }
    public required Button ArrowRight { get; init; }

    /// <summary>Raised with the index of the page that the view starts moving to.</summary>
    public event Action<int> SwitchStart = delegate { };

    Rect Content => Scroll.Content;

    protected override void OnCreate()
    {
        ArrowLeft.Clicked = ArrowClickLeft;
        ArrowRight.Clicked = ArrowClickRight;
    }

    protected override void OnDisable() => TweenUtils.KillAndNull(ref scrollTween);

    public void ArrowClickLeft() => MoveTo(currentChildIndex - 1, animate: true);

    public void ArrowClickRight() => MoveTo(currentChildIndex + 1, animate: true);

    public int GetActiveChildCount() => Content.Object.Children.Count(child => child.Active);

    public bool IsTargetAvailable(int childIndex) => childIndex >= 0 && childIndex < GetActiveChildCount();

    /// <summary>Shows only arrows that lead to a page.</summary>
    public void CheckArrows()
    {
        ArrowLeft.Object.Active = IsTargetAvailable(currentChildIndex - 1);
        ArrowRight.Object.Active = IsTargetAvailable(currentChildIndex + 1);
    }

    public void MoveTo(int childIndex, bool animate)
    {
        if (!IsTargetAvailable(childIndex))
            return;

        currentChildIndex = childIndex;
        CheckArrows();

        int count = GetActiveChildCount();
        if (count <= 1)
            return;

        TweenUtils.KillAndNull(ref scrollTween);

        float targetX = -Content.SizeDelta.X * childIndex / (count - 1);
        if (animate)
            scrollTween = Tweener.To(GetX, SetX, targetX, MoveSeconds).WithEase(Ease.InOutQuart).LinkedTo(Object);
        else
            SetX(targetX);

        Log.SafeInvoke(SwitchStart, childIndex);
    }

    float GetX() => Content.AnchoredPosition.X;

    void SetX(float x) => Content.AnchoredPosition = Content.AnchoredPosition with { X = x };

    public void RebuildLayout() => Content.UpdateLayout();
}
