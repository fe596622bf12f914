namespace Skelmoor;

/// <summary>
/// A window that shows one of many pages. The player moves to a neighbour with a drag, an arrow button or an arrow key. Three pages are
/// reused in turn; derived classes fill them.
/// </summary>
public abstract class WindowSwitchMenu : WindowMenu, IMoveHandler
{
    public const float SwitchTime = 0.3f;

    /// <summary>Minimum drag that switches to the neighbour, and maximum drag if there is none.</summary>
    public const float DistanceToSwitchCard = 12, RubberDistance = 63;

    /// <summary>
    /// The seconds after a switch in which the next page appears in place. If it slid in, too, pages would pass as fast as the player clicks,
    /// and more than three per second flash dangerously.
    /// </summary>
    const double HurrySeconds = 0.5;

    /// <summary>The left, the current and the right page.</summary>
    CommonContent[] pages = [];

    Rect contentsPlace = null!;
    SwitchMenuScroll swipeHandler = null!;
    Button leftSwitchArrow = null!, rightSwitchArrow = null!;
    Tweener? swipeTween;
    double lastSwitchTime = double.MinValue;

    /// <summary>Whether drags are ignored. The arrow buttons still work.</summary>
    public bool SwipeDeny { get; protected set; }

    protected CommonContent LeftContent => pages[0];
    protected CommonContent CurrentContent => pages[1];
    protected CommonContent RightContent => pages[2];

    /// <summary>Parent of the pages and arrow buttons, in the middle of the screen.</summary>
    protected SceneObject Sheet { get; private set; } = null!;

    /// <summary>Distance between the middles of two pages. The arrow buttons are halfway.</summary>
    protected abstract float DistanceBetweenContent { get; }

    string FpsSenderName => $"{nameof(WindowSwitchMenu)}_{MenuName}";

    /// <summary>Offset of the pages to the right.</summary>
    float Offset
    {
        get => contentsPlace.AnchoredPosition.X;
        set
        {
            contentsPlace.AnchoredPosition = new Vector2(value, 0);

            foreach (var (index, page) in pages.Index())
            {
                float distance = Math.Abs(index - 1 + value / DistanceBetweenContent);
                page.SetDistanceFromCenter(Math.Min(1, distance));
            }
        }
    }

    /// <summary>Adds an empty page in the middle of its parent.</summary>
    protected abstract CommonContent AddContent(SceneObject parent);

    protected virtual bool CanMoveLeft() => swipeHandler.IsEnabled;

    protected virtual bool CanMoveRight() => swipeHandler.IsEnabled;

    /// <summary>Called when the pages have swapped roles.</summary>
    protected virtual void OnActiveContentSwitched() { }

    /// <summary>Called when the pages have stopped moving. Overrides must call the base method.</summary>
    protected virtual void InitContentAfterMove() => FpsManager.Instance.PopFps(FpsSenderName);

    protected override void Build(SceneObject content)
    {
        Sheet = content.AddSheet();
        swipeHandler = Sheet.Add<SwitchMenuScroll>();
        swipeHandler.OnFlick += (_, delta) => Drag(delta.X);
        swipeHandler.OnFlickEnded += EndDrag;
        swipeHandler.IsEnabledChanged += _ => UpdateNeighbours();

        contentsPlace = Sheet.AddRect("pages", TextAnchor.MiddleCenter, 0, 0, 0, 0);
        pages = [CreatePage(), CreatePage(), CreatePage()];

        leftSwitchArrow = Sheet.AddPreviousButton(TextAnchor.MiddleCenter, -DistanceBetweenContent / 2 - 11, -9);
        rightSwitchArrow = Sheet.AddNextButton(TextAnchor.MiddleCenter, DistanceBetweenContent / 2 + 11, -9);
        leftSwitchArrow.Clicked = () => MoveBy(step: -1);
        rightSwitchArrow.Clicked = () => MoveBy(step: 1);

        FullscreenCloseButtonClicked = RaiseMenuClosed;
        ArrangePages();
    }

    CommonContent CreatePage()
    {
        var page = AddContent(contentsPlace.Object);
        page.SwipeHandler = swipeHandler;
        page.OnContentClosed += RaiseMenuClosed;
        return page;
    }

    void ArrangePages()
    {
        foreach (var (index, page) in pages.Index())
        {
            var rect = page.Object.Rect;
            rect.AnchoredPosition = rect.AnchoredPosition with { X = (index - 1) * DistanceBetweenContent };
            page.Object.GetOrAdd<CanvasGroup>().Interactable = page == CurrentContent;
        }

        CurrentContent.Object.Active = true;
        CurrentContent.Object.SiblingIndex = int.MaxValue;
    }

