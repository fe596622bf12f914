namespace Skelmoor;

/// <summary>The screens that lie over a battle, and when they come: a pause when the player wants one, and at the end its result.</summary>
public sealed class BattleScreens : Component
{
    readonly GameController battle = GameController.Instance;

    /// <summary>The camera that shows the road.</summary>
    public required Camera BattleCamera { get; init; }

    /// <summary>The panels at the edges of the picture.</summary>
    public required SceneObject Panels { get; init; }

    MenuManager menus = null!;

    /// <param name="hud">the interface that the screens cover</param>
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
        battle.BattleEnded += ShowTheEnd;
        battle.ResultDue += ShowResult;
    }

    /// <summary>
    /// Locks the interface when nothing is left to do on the road. The last scene of the story has its own way to be skipped.
    /// </summary>
    void ShowTheEnd()
    {
        menus.SetHudExceptMenusLocked(GameController.Settings.MissionOrNull is not { IsCephalopodaMission: true });
        menus.ShowSkipper.Surprise();
    }

    /// <summary>Adds the fuel bar, hidden: the fight doesn't need it.</summary>
    void AddFuelBar()
    {
        menus.AddBars(MenuManager.Bar.FuelBar);
        menus.DisableBar(MenuManager.Bar.FuelBar);
    }

    protected override void OnDestroy()
    {
        battle.BattleEnded -= ShowTheEnd;
        battle.ResultDue -= ShowResult;
    }

    void ShowResult() => battle.BattleMode.PresentResult(menus);
}
