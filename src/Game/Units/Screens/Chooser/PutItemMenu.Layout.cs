/*
 * Builds and places the chooser's balloon for Init, which calls RebuildBalloon, fills the empty
 * list it returns, sets the list's height and only then calls PlaceBalloon, because the balloon's
 * height depends on that content. Both methods share the arrow and balloon fields, which are unset
 * until the first RebuildBalloon. The balloon is a child of the arrow object, so scaling or
 * destroying the arrow takes the balloon and its list along.
 */
namespace Skelmoor;

/// <summary>A paper balloon around a scrolling list. It grows from the tip of its arrow.</summary>
public sealed partial class PutItemMenu
{
    const float MenuBorderWidth = 5, ExtraBottomBorder = 2, HeaderHeight = 16, ArrowLength = 5;
    const float Width = PutItemPanel.PanelDefaultWidth + 2 * MenuBorderWidth;

    SceneObject? arrow;
    Rect balloon = null!;

    /// <summary>
    /// Tests for null only, so an empty text still reserves 16 units. Init and PresentAbove
    /// subtract the same height, which keeps their limits in step with the balloon's real size.
    /// </summary>
    static float GetHeaderHeight(PutItemMenuOptions options) => options.HeaderText == null ? 0 : HeaderHeight;

    protected override void OnCreate()
    {
        base.OnCreate();
        FullscreenCloseButtonClicked = CloseAndPassClick;
        // A drag outside the list isn't meant for the slot on which it ends.
        Object.Add<DragEvents>().BeginDrag += _ => RaiseMenuClosed();
        Object.Add<ResizeCloser>();
    }

    /// <returns>the empty list</returns>
    Rect RebuildBalloon(PutItemMenuOptions options)
    {
        arrow?.Destroy();
        arrow = Object.AddRect("tip", TextAnchor.MiddleCenter, options.ArrowPosition.X, options.ArrowPosition.Y, 0, 0).Object;
        balloon = arrow.AddImage("ui/balloon", TextAnchor.MiddleCenter, 0, 0, Width, 0).Rect;
        if (options.HeaderText is { } header)
            balloon.Object.AddPaperHeading(header, TextAnchor.UpperCenter, 0, -12, Width - 4 * MenuBorderWidth);

        float top = MenuBorderWidth + GetHeaderHeight(options);
        var margin = new Padding(MenuBorderWidth, top, MenuBorderWidth, MenuBorderWidth + ExtraBottomBorder);
        var view = balloon.Object.AddStretched("view", margin).Object;
        view.Add<RaycastableGraphic>();
        view.Add<ClipRect>();

        var list = view.AddRect("list", TextAnchor.UpperCenter, 0, 0, PutItemPanel.PanelDefaultWidth, 0);
        view.Add(new ScrollRect { Content = list, Horizontal = false, Movement = ScrollRect.MovementType.Clamped });
        view.Add<ScrollRectWatchDog>();

        return list;
    }

    /// <param name="offset">how far the balloon moves away from the screen's edge; the arrow stays</param>
    void PlaceBalloon(PutItemMenuOptions options, float viewHeight, float offset)
    {
        bool isAbove = options.Corner == Corners.CornerType.Bottom;
        // Adds back the margins set in RebuildBalloon, so that the view is exactly viewHeight
        // tall: one row of 44 without a header gives 44 + 0 + 10 + 2 = 56.
        balloon.SizeDelta = new Vector2(Width, viewHeight + GetHeaderHeight(options) + 2 * MenuBorderWidth + ExtraBottomBorder);
        balloon.AnchorTo(isAbove ? TextAnchor.LowerCenter : TextAnchor.UpperCenter, offset, isAbove ? ArrowLength : -ArrowLength);

        // The arrow's picture moves back by the same offset, so it still points at the slot: in a
        // balloon shifted by -66 it sits at +66.
        if (isAbove)
            balloon.Object.AddImage("ui/balloon-arrow-down", TextAnchor.LowerCenter, -offset, -7);
        else
            balloon.Object.AddImage("ui/balloon-arrow-up", TextAnchor.UpperCenter, -offset, 9.75f);

        arrow!.Scale = new Vector2(0.7f);
        arrow.TweenScale(1, 0.15f).WithEase(Ease.OutBack).On(TweenClock.Unscaled);
    }
}