    void UpdateNeighbours()
    {
        SetSideVisible(CanMoveLeft(), LeftContent, leftSwitchArrow);
        SetSideVisible(CanMoveRight(), RightContent, rightSwitchArrow);

        // A player who turns the pages with Enter goes on with the other arrow.
        if (EventSystem.Selected == rightSwitchArrow.Object && !rightSwitchArrow.Object.Active)
            EventSystem.SelectTemporarily(leftSwitchArrow.Object);
        else if (EventSystem.Selected == leftSwitchArrow.Object && !leftSwitchArrow.Object.Active)
            EventSystem.SelectTemporarily(rightSwitchArrow.Object);

        static void SetSideVisible(bool isVisible, CommonContent page, Button arrow)
        {
            page.Object.Active = isVisible;
            arrow.Object.Active = isVisible;
        }
    }

    public override void Show()
    {
        TweenUtils.KillAndNull(ref swipeTween);
        Offset = 0;
        swipeHandler.IsEnabled = true;
        UpdateNeighbours();
        base.Show();
    }

    protected override void ShowCompleted()
    {
        base.ShowCompleted();
        CurrentContent.Activate();
    }

    public override void Hide()
    {
        // The pages may still be moving.
        TweenUtils.KillAndNull(ref swipeTween);
        InitContentAfterMove();
        CurrentContent.Deactivate();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        FpsManager.Instance.PopFps(FpsSenderName);
        base.OnDestroy();
    }

    public void OnMove(MoveData data)
    {
        int step = (int)data.Direction.X;
        if (step == 0 || !CanMove(isLeft: step < 0))
            return;

        data.Use();
        MoveBy(step);
    }

    bool CanMove(bool isLeft) => isLeft ? CanMoveLeft() : CanMoveRight();

    void Drag(float delta)
    {
        if (swipeTween != null || SwipeDeny || !IsShowCompleted)
            return;

        if (CanMove(isLeft: delta > 0))
        {
            Offset += delta;
            return;
        }

        // There is no neighbour on that side, but the pages still follow the pointer back to the middle.
        float moveToMiddle = Math.Clamp(-Offset, Math.Min(0, delta), Math.Max(0, delta));
        Offset += moveToMiddle;

        // From there, they follow less and less: by as many percent as units remain.
        float remaining = Math.Max(0, RubberDistance - Math.Abs(Offset));
        Offset += Math.Clamp((delta - moveToMiddle) * remaining / 100, -remaining, remaining);
    }

    void EndDrag()
    {
        if (SwipeDeny)
            return;

        if (Offset > DistanceToSwitchCard && CanMoveLeft())
            MoveBy(step: -1);
        else if (Offset < -DistanceToSwitchCard && CanMoveRight())
            MoveBy(step: 1);
        else
            MoveBy(step: 0);
    }

    /// <param name="step">-1 for the left page, 1 for the right one, 0 for the current one</param>
    void MoveBy(int step)
    {
        if (swipeTween != null || !IsShowCompleted)
            return;

        if (step != 0)
            SwapPages(step);

        // A vertical drag hasn't moved the pages, so there is no animation to wait for.
        if (step == 0 && Offset == 0)
        {
            InitContentAfterMove();
            return;
        }

        FpsManager.Instance.PushHighFps(FpsSenderName);

        // Unscaled, because no other move begins until this one has ended, and slow frames would make it longer.
        swipeTween = Tweener.To(() => Offset, offset => Offset = offset, 0, SwitchTime)
            .On(TweenClock.Unscaled).LinkedTo(Object).OnComplete(() =>
        {
            swipeTween = null;
            InitContentAfterMove();

            if (step == 0)
                return;

            Unlock();
            CurrentContent.Activate();
        });
    }

    /// <summary>Makes a neighbour the current page. The pages don't visibly move yet, unless the player is in a hurry.</summary>
    void SwapPages(int step)
    {
        SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());
        CurrentContent.Deactivate();
        Lock();

        // The page on the far side is reused as the next neighbour.
        pages = step < 0 ? [RightContent, LeftContent, CurrentContent] : [CurrentContent, RightContent, LeftContent];
        OnActiveContentSwitched();
        UpdateNeighbours();
        ArrangePages();

        bool isHurried = Clock.Unscaled - lastSwitchTime < HurrySeconds;
        lastSwitchTime = Clock.Unscaled;
        Offset = isHurried ? 0 : Offset + step * DistanceBetweenContent;
    }
}
