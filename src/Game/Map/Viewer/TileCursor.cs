namespace Skelmoor;

/// <summary>
/// Highlights the central tile while the player moves the map by keys, and makes Enter click it. If there is nothing to click, Enter
/// scrolls to the tile to continue at.
/// </summary>
public sealed class TileCursor : Component, IFrameHandler
{
    SceneObject? light;
    bool isOn;

    /// <summary>Whether Enter was meant for the map in the previous frame.</summary>
    bool wasEnterForMap;

    static MapController Controller => MapController.Instance;
    static bool IsTileOpening => Controller.MapViewer.IsAnimatingTileReward && Controller.MenuManager.AllMenusAreClosedAndNotBusy;

    ScrollMap Scroller => Object.Require<ScrollMap>();

    Cell? TargetCell => isOn ? MapViewer.FindCell(Scroller.Center) : null;

    /// <summary>Shows the highlight until the next touch. Called when keys have moved the map.</summary>
    public void Begin() => isOn = true;

    public void OnFrame()
    {
        if (EventSystem.WasPointerPressed || KeyboardNavigation.IsOn)
            isOn = false;

        bool isEnterForMap = Scroller.ReceivesKeys && EventSystem.Selected == null;
        // the press that closes a window mustn't click the map below it
        bool isMapPressed = TwoFingerInputModule.IsEnterPressed && isEnterForMap && wasEnterForMap;
        if (isMapPressed && !DoubleClickGuard.TryIgnore(target: null, position: null))
            OnEnterPressed();
        else if (TwoFingerInputModule.IsEnterPressed && IsTileOpening)
            SkipOpening();

        wasEnterForMap = isEnterForMap;
        UpdateLight();
    }

    void OnEnterPressed()
    {
        if (TargetCell is { CanBeOpenedForFuel: true } or { HasRewardWaiting: true } or { IsClickableMission: true })
            Scroller.TapCenter();
        else
            ScrollToNextTile();

        isOn = true;
    }

    void ScrollToNextTile()
    {
        if (TilesStorage.Instance.CellCollection.FindNextTile() is { } nextTile)
            Scroller.BringToCenter(TileUtils.GetCenter(nextTile.Coord));
    }

    /// <summary>Fast-forwards to the next tile, but doesn't click it, because the player hasn't seen its price yet.</summary>
    void SkipOpening() =>
        Controller.MenuManager.FastForwarder.FastForwardTo(ScrollToNextTile, () => Controller.MapLoader.IsShowUnlockablesFinished);

    void UpdateLight()
    {
        if (TargetCell is not { } target)
        {
            if (light.Exists())
                light.Active = false;

            return;
        }

        // The map is rebuilt for each set, which destroys the light.
        if (!light.IsValid())
        {
            light = new SceneObject("aim", Controller.Map.Tiles);
            Map.AddSprite(light, "map/aim", 0, 0, Map.TintOrder);
        }

        light.Active = true;
        light.Position = Map.GetPosition(target.Coord) - new Vector3(0, 0, 2);
    }
}
