using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>The pointer of a player without a window. It finds things by their place in the picture, as a real one does.</summary>
/// <param name="wait">lets a frame pass</param>
sealed class Finger(Action wait)
{
    const int TapFrames = 2, FramesOfRest = 6;

    /// <summary>Returns all that a click would reach now.</summary>
    public static IReadOnlyList<Selectable> FindButtons() =>
        [.. Scene.Roots.SelectMany(static root => root.GetInChildren<Selectable>()).Where(static it => it.IsReachable)];

    /// <summary>Returns all that a click would reach on this screen.</summary>
    public static IEnumerable<Selectable> FindButtons(SceneObject on) => on.GetInChildren<Selectable>().Where(static it => it.IsReachable);

    /// <summary>Returns the tiles in sight with something to do; none while a screen lies over the map.</summary>
    public static IReadOnlyList<(Cell Cell, Vector2 At)> FindTiles()
    {
        if (!WholeGame.IsMapIdle)
            return [];
        var screen = new Area(0, 0, Screen.Width, Screen.Height);
        return
        [
            .. TilesStorage.Instance.CellCollection.MainTiles
                .Where(static cell => cell.IsClickableMission || cell.CanBeOpenedForFuel || cell.HasRewardWaiting)
                .Select(static cell => (Cell: cell, At: MiddleOf(cell)))
                .Where(tile => screen.Contains(tile.At)),
        ];
    }

    static Vector2 MiddleOf(Cell tile) =>
        MapController.Instance.MainCamera.ToScreen(TileUtils.Map2RealCoords(tile.Coord) + new Vector2(0, TileUtils.TileHeight / 2));

    /// <summary>The middle of a thing, in pixels of the screen.</summary>
    public static Vector2 MiddleOf(SceneObject thing) => thing.CanvasCamera.ToScreen(thing.Rect.ToWorld(new Vector2(0.5f)));

    public void Wait(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            wait();
    }

    public void Tap(Vector2 at) => Hold(at, TapFrames);

    /// <param name="frames">0 for down and up within one frame</param>
    public void Hold(Vector2 at, int frames)
    {
        Input.Press(at);
        Wait(frames);
        Input.Release(at);
        Wait();
    }

    /// <param name="isFlung">false to come to rest before letting go</param>
    public void Drag(Vector2 from, Vector2 to, int frames, bool isFlung = true)
    {
        Input.Press(from);
        for (int i = 1; i <= frames; i++)
        {
            Wait();
            Input.Move(Vector2.Lerp(from, to, i / (float)frames));
        }
        if (!isFlung)
            Wait(FramesOfRest);
        Input.Release(to);
        Wait();
    }

    public void Press(Key key)
    {
        Input.Press(key);
        Wait();
        Input.Release(key);
    }
}
