namespace Skelmoor.Tests;

public sealed class ElementsTests : EngineTest
{
    /// <summary>The cells of the members, three in a row: "column,row" from the upper left.</summary>
    [Theory]
    [InlineData(7, GridCorner.UpperLeft, "2,0 1,0 0,0 2,1 1,1 0,1 0,2")]
    [InlineData(2, GridCorner.UpperLeft, "1,0 0,0")]
    [InlineData(2, GridCorner.UpperRight, "0,0 1,0")]
    [InlineData(6, GridCorner.UpperRight, "0,0 1,0 2,0 0,1 1,1 2,1")]
    public void Rows_of_the_reversed_grid_fill_towards_the_start_corner(int memberCount, GridCorner corner, string cells)
    {
        var grid = new SceneObject("grid").Add(new GridLayoutGroupReverse
        {
            StartCorner = corner,
            Constraint = GridConstraint.FixedColumnCount,
            ConstraintCount = 3,
            CellSize = new(10),
        });
        grid.Rect.SizeDelta = new(30);
        grid.Rect.Pivot = new(0, 1);

        for (int i = 0; i < memberCount; i++)
            new SceneObject("cell", grid.Object).Add<Rect>();

        Frames(1);
        var positions = grid.Object.Children.Select(cell => cell.Rect.ToWorld(new(0.5f)) / 10);
        Assert.Equal(cells, string.Join(' ', positions.Select(position => $"{position.X - 0.5f},{-position.Y - 0.5f}")));
    }

    [Fact]
    public void The_interface_keeps_a_whole_number_zoom_when_the_window_changes()
    {
        var game = new SceneObject("game").Add<Game>();
        var canvas = new SceneObject("canvas").Add<Canvas>();
        canvas.Camera = new SceneObject("camera").Add<Camera>();
        canvas.Object.Add<CanvasHUDScaler>();
        Assert.Equal(new(640, 360), canvas.Object.Rect.Size);
        Screen.Fit(2560, 1440);
        game.OnScreenResized();
        Assert.Equal((4, new Vector2(640, 360)), (canvas.ScaleFactor, canvas.Object.Rect.Size));
    }

    [Fact]
    public void An_element_is_created_on_first_use_and_its_placeholder_takes_its_size()
    {
        var card = new Template("card", it => it.Add(new LayoutElement { PreferredWidth = 70, PreferredHeight = 36 }));
        var row = new SceneObject("row");
        row.Add(new HorizontalLayout { ControlsWidth = true, ControlsHeight = true, Spacing = 5 });
        row.Add(new SizeFitter { Width = SizeFit.Preferred, Height = SizeFit.Preferred });

        var placeholder = row.AddRect("place", default, 0, 0, 10, 10).Object.Add(new TemplateInstance { Template = card });
        row.AddRect("place", default, 0, 0, 10, 10).Object.Add(new TemplateInstance { Template = card });

        var free = new SceneObject("place").Add<Rect>().Object.Add(new TemplateInstance { Template = card, InstantiateOnCreate = false });
        Assert.Null(free.Instance);

        var element = free.GetInstance<LayoutElement>();
        Assert.Same(element, free.GetInstance<LayoutElement>());
        Frames(1);
        Assert.Equal(new(145, 36), row.Rect.Size);
        Assert.Equal(new(70, 36), placeholder.Instance!.Rect.Size);
        Assert.Equal((new Vector2(70, 36), new Vector2(70, 36)), (free.Object.Rect.Size, element.Rect.Size));

        free.CreateInstance();
        Frames(1);
        Assert.True(element.Destroyed);
        Assert.Same(free.Instance, Assert.Single(free.Object.Children));
    }

    [Fact]
    public void A_pool_gives_each_element_to_one_user_only()
    {
        var pool = new SceneObject("pool").Add(new ObjectPool<Image> { Template = CommonUITemplates.Image });
        var first = pool.Get();
        var second = pool.Get();
        pool.ReturnObject(first);
        pool.ReturnObject(second);
        Assert.False(first.Object.ActiveInTree);
        pool.ReturnObject(first);
        Assert.Equal(["Trying to destroy object that is already released to pool."], Lines);

        var images = new HashSet<Image> { pool.Get(), pool.Get(), pool.Get() };
        Assert.Equal(3, images.Count);
        Assert.Superset(new HashSet<Image> { first, second }, images);
        TakeErrorLines("already released");
    }

    [Fact]
    public void Arrows_turn_the_pages_and_hide_at_the_ends()
    {
        var view = new SceneObject("view").Add<Rect>().Object.Add<ScrollRect>();
        view.Movement = ScrollRect.MovementType.Unrestricted;
        view.Content = view.Object.AddRect("content", default, 0, 0, 1000, 100);

        for (int i = 0; i < 3; i++)
            view.Content.Object.AddRect("page", default, 0, 0, 100, 100);

        Button AddArrow() => new SceneObject("arrow").Add<Button>();

        var pages = view.Object.Add(new HorizontalSwitcher { Scroll = view, ArrowLeft = AddArrow(), ArrowRight = AddArrow() });
        var switches = new List<int>();
        pages.SwitchStart += switches.Add;

        string State() => $"{view.Content.AnchoredPosition.X} {pages.ArrowLeft.Object.Active} {pages.ArrowRight.Object.Active}";

        pages.MoveTo(0, animate: false);
        Assert.Equal("0 False True", State());
        pages.ArrowRight.Clicked!();
        Frames(20);
        Assert.Equal("-500 True True", State());
        pages.MoveTo(2, animate: false);
        // there is no fourth page
        pages.MoveTo(3, animate: false);
        Assert.Equal("-1000 True False", State());
        Assert.Equal([0, 1, 2], switches);
    }
}
