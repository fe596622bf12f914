using System.Diagnostics;

namespace Skelmoor.Workbench;

/// <summary>Measures how long it takes to lay out a full screen, as after a change of language or window size.</summary>
public static class CanvasBench
{
    const int Rows = 24;
    const int CellsPerRow = 11;
    const int Rounds = 400;

    /// <summary>Milliseconds to lay out about 300 rectangles: a list whose rows share their width among pictures.</summary>
    public static double LayOut300Rectangles()
    {
        Frame.Reset();

        var list = Build();
        double best = double.MaxValue;
        for (int round = 0; round < Rounds; round++)
        {
            // another width each time, so that everything is laid out again
            list.SizeDelta = new Vector2(600 + round % 2, 360);
            long start = Stopwatch.GetTimestamp();
            Canvas.UpdateLayouts();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        Frame.Reset();
        return best;
    }

    static Rect Build()
    {
        var list = new SceneObject("list", new SceneObject("canvas").Add<Canvas>().Object);
        list.Add(new VerticalLayout { ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true, Spacing = 2 });

        for (int row = 0; row < Rows; row++)
        {
            var line = new SceneObject("row", list);
            line.Add(new HorizontalLayout { ControlsWidth = true, ControlsHeight = true, Spacing = 4, Padding = new Padding(4, 2) });

            for (int cell = 0; cell < CellsPerRow; cell++)
            {
                var picture = new SceneObject("cell", line);
                picture.Add<Image>();

                picture.Add(new LayoutElement
                {
                    MinWidth = 10,
                    PreferredWidth = 20 + cell,
                    PreferredHeight = 10,
                    FlexibleWidth = cell % 3,
                });
            }
        }

        return list.Rect;
    }
}
