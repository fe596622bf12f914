using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays a battle's cards by pointer. The <see cref="CardPlayer"/> decides during a fixed step, and the hand acts after the frame.
/// </summary>
sealed class PointerHand(GameController battle, Finger finger) : CardHand(battle)
{
    const int DragFrames = 4;

    Action? queuedAction;

    /// <summary>A piece of loot to pick up if there is nothing else to do.</summary>
    FxLoot? loot;

    UnitsPanel Cards => Battle.Hud.UnitsPanel;

    /// <summary>Executes the player's last decision. Call this after each frame.</summary>
    public void Move()
    {
        if (queuedAction != null)
            queuedAction();
        else if (loot != null)
            TapObject(loot);

        queuedAction = null;
        loot = null;
    }

    public override bool Hire(CreatureType person) => FindCard(person) is { } card && TryQueue(() => Tap(card));

    public override bool Drop(CreatureType item, Vector3 position) => FindCard(item) is { } card && TryQueue(() => DragTo(card, position));

    public override void CollectLoot() => loot = Battle.LootRegister.Next;

    public override bool FireRoofGun() => TryQueue(() => Tap(Cards.MinigunButton));

    public override void UseSpecial(ICommonBehaviour friend) => TryQueue(() => TapObject((Component)friend));

    public override void ClickVan(Van van) => TryQueue(() => TapObject(van));

    /// <summary>
    /// Does what a lesson's arrow points at. Items that need a target are thrown at the nearest zombie, not at the barricade.
    /// </summary>
    public void FollowArrow(TutorialArrow arrow)
    {
        if (arrow.Target is not { } target || FindCard(target) is not { } card)
            return;

        bool needsTarget = card is ActionHireButton;
        if (!needsTarget)
        {
            Tap(card);
            return;
        }

        var zombies = Battle.UnitRegister.RightUnits.Where(it => it.Type == UnitType.Zombie);
        if (zombies.MinBy(it => it.XZ.X) is { } nearest)
            DragTo(card, new Vector3(nearest.XZ.X, 0, nearest.XZ.Y));
    }

    bool TryQueue(Action act)
    {
        if (queuedAction != null)
            return false;

        queuedAction = act;
        return true;
    }

    /// <summary>Returns the unit's card; null if it can't be played now.</summary>
    CommonHireButton? FindCard(CreatureType unit)
    {
        var card = Cards.FindButton(unit);
        bool canPlay = card != null && card.IsActiveInScene && card.CanBuyCard();
        return canPlay ? card : null;
    }

    void Tap(Component part) => finger.Tap(Finger.GetCenter(part.Object));

    /// <summary>Taps an object, unless it no longer exists or can't be tapped.</summary>
    void TapObject(Component thing)
    {
        if (thing.Exists() && FindTapTarget(thing.Object) is { } area)
            finger.Tap(Finger.GetCenter(area));
    }

    static SceneObject? FindTapTarget(SceneObject item) =>
        item.GetInChildren<PointerEvents>().FirstOrDefault()?.Object ?? item.GetInChildren<Button>().FirstOrDefault()?.Object;

    void DragTo(CommonHireButton card, Vector3 position)
    {
        // the road is seen from above, at half its depth
        var target = Battle.Hud.BattleCamera.ToScreen(new Vector2(position.X, position.Z / 2 + DropAreaViewer.PointerHeight));
        finger.Drag(Finger.GetCenter(card.Object), target, DragFrames);
    }
}
