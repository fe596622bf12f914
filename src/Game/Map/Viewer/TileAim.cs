namespace Skelmoor;

/// <summary>
/// Highlights the central tile while the player moves the map by keys, and makes Enter click it. If there is nothing to click, Enter
/// scrolls to the tile to continue at.
/// </summary>
public sealed class TileAim : Component, IFrame
{
    SceneObject? light;
    bool isOn, heardEnter;

    static MapController Controller => MapController.Instance;
    ScrollMap Scroller => Object.Require<ScrollMap>();

    Cell? Aimed => isOn ? MapViewer.FindCell(Scroller.LookedAt) : null;

    /// <summary>Shows the highlight until the next touch. Called when keys have moved the map.</summary>
    public void Begin() => isOn = true;

    public void OnFrame()
    {
        if (EventSystem.IsTouched || KeyWalk.IsOn)
            isOn = false;
        bool hearsEnter = Scroller.HearsKeys && EventSystem.Selected == null;
        bool isPressed = Input.IsPressed(Key.Enter) || Input.IsPressed(Key.PadEnter);
        // the press that closes a window mustn't click the map below it
        if (isPressed && hearsEnter && heardEnter)
            Enter();
        heardEnter = hearsEnter;
        ShowLight();
    }

    void Enter()
    {
        if (Aimed is { CanBeOpenedForFuel: true } or { HasRewardWaiting: true } or { IsClickableMission: true })
            Scroller.TapMiddle();
        else if (TilesStorage.Instance.CellCollection.FindWayOn() is { } wayOn)
            Scroller.BringToMiddle(TileUtils.MiddleOf(wayOn.Coord));
        isOn = true;
    }

    void ShowLight()
    {
        if (Aimed is not { } aimed)
        {
            if (light.Exists())
                light.Active = false;
            return;
        }
        // The map is rebuilt for each set, which destroys the light.
        if (!light.Lasts())
        {
            light = new SceneObject("aim", Controller.Map.Tiles);
            Map.AddPicture(light, "map/aim", 0, 0, Map.TintOrder);
        }
        light.Active = true;
        light.Position = Map.PlaceOf(aimed.Coord) - new Vector3(0, 0, 2);
    }
}
