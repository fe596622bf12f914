namespace Skelmoor;

/// <summary>
/// The encyclopedia as an open book. Pages can be dragged, tapped, or turned with the buttons and arrow keys. Two bookmarks lead to the
/// first page and to the next new enemy.
/// </summary>
[BundleMenu]
public sealed partial class ZombiepediaMenu : WindowMenu, IFrameHandler, IMoveHandler
{
    /// <summary>
    /// The maximum number of leaves that turn together. Each one darkens and lightens the page below, and more than three such flashes per
    /// second could cause a seizure.
    /// </summary>
    const int MaxLeaves = 3;

    /// <summary>The speed of pages that aren't dragged, in turns per second.</summary>
    const float DefaultSpeed = 2.1f;

    /// <summary>
    /// The seconds after a turn in which the next pages appear without a movement. The photos on turning leaves make much of the book darker
    /// and lighter, which would flash dangerously if leaf after leaf turned.
    /// </summary>
    const double HurrySeconds = 1;

    enum LeafState { Resting, Held, Moving }

    LeafState leafState;

    /// <summary>The speed of moving leaves, in turns per second. Negative if they return to where they lay.</summary>
    float leafSpeed;

    double lastTurnTime = double.MinValue;

    /// <summary>The left page of the spread to which the lifted page turns.</summary>
    int destination;

    static ZombiepediaManager Book => ZombiepediaManager.Instance;

    /// <summary>Whether the lifted page is the first or last one, which can't turn.</summary>
    bool IsEndPage => destination == Book.LastPage;

    public override void Show()
    {
        base.Show();

        int pageCount = Book.GetAllPages().Count;
        if (Book.LastPage >= pageCount)
            Log.Warning($"Detected that last page {Book.LastPage} >= infos.count {pageCount}");

        int newPage = Book.GetNewUnitPage();
        FlipToPage(newPage < 0 ? Book.LastPage : newPage);
    }

    protected override void OnDisable() => FpsManager.Instance.PopFps(nameof(ZombiepediaMenu));

    /// <summary>Turns to the spread with this left page, unless a page is moving. If the player is in a hurry, nothing moves.</summary>
    public void FastFlip(int newPage)
    {
        if (leafState != LeafState.Resting || newPage == Book.LastPage || newPage < 0 || newPage > Book.FinalLeftPage)
            return;

        bool isHurried = Clock.Unscaled - lastTurnTime < HurrySeconds;
        lastTurnTime = Clock.Unscaled;
        if (isHurried)
        {
            PlayFlipSound(fastFlip: false);
            FlipToPage(newPage);
            return;
        }

        Lift(Math.Sign(newPage - Book.LastPage), newPage);
        AutoFlip(DefaultSpeed);
    }

    /// <param name="direction">1 is towards the end</param>
    public void TurnPage(int direction) => FastFlip(Book.LastPage + 2 * direction);

    /// <summary>Plays a sound if this page can't turn, because it is the first or last one.</summary>
    void OnPagePressed(int direction)
    {
        bool isEndPage = direction > 0 ? Book.LastPageReached() : Book.FirstPageReached();
        if (isEndPage && leafState == LeafState.Resting)
            SoundManager.TryPlayOn<SoundsZombiepedia>(it => it.PlayZombiepediaOutsidePage());
    }

    /// <summary>Replaces the page with a leaf that can bend, and shows the one underneath.</summary>
    void Lift(int direction, int to)
    {
        // 0 is the left page of a spread, 1 the right one.
        int liftedSide = direction > 0 ? 1 : 0;
        int oppositeSide = 1 - liftedSide;

        destination = to;
        leaves.Direction = direction;
        leaves.Progress = 0;
        leaves.Enabled = true;
        leaves.Count = Math.Clamp(Math.Abs(to - Book.LastPage) / 2, 1, MaxLeaves);

        var front = pageCamera.RenderPage(Book.LastPage + liftedSide);
        var back = IsEndPage ? null : pageCamera.RenderPage(to + oppositeSide);
        leaves.Pages = (front, back);

        if (IsEndPage)
            halves[liftedSide].DestroyChildren();
        else
            ShowPage(to + liftedSide);

        FpsManager.Instance.PushHighFps(nameof(ZombiepediaMenu));
    }

    /// <summary>Lets the lifted page turn by itself, or fall back if the speed is negative.</summary>
    void AutoFlip(float speed)
    {
        leafState = LeafState.Moving;
        leafSpeed = speed;

        // Several leaves are heard one by one, as they come down.
        if (leaves.Count == 1)
            PlayFlipSound(fastFlip: false);
    }

    static void PlayFlipSound(bool fastFlip) =>
        SoundManager.TryPlayOn<SoundsZombiepedia>(it => it.PlayZombiepediaPageFlip(fastFlip));

    public void OnMove(MoveData data)
    {
        if (data.Direction.X == 0)
            return;

        data.Use();

        // A held key turns the pages no faster than leaves move, so that the player can stop at the right one.
        bool isHeld = !Input.IsPressed(Key.Left) && !Input.IsPressed(Key.Right);
        if (!isHeld || Clock.Unscaled - lastTurnTime >= 1 / DefaultSpeed)
            TurnPage((int)data.Direction.X);
    }

    public void OnFrame()
    {
        FollowPointer();
        if (leafState == LeafState.Moving)
            MoveLeaves();
    }

    void MoveLeaves()
    {
        int landedBefore = leaves.LandedCount;
        // Unscaled, because no click turns another page until this one has landed, and slow frames would make it slower.
        leaves.Progress = Math.Clamp(leaves.Progress + leafSpeed * Clock.UnscaledDeltaTime, 0, leaves.End);
        if (leaves.Count > 1 && leaves.LandedCount > landedBefore)
            PlayFlipSound(fastFlip: true);

        bool isTurning = leafSpeed > 0;
        float target = isTurning ? leaves.End : 0;
        if (leaves.Progress != target)
            return;

        if (nowPointerDown)
            leafState = LeafState.Held;
        else
            FlipToPage(isTurning ? destination : Book.LastPage);
    }

    /// <summary>Opens the book at this left page, without animation.</summary>
    void FlipToPage(int page)
    {
        leafState = LeafState.Resting;
        leaves.Enabled = false;
        FpsManager.Instance.PopFps(nameof(ZombiepediaMenu));
        Book.NavigateToPage(page);
        ShowPage(Book.LastPage);
        ShowPage(Book.LastPage + 1);

        bookmarkFirstPage.Object.Active = !Book.FirstPageReached();
        leftButton.Object.Active = !Book.FirstPageReached();
        rightButton.Object.Active = !Book.LastPageReached();
        bookmarkNewPage.Object.Active = Book.HaveNotVisitedUnits;
        notificationNewUnits.Text = $"{Book.NotVisitedUnits.Count}";
    }
}
