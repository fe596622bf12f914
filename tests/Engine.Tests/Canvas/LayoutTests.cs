/*
 * Builds small trees of rectangles, lets the layouts arrange them and compares the resulting
 * positions and sizes with numbers worked out by hand. Most tests change the tree, run one frame
 * and then read the rectangles, because the layouts do their work during a frame; UpdateLayout
 * does it at once. Positions are measured from the parent's upper left corner, although the y axis
 * points up. One test measures memory instead, over frames in which nothing changes.
 */
using System.Globalization;

namespace Skelmoor.Tests;

public sealed class LayoutTests : EngineTest
{
    static SceneObject AddBox(SceneObject? parent, float width, float height)
    {
        var box = new SceneObject("box", parent);
        box.Add<Rect>().SizeDelta = new(width, height);
        return box;
    }

    /// <summary>"left+width" of each child, or "top+height", relative to the parent's upper left corner.</summary>
    static string GetPositions(SceneObject parent, int axis) => string.Join(' ', parent.Children.Select(child =>
    {
        var whole = parent.Rect;
        // ToWorld takes shares of a rectangle: 0,0 is its lower left corner, 1,1 its upper right
        // and 0,1 its upper left.
        var lowerLeft = child.Rect.ToWorld(Vector2.Zero) - whole.ToWorld(new(0, 1));
        var upperRight = child.Rect.ToWorld(Vector2.One) - whole.ToWorld(new(0, 1));
        // Down is negative in the world, so the distance from the top is negated: a top edge 10
        // units below the parent's has Y = -10 and gives 10.
        float start = axis == 0 ? lowerLeft.X : -upperRight.Y;
        // The invariant culture keeps the point in "26.25" on systems that write a comma.
        return string.Create(CultureInfo.InvariantCulture, $"{start:0.##}+{(upperRight - lowerLeft)[axis]:0.##}");
    }));

    /// <summary>
    /// Each child requests "min-preferred-flexible" sizes. The layout controls their sizes or leaves them, and expands them (or their
    /// shares) into free space or not. Padding is 10, spacing 5.
    /// </summary>
    [Theory]
    [InlineData(100, "10-20-0 10-30-0", TextAnchor.UpperLeft, true, false, "10+20 35+30")]
    [InlineData(100, "10-20-0 10-30-0", TextAnchor.LowerRight, true, false, "35+20 60+30")]
    [InlineData(100, "10-20-1 10-30-3", TextAnchor.UpperLeft, true, false, "10+26.25 41.25+48.75")]
    [InlineData(100, "10-20-0 10-30-0", TextAnchor.UpperLeft, true, true, "10+32.5 47.5+42.5")]
    [InlineData(60, "10-20-0 10-30-0", TextAnchor.UpperLeft, true, false, "10+15 30+20")]
    [InlineData(30, "10-20-0 10-30-0", TextAnchor.UpperLeft, true, false, "10+10 25+10")]
    // Children whose size isn't controlled keep their 12 units, centred in their shares.
    [InlineData(105, "10-20-0 10-30-0", TextAnchor.MiddleCenter, false, true, "24+12 69+12")]
    [InlineData(105, "10-20-0 10-30-0", TextAnchor.MiddleCenter, false, false, "38+12 55+12")]
    public void A_line_layout_divides_its_space_among_its_children(
        float room, string requests, TextAnchor alignment, bool controls, bool expands, string positions)
    {
        // Boxes are square and request the same in both directions, and the alignments used lie on
        // the diagonal, so one expected string serves both axes. In a room of 100, padding and
        // spacing leave 75. Preferred sizes take 20 + 30, and flexible shares of 1 and 3 split the
        // other 25 into 6.25 and 18.75, which gives 26.25 and 48.75.
        for (int axis = 0; axis < 2; axis++)
        {
            var parent = AddBox(null, room, room);
            LineLayout line = axis == 0 ? parent.Add<HorizontalLayout>() : parent.Add<VerticalLayout>();
            line.ControlsWidth = controls;
            line.ControlsHeight = controls;
            line.ExpandsWidth = expands;
            line.ExpandsHeight = expands;
            line.Spacing = 5;
            line.Padding = new(10);
            line.ChildAlignment = alignment;

            foreach (string request in requests.Split(' '))
            {
                // The hyphen separates the numbers, so a request can't contain a negative one.
                float[] parts = [.. request.Split('-').Select(float.Parse)];
                // The box's own 12 units matter only where the layout doesn't control sizes. With
                // expansion in a room of 105, each of two shares is 40 wide, so the first box
                // starts at 10 + (40 - 12) / 2 = 24.
                AddBox(parent, 12, 12).Add(new LayoutElement
                {
                    MinWidth = parts[0],
                    PreferredWidth = parts[1],
                    FlexibleWidth = parts[2],
                    MinHeight = parts[0],
                    PreferredHeight = parts[1],
                    FlexibleHeight = parts[2],
                });
            }

            Frames(1);
            // When preferred sizes don't fit, children shrink towards their minimum: a room of 60
            // leaves 35, halfway between 20 and 50, so they get 15 and 20. Below the minimum they
            // keep it and overflow, as in the room of 30.
            Assert.Equal(positions, GetPositions(parent, axis));
        }
    }

