namespace Skelmoor;

/// <summary>The window that a tile of the map opens: the tile's picture, what it brings, and one button that takes it on.</summary>
public abstract partial class EnterTheTileMenu : WindowMenu
{
    /// <summary>The tile that the window is about. The map may show another set by the time that the window opens.</summary>
    protected abstract (int Set, Cell Cell) Tile { get; }

    /// <summary>None where nobody waits.</summary>
    protected virtual MissionInfo? Road => null;

    public override void Show()
    {
        base.Show();
        imageTile.Sprite = TilePictures.Get(Tile.Set, Tile.Cell.TileId);
        SetStars();
        SetReward();
        hint.ShowTip(Road == null ? TipsManager.EntryContext : TipsManager.EntryContextOf(Road), Road);
    }

    /// <summary>Enter presses the main button.</summary>
    public override void Focus() => EventSystem.Select(ButtonOK.Object);

    protected abstract void SetReward();

    protected abstract void OnButtonOKClicked();

    protected virtual void SetStars()
    {
    }

    /// <summary>The player asks which items the reward holds, or has seen enough.</summary>
    protected virtual void OnToggleInfoClicked(Toggle toggle)
    {
    }
}
