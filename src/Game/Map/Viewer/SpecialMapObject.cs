namespace Skelmoor;

/// <summary>An object on a tile. It appears once the tile is discovered, and hops when the tile is tapped.</summary>
public abstract class SpecialMapObject : Component, ISpecialMapObject
{
    Tween? tileTappedAnim;

    public Coord MapPosition { get; private set; }

    /// <summary>The part that hops.</summary>
    protected SceneObject Body { get; private set; } = null!;

    protected override void OnCreate() => Body = new SceneObject("body", Object);

    protected void Init(Coord mapPosition, Cell.Color cellColor)
    {
        MapPosition = mapPosition;
        Object.Position = Map.GetPosition(mapPosition) - new Vector3(0, 0, 5);
        UpdateByColor(cellColor);
    }

    /// <summary>Shows the object if the tile is discovered, and hides it otherwise.</summary>
    public virtual void UpdateByColor(Cell.Color color) => Object.Active = color >= Cell.Color.PreGreen;

    public void Tap()
    {
        TweenUtils.KillAndNull(ref tileTappedAnim, complete: true);
        tileTappedAnim = Body.TweenY(26, 0.1f).WithYoyo(2);
    }

    void ISpecialMapObject.Destroy() => Object.Destroy();
}
