using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Plays a battle's cards by pointer. The player decides during a fixed step, and the hand acts after the frame.</summary>
sealed class PointingHand(GameController battle, Finger finger) : CardHand(battle)
{
    const int DragFrames = 4;

    Action? wish;

    /// <summary>A piece of loot to pick up if there is nothing else to do.</summary>
    FxLoot? loot;

    UnitsPanel Cards => Battle.Hud.UnitsPanel;

    /// <summary>Carries out the player's decision after each frame.</summary>
    public void Move()
    {
        if (wish != null)
            wish();
        else if (loot != null)
            TouchThing(loot);
        wish = null;
        loot = null;
    }

    public override bool Hire(CreatureType person) => FindCard(person) is { } card && Wish(() => Touch(card));

    public override bool Drop(CreatureType item, Vector3 place) => FindCard(item) is { } card && Wish(() => DragTo(card, place));

    public override void PickUp() => loot = Battle.LootRegister.Next;

    public override bool FireRoofGun() => Wish(() => Touch(Cards.MinigunButton));

    public override void UseSpecialOf(ICommonBehaviour friend) => Wish(() => TouchThing((Component)friend));

    public override void KnockAt(Van van) => Wish(() => TouchThing(van));

    /// <summary>
    /// Does what a lesson's arrow points at. Items that need a target are thrown at the nearest zombie, not at the barricade.
    /// </summary>
    public void Follow(TutorialArrow arrow)
    {
        if (arrow.Target is not { } target || FindCard(target) is not { } card)
            return;
        if (card is not ActionHireButton)
        {
            Touch(card);
            return;
        }
        var zombies = Battle.UnitRegister.RightUnits.Where(static it => it.Type == UnitType.Zombie);
        if (zombies.MinBy(static it => it.XZ.X) is { } nearest)
            DragTo(card, new Vector3(nearest.XZ.X, 0, nearest.XZ.Y));
    }

    bool Wish(Action act)
    {
        if (wish != null)
            return false;
        wish = act;
        return true;
    }

    CommonHireButton? FindCard(CreatureType unit) => Cards.FindButton(unit) is { Running: true } card && card.CanBuyCard() ? card : null;

    void Touch(Component part) => finger.Tap(Finger.MiddleOf(part.Object));

    /// <summary>Taps a thing, unless it is already gone or has nothing to tap.</summary>
    void TouchThing(Component thing)
    {
        if (thing.Exists() && FindTouchable(thing.Object) is { } area)
            finger.Tap(Finger.MiddleOf(area));
    }

    static SceneObject? FindTouchable(SceneObject thing) =>
        thing.GetInChildren<PointerEvents>().FirstOrDefault()?.Object ?? thing.GetInChildren<Button>().FirstOrDefault()?.Object;

    void DragTo(CommonHireButton card, Vector3 place)
    {
        // the road is seen from above, at half its depth
        var at = Battle.Hud.BattleCamera.ToScreen(new Vector2(place.X, place.Z / 2 + DropAreaViewer.GripHeight));
        finger.Drag(Finger.MiddleOf(card.Object), at, DragFrames);
    }
}