    [Fact]
    public void A_panel_grows_with_its_content_in_the_same_frame()
    {
        var panel = AddBox(null, 0, 0);
        // The panel's size depends on the row's, which depends on the boxes', so sizes have to be
        // found from the inside out for one frame to be enough.
        panel.Add(new SizeFitter { Width = SizeFit.Preferred, Height = SizeFit.Preferred });
        panel.Add(new VerticalLayout { Spacing = 2, Padding = new(3) });

        var row = AddBox(panel, 0, 10);
        row.Add(new SizeFitter { Width = SizeFit.Preferred });
        row.Add(new HorizontalLayout { Spacing = 1 });

        var first = AddBox(row, 20, 10);
        var second = AddBox(row, 30, 10);
        var floating = AddBox(row, 500, 10);
        floating.Add(new LayoutElement { IgnoresLayout = true });

        // a layout inside a stretched rectangle, which no layout above asks for its size
        var frame = AddBox(first, 0, 0);
        // With anchors at both corners and no size of its own, the frame is as large as "first"
        // and has to follow when that box is resized.
        frame.Rect.AnchorMin = Vector2.Zero;
        frame.Rect.AnchorMax = Vector2.One;
        frame.Add(new HorizontalLayout { ControlsWidth = true, ExpandsWidth = true });
        AddBox(frame, 1, 1);
        Frames(1);

        // padding, first, spacing, second, padding; the floating box doesn't count
        Assert.Equal(new(3 + 20 + 1 + 30 + 3, 3 + 10 + 3), panel.Rect.Size);
        Assert.Equal("0+20", GetPositions(frame, axis: 0));

        first.Rect.SizeDelta = new(40, 10);
        // An inactive child takes neither its width nor the spacing beside it.
        second.Active = false;
        Frames(1);
        Assert.Equal(new(3 + 40 + 3, 16), panel.Rect.Size);
        Assert.Equal("0+40", GetPositions(frame, axis: 0));

        second.Active = true;
        second.SiblingIndex = 0;

        // exists until the end of the frame, but no longer takes space
        first.Destroy();
        // Read without running a frame: the preferred width already leaves out the destroyed box,
        // while the panel's actual size waits for UpdateLayout.
        Assert.Equal(3 + 30 + 3, panel.Rect.PreferredWidth);
        panel.Rect.UpdateLayout();
        Assert.Equal(new(3 + 30 + 3, 16), panel.Rect.Size);
    }

    [Fact]
    public void A_frame_in_which_nothing_changes_allocates_nothing()
    {
        var canvas = new SceneObject("canvas").Add<Canvas>();
        canvas.Object.Add<VerticalLayout>();

        for (int i = 0; i < 50; i++)
            AddBox(canvas.Object, 10, 10).Add<Image>();

        var batch = new SpriteBatch();
        long before = 0;
        for (int i = 0; i < 100; i++)
        {
            // the first frames lay out the boxes and make room for them in lists
            if (i == 50)
                before = GC.GetAllocatedBytesForCurrentThread();

            // Frames 50 to 99 are measured. Clearing the batch after each drawing keeps it from
            // growing, which would allocate.
            Frame.Run(Clock.StepLength);
            canvas.Draw(batch);
            batch.Clear();
        }

        // The counter covers this thread only, so tests running on others don't disturb it.
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Cells are 10 wide, 20 high and 2 apart, so that three of them fit side by side into the parent's 40 units.</summary>
    [Theory]
    [InlineData(GridConstraint.Flexible, 0, GridCorner.UpperLeft, GridAxis.Horizontal, 4, "0,0 12,0 24,0 0,22")]
    [InlineData(GridConstraint.FixedColumnCount, 2, GridCorner.UpperLeft, GridAxis.Horizontal, 3, "0,0 12,0 0,22")]
    [InlineData(GridConstraint.FixedColumnCount, 2, GridCorner.LowerRight, GridAxis.Horizontal, 3, "12,22 0,22 12,0")]
    [InlineData(GridConstraint.FixedRowCount, 2, GridCorner.UpperLeft, GridAxis.Vertical, 3, "0,0 0,22 12,0")]
    [InlineData(GridConstraint.FixedRowCount, 2, GridCorner.UpperLeft, GridAxis.Horizontal, 3, "0,0 12,0 0,22")]
    public void A_grid_fills_its_cells_from_a_corner(
        GridConstraint constraint, int count, GridCorner corner, GridAxis axis, int childCount, string positions)
    {
        var parent = AddBox(null, 40, 60);
        // The corner sets the order of filling, not the place of the block: from the lower right,
        // three children in two columns take 12,22, then 0,22, then 12,0. Two fixed rows filled
        // horizontally need two columns for three children.
        parent.Add(new GridLayout
        {
            Constraint = constraint,
            ConstraintCount = count,
            StartCorner = corner,
            StartAxis = axis,
            CellSize = new(10, 20),
            Spacing = new(2),
        });

        for (int i = 0; i < childCount; i++)
            AddBox(parent, 1, 1);

        Frames(1);

        var corners = parent.Children.Select(child => child.Rect.ToWorld(new(0, 1)) - parent.Rect.ToWorld(new(0, 1)));
        // subtracted from 0, because the negative of 0 would be printed as "-0"
        Assert.Equal(positions, string.Join(' ', corners.Select(position => $"{position.X},{0 - position.Y}")));
        // The boxes were added with a size of 1 x 1, so the grid must have resized them to its
        // cells.
        Assert.All(parent.Children, child => Assert.Equal(new(10, 20), child.Rect.Size));
    }
}
