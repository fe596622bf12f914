using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>Cards and bars under a scripted hand, in a battle without a window.</summary>
public abstract class BottomRowTest : BattleTest
{
    protected const CreatureType Swimmer = CreatureType.h_naked, Barrel = CreatureType.item_barrel, Stranger = CreatureType.h_cop;

    protected Hand Hand { get; } = new();
    protected CanvasHudBattle Hud { get; private set; } = null!;

    protected static WaterManager Water => Battle.LeftTeam.WaterManager;

    /// <summary>The bus stands, all cards are rested, and the player owns all but the third.</summary>
    /// <param name="final">the last wave</param>
    protected void BeginWithCards(string final = "")
    {
        _ = new FontsController();
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        UnitsManager.Instance.SetUnitOwned(Barrel);
        CreatureType[] deck = [Swimmer, Barrel, Stranger];
        Begin(final: final, deck: deck);
        new SceneObject("events").Add<TwoFingerInputModule>();
        var eye = new SceneObject("eye") { Position = new Vector3(0, BackgroundManager.EyeHeight, 0) }.Add<Camera>();
        Hud = new SceneObject("interface").Add(new CanvasHudBattle { BattleCamera = eye });
        BattleScreens.Add(Hud, eye);
        Seconds(3);
        Array.ForEach(deck, Battle.CooldownManager.ForceCooldownEnd);
        Water.Rage.Resource = 50;
        Steps(1);
    }

    public override void Dispose()
    {
        UnitsManager.Instance.CleanupBeforeOnLoad();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected CommonHireButton CardOf(CreatureType unit) => Hud.UnitsPanel.FindButton(unit)!;

    protected static Vector2 MiddleOf(Component it) => it.Object.CanvasCamera.ToScreen(it.Object.Rect.ToWorld(new Vector2(0.5f)));

    protected void Tap(Vector2 at) => Hand.Tap(at.X, at.Y);

}
