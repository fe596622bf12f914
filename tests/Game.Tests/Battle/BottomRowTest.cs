using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>A battle with its cards and bars, played with the mouse but without a window.</summary>
public abstract class BottomRowTest : BattleTest
{
    protected const CreatureType OwnedUnit = CreatureType.h_naked, Barrel = CreatureType.item_barrel, UnownedUnit = CreatureType.h_cop;

    protected Hand Hand { get; } = new();
    protected CanvasHudBattle Hud { get; private set; } = null!;

    /// <summary>The player's water and rage.</summary>
    protected static WaterManager Water => Battle.LeftTeam.WaterManager;

    /// <summary>Begins a battle in which the bus has arrived, all cards are ready and there is 50 rage.</summary>
    /// <param name="final">the last wave</param>
    protected void BeginWithCards(string final = "")
    {
        FontsController.Create();
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        UnitsManager.Instance.SetUnitOwned(Barrel);

        CreatureType[] deck = [OwnedUnit, Barrel, UnownedUnit];
        Begin(final: final, deck: deck);
        new SceneObject("events").Add<TwoFingerInputModule>();

        var camera = new SceneObject("eye") { Position = new Vector3(0, BackgroundManager.CameraHeight, 0) }.Add<Camera>();
        Hud = new SceneObject("interface").Add(new CanvasHudBattle { BattleCamera = camera });
        BattleScreens.Add(Hud, camera);
        Seconds(3);
        Array.ForEach(deck, Battle.CooldownManager.ForceCooldownEnd);
        Water.Rage.Resource = 50;
        Steps(1);
    }

    protected CommonHireButton CardOf(CreatureType unit) => Hud.UnitsPanel.FindButton(unit)!;

    protected static Vector2 MiddleOf(Component it) => it.Object.CanvasCamera.ToScreen(it.Object.Rect.GetWorldCenter());

    protected void Tap(Vector2 position) => Hand.Tap(position.X, position.Y);
}
