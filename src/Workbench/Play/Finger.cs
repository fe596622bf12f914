using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Taps, drags and presses keys as a player does, without a window.</summary>
sealed class Finger(Action playFrame)
{
    const int TapFrames = 2;
    /// <summary>How long the finger rests before it is lifted, so that a dragged list stops.</summary>
    const int RestFrames = 6;

    /// <summary>Returns everything that can be clicked now.</summary>
    public static IReadOnlyList<Selectable> FindButtons() =>
        [.. Scene.Roots.SelectMany(root => root.GetInChildren<Selectable>()).Where(it => it.IsClickable)];

    public static IEnumerable<Selectable> FindButtons(SceneObject on) => on.GetInChildren<Selectable>().Where(it => it.IsClickable);

    /// <summary>Returns the visible tiles on which a tap has an effect; none while a screen covers the map.</summary>
    public static IReadOnlyList<(Cell Cell, Vector2 Position)> FindTiles()
    {
        if (!WholeGame.IsMapIdle)
            return [];

        var screen = new Bounds(0, 0, Screen.Width, Screen.Height);
        var cells = TilesStorage.Instance.CellCollection.MainTiles
            .Where(cell => cell.IsClickableMission || cell.CanBeOpenedForFuel || cell.HasRewardWaiting);
        return [.. cells.Select(cell => (Cell: cell, Position: GetCenter(cell))).Where(tile => screen.Contains(tile.Position))];
    }

    static Vector2 GetCenter(Cell tile)
    {
        var center = TileUtils.Map2RealCoords(tile.Coord) + new Vector2(0, TileUtils.TileHeight / 2);
        return MapController.Instance.MainCamera.ToScreen(center);
    }

    /// <summary>Returns the centre of an element, in screen pixels.</summary>
    public static Vector2 GetCenter(SceneObject item) => item.CanvasCamera.ToScreen(item.Rect.GetWorldCenter());

    /// <summary>Runs this many frames of the game without touching anything.</summary>
    public void Wait(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            playFrame();
    }

    public void Tap(Vector2 position) => Hold(position, TapFrames);

    /// <param name="frames">how long the finger stays down; 0 to lift it in the same frame</param>
    public void Hold(Vector2 position, int frames)
    {
        Input.Press(position);
        Wait(frames);
        Input.Release(position);
        Wait();
    }

    /// <param name="isFlung">whether the finger is still moving when released</param>
    public void Drag(Vector2 from, Vector2 to, int frames, bool isFlung = true)
    {
        Input.Press(from);

        for (int i = 1; i <= frames; i++)
        {
            Wait();
            Input.Move(Vector2.Lerp(from, to, i / (float)frames));
        }

        if (!isFlung)
            Wait(RestFrames);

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
