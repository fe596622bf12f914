namespace Skelmoor;

/// <summary>The interface of a battle: what the player has at the edges of the picture, and his cards below the road.</summary>
public sealed class CanvasHudBattle : Component
{
    readonly GameController battle = GameController.Instance;

    public required Camera BattleCamera { get; init; }

    /// <summary>Whatever lies over the battle belongs on it.</summary>
    public SceneObject Canvas { get; private set; } = null!;

    public UnitsPanel UnitsPanel { get; private set; } = null!;
    public CanvasGroup TopLeftPanels { get; private set; } = null!;
    public CanvasGroup BottomPanels { get; private set; } = null!;

    protected override void OnCreate()
    {
        // An eye of its own: when the road shakes, the cards don't.
        Object.Layer = SceneLayers.Interface;
        var camera = Object.Add(new Camera { Background = null, Layers = 1 << SceneLayers.Interface, Order = SceneLayers.Interface });
        Canvas = new SceneObject("hud", Object) { Layer = SceneLayers.Interface };
        Canvas.Add(new Canvas { Camera = camera });
        Canvas.Add<CanvasHUDScaler>();
        TopLeftPanels = Canvas.AddStretched("top left").Object.Add<CanvasGroup>();
        BottomPanels = Canvas.AddStretched("bottom").Object.Add<CanvasGroup>();
        UnitsPanel = UnitsPanel.Add(BottomPanels.Object);
    }

    protected override void OnStart() => UnitsPanel.Init(GameController.Settings.Deck ?? UnitsManager.Instance.UnitsSelectedForBattle, battle);
}
