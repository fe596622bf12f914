namespace Skelmoor;

/// <summary>The window of a map tile: its picture, its reward, and one button to get it.</summary>
public abstract partial class EnterTheTileMenu : WindowMenu
{
    /// <summary>The window's tile and its set, which may not be the one that the map shows.</summary>
    protected abstract (int Set, Cell Cell) Tile { get; }

    /// <summary>The tile's mission, for its tips; null if the tile has none.</summary>
    protected virtual MissionInfo? Mission => null;

    public override void Show()
    {
        base.Show();
        imageTile.Sprite = TileSprites.Get(Tile.Set, Tile.Cell.TileId);
        SetStars();
        SetReward();
        hint.ShowTip(Mission == null ? TipsManager.EntryContext : TipsManager.GetEntryContext(Mission), Mission);
    }

    /// <summary>Makes Enter press the main button.</summary>
    public override void Focus() => EventSystem.Select(ButtonOK.Object);

    protected abstract void SetReward();

    protected abstract void OnButtonOKClicked();

    protected virtual void SetStars()
    {
    }

    /// <summary>Called when the player opens or closes the list of items that the reward may hold.</summary>
    protected virtual void OnToggleInfoClicked(Toggle toggle)
    {
    }
}
