namespace Skelmoor.Debugging;

/// <summary>All states of a figure as rows of frames, for artists to check their work.</summary>
sealed class SheetPage(string name) : GalleryPage
{
    const int FrameCount = 8;

    /// <summary>Wide enough for a figure that falls or throws.</summary>
    const float ColumnWidth = 64;
    const float RowHeight = 78;
    const float TitleWidth = 70;

    public static IEnumerable<NamedPage> Pages => CreatePages("sheet", Gallery.FigureNames, figure => new SheetPage(figure));

    public override double ScreenshotDelaySeconds => 0;

    public override void UpdateLayout()
    {
        Root.DestroyChildren();

        var figure = Figures.Get(name);
        string[] states = [.. figure.StateNames];
        // one, two or three states side by side, whichever shows the figures largest
        const float stateWidth = TitleWidth + ColumnWidth * FrameCount;
        int columns = Enumerable.Range(1, 3).MaxBy(count => GetZoom(count * stateWidth, CountRows(count) * RowHeight));
        int rows = CountRows(columns);
        VisibleArea = new Bounds(0, -rows * RowHeight, columns * stateWidth, 0);

        for (int i = 0; i < states.Length; i++)
        {
            float left = i / rows * stateWidth;
            float ground = -(i % rows + 1) * RowHeight + 12;
            AddLabel(states[i], left + 4, ground + 20, TitleWidth - 8);

            for (int frame = 0; frame < FrameCount; frame++)
            {
                var animator = AddFigure(name, left + TitleWidth + ColumnWidth * (frame + 0.5f), ground, depth: ground);
                animator.Enabled = false;
                // a moment after each of the evenly spaced times, when a change at that time has taken effect
                animator.Play(Animator.Hash(states[i]), (frame + 0.01f) / (FrameCount - 1) * 0.999f);
            }
        }

        int CountRows(int columnCount) => (states.Length + columnCount - 1) / columnCount;
        static float GetZoom(float width, float height) => MathF.Min(Screen.Width / width, Screen.Height / height);
    }
}
