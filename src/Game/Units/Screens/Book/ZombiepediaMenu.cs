namespace Skelmoor;

/// <summary>
/// The encyclopedia as an open book. Pages can be dragged, tapped, or turned with the buttons and arrow keys. Two bookmarks lead to the
/// first page and to the next new enemy.
/// </summary>
[BundleMenu]
public sealed partial class ZombiepediaMenu : WindowMenu, IFrame, IMoveHandler
{
    const int MostLeaves = 5;

    /// <summary>The share of a turn at which a dragged page turns automatically.</summary>
    const float AutoFlipAt = 0.125f;

    /// <summary>How far the first or last page can be lifted, as a share of a turn.</summary>
    const float OutsideLift = 0.025f;

    /// <summary>In turns per second.</summary>
    const float Speed = 2.1f, FallSpeed = 0.6f;

    enum Leaf { Resting, Held, Turning, FallingBack }

    Leaf leaf;
    int destination;
    float grabbedAt;

    static ZombiepediaManager Book => ZombiepediaManager.Instance;

    /// <summary>Whether the lifted page is the first or last one, which can't turn.</summary>
    bool IsOutside => destination == Book.LastPage;

    public override void Show()
    {
        base.Show();
        int news = Book.GetNewUnitPage();
        Rest(news < 0 ? Book.LastPage : news);
    }

    protected override void OnDisable() => FpsManager.Instance.PopFps(nameof(ZombiepediaMenu));

    /// <summary>Turns to the spread with this left page, unless a page is moving.</summary>
    public void FastFlip(int newPage)
    {
        if (leaf != Leaf.Resting || newPage == Book.LastPage || newPage < 0 || newPage > Book.FinalSpread)
            return;
        Lift(Math.Sign(newPage - Book.LastPage), newPage);
        LetTurn();
    }

    /// <param name="direction">1 is towards the end</param>
    public void Turn(int direction) => FastFlip(Book.LastPage + 2 * direction);

    void Grab(int direction, float x)
    {
        if (leaf != Leaf.Resting)
            return;
        Lift(direction, Math.Clamp(Book.LastPage + 2 * direction, 0, Book.FinalSpread));
        leaf = Leaf.Held;
        grabbedAt = x;
        if (IsOutside)
            SoundManager.TryPlayOn<SoundsZombiepedia>(static it => it.PlayZombiepediaOutsidePage());
    }

    void Drag(float x)
    {
        if (leaf != Leaf.Held)
            return;
        leaves.Progress = Math.Clamp((grabbedAt - x) * leaves.Direction / (2 * ZombiepediaPage.Size.X), 0, IsOutside ? OutsideLift : 1);
        if (leaves.Progress > AutoFlipAt)
            LetTurn();
    }

    void Release()
    {
        if (leaf == Leaf.Held)
            leaf = Leaf.FallingBack;
    }

    /// <summary>Replaces the page with a leaf that can bend, and shows the one underneath.</summary>
    void Lift(int direction, int to)
    {
        int lifted = direction > 0 ? 1 : 0;
        destination = to;
        leaves.Direction = direction;
        leaves.Progress = 0;
        leaves.Enabled = true;
        leaves.Count = Math.Clamp(Math.Abs(to - Book.LastPage) / 2, 1, MostLeaves);
        leaves.Pages = (studio.Photograph(Book.LastPage + lifted), IsOutside ? null : studio.Photograph(to + 1 - lifted));
        if (IsOutside)
            halves[lifted].DestroyChildren();
        else
            ShowPage(to + lifted);
        FpsManager.Instance.PushHighFps(nameof(ZombiepediaMenu));
    }

    void LetTurn()
    {
        leaf = Leaf.Turning;
        SoundManager.TryPlayOn<SoundsZombiepedia>(it => it.PlayZombiepediaPageFlip(fastFlip: leaves.Count > 1));
    }

    public void OnMove(MoveData data)
    {
        if (data.Direction.X == 0)
            return;
        data.Use();
        Turn((int)data.Direction.X);
    }

    public void OnFrame()
    {
        if (leaf == Leaf.Turning)
        {
            leaves.Progress += Speed * Clock.Delta;
            if (leaves.Progress >= leaves.End)
                Rest(destination);
        }
        else if (leaf == Leaf.FallingBack)
        {
            leaves.Progress -= FallSpeed * Clock.Delta;
            if (leaves.Progress <= 0)
                Rest(Book.LastPage);
        }
    }

    void Rest(int page)
    {
        leaf = Leaf.Resting;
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
