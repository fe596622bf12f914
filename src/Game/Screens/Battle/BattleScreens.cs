namespace Skelmoor;

/// <summary>Opens the screens over a battle: the pause, and the result at the end.</summary>
public sealed class BattleScreens : Component
{
    readonly GameController battle = GameController.Instance;

    /// <summary>The camera that shows the road.</summary>
    public required Camera BattleCamera { get; init; }

    /// <summary>The panels at the edges of the screen.</summary>
    public required SceneObject Panels { get; init; }

    MenuManager menus = null!;

    /// <param name="hud">the HUD that the screens cover</param>
    public static BattleScreens Add(CanvasHudBattle hud, Camera battleCamera) =>
        hud.Canvas.AddStretched("battle screens").Object.Add(new BattleScreens
        {
            BattleCamera = battleCamera,
            Panels = hud.TopLeftPanels.Object,
        });

    protected override void OnCreate()
    {
        menus = Object.Add(new MenuManager { Cameras = [BattleCamera, Object.CanvasCamera] });
        AddFuelBar();
        PauseController.Add(Panels);
        NewUnitBattleButton.Add(Panels);
        WarningMessageManager.Add(Object);
        battle.BattleEnded += OnBattleEnded;
        battle.ResultDue += ShowResult;
    }

    /// <summary>Locks the HUD when the battle has ended, but not in the last mission, whose final scene has a skip control.</summary>
    void OnBattleEnded()
    {
        bool isLastMission = GameController.Settings.MissionOrNull is { IsCephalopodaMission: true };
        menus.SetHudExceptMenusLocked(!isLastMission);
        menus.FastForwarder.DelayFastForward();
    }

    /// <summary>Adds the fuel bar, hidden until a screen offers a retry, which costs fuel.</summary>
    void AddFuelBar()
    {
        menus.AddBars(MenuManager.Bar.FuelBar);
        menus.DisableBar(MenuManager.Bar.FuelBar);
    }

    protected override void OnDestroy()
    {
        battle.BattleEnded -= OnBattleEnded;
        battle.ResultDue -= ShowResult;
    }

    void ShowResult() => battle.BattleMode.PresentResult(menus);
}
