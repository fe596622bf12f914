/*
 * Turns a developer's keys and clicks into effects on battle units. Each frame, OnFrame first
 * handles the key that clears the road, then the shortcuts that change Current, and only then acts
 * by that mode, so a shortcut already counts for a click in the same frame. Indication mode reads
 * number keys, while the other modes except None wait for a click outside the panel. Both paths
 * pick the unit closest to the pointer on the road, but only clicks have a distance limit.
 */
using static Skelmoor.FearAndRageAnimation;

namespace Skelmoor.Debugging;

/// <summary>Applies the developer's clicks to the nearest unit.</summary>
public sealed class DebugUnitActions : Component, IFrameHandler
{
    /// <summary>
    /// The order is the one in which ChooseNextMode steps through the modes. It relies on
    /// consecutive values, with None first and JudiDodge last.
    /// </summary>
    public enum Mode { None, Indication, Push, Freeze, Kill, Damage, Fire, KillLikeBus, Poison, LightStike, JudiDodge }

    /// <summary>
    /// Largest distance on the road, in X and Z, between a click and the unit it affects.
    /// </summary>
    const float MaxDistance = 20;
    const float Push = 5, PushSeconds = 0.1f;
    const float FreezeSeconds = 5;
    const float FireInterval = 1;
    const int FireDamage = 5;

    static readonly (Key Key, Mode Mode)[] shortcuts = [(Key.Escape, Mode.None), (Key.K, Mode.Kill), (Key.D, Mode.KillLikeBus)];

    static readonly (Key Key, AnimationType Mark)[] indicationKeys =
    [
        (Key.Pad4, AnimationType.ZombieSpecial), (Key.Pad3, AnimationType.Elite),
        (Key.Pad2, AnimationType.Rage), (Key.Pad1, AnimationType.Fear),
    ];

    readonly GameController battle = GameController.Instance;

    public required Camera BattleCamera { get; init; }

    /// <summary>The developer's panel. Clicks on it don't reach the road.</summary>
    public required SceneObject Panel { get; init; }

    public Mode Current { get; set; }

    /// <summary>
    /// Wraps from the last mode to None; for example, Poison is followed by LightStike, and
    /// JudiDodge by None. A mode added after JudiDodge would never be reached here.
    /// </summary>
    public void ChooseNextMode() => Current = Current == Mode.JudiDodge ? Mode.None : Current + 1;

    public void OnFrame()
    {
        if (Input.IsPressed(Key.Home))
            ClearRoad();

        // If several shortcuts are pressed in one frame, the last one in the array wins.
        foreach (var (key, mode) in shortcuts)
        {
            if (Input.IsPressed(key))
                Current = mode;
        }

        if (Current == Mode.Indication)
            ApplyIndicationKeys();
        else if (Current != Mode.None && EventSystem.WasPointerPressed && !IsPointerOverPanel)
            ApplyToNearest();
    }

    void ApplyToNearest()
    {
        // The nearest unit may still be far away, so a click on an empty stretch of road does
        // nothing.
        if (FindNearestCreature() is { } unit && GetPointerDistance(unit) <= MaxDistance)
            ApplyTo(unit);
    }

    /// <summary>
    /// A hidden panel doesn't block clicks, even where it would be shown.
    /// </summary>
    bool IsPointerOverPanel => Panel.Active && Panel.Rect.Contains(Panel.CanvasCamera.ToWorld(Input.PointerPosition));

    void ClearRoad()
    {
        // Bases stay. The list is a copy, so the loop doesn't depend on Units staying unchanged
        // while objects are destroyed.
        foreach (var unit in battle.UnitRegister.Units.Where(it => it.Type != UnitType.Base).ToList())
            unit.Object.Destroy();

        battle.CorpseManager.FadeAllCorpses(fade: true);
    }

    /// <summary>Returns X and Z of the position on the road under the pointer.</summary>
    Vector2 GetBattlePoint()
    {
        ScreenUtils.TouchPointToBattlePoint(
            BattleCamera, Input.PointerPosition, correctForFinger: false, out _, out var point,
            itemMinDistX: 0, itemMaxDistX: 0, battleY: 0);
        return new Vector2(point.X, point.Z);
    }

    float GetPointerDistance(ICommonBehaviour unit) => Vector2.Distance(unit.XZ, GetBattlePoint());

    /// <summary>
    /// Null if there are no units. Bases in the register are candidates too.
    /// </summary>
    ICommonBehaviour? FindNearestCreature() => battle.UnitRegister.Units.MinBy(GetPointerDistance);

    /// <summary>Gives the nearest unit the mark of the pressed key. 0 removes its marks and prevents morale from changing them.</summary>
    void ApplyIndicationKeys()
    {
        if (FindNearestCreature() is not CommonUnitBehaviour unit)
            return;

        if (Input.IsPressed(Key.Pad0))
        {
            battle.MoraleV2Manager?.IsEnabled = false;
            unit.BattleUnit.StopAllMoraleIndications();
            unit.Creature.Aggression = 0;
            unit.Creature.Agility = 0;
            unit.BattleUnit.SetBonusRageEffects(false);
        }
        else if (Input.IsPressed(Key.Pad5))
        {
            unit.BattleUnit.SetBonusRageEffects(true);
        }

        // Runs after the reset above, so a mark whose key is pressed together with 0 is started
        // again.
        foreach (var (key, mark) in indicationKeys)
        {
            if (Input.IsPressed(key))
                unit.BattleUnit.StartMoraleIndication(mark);
        }
    }

    /// <summary>Applies the current mode to this unit. Not every battle supports pushes and poison.</summary>
    public void ApplyTo(ICommonBehaviour unit)
    {
        var walker = unit as CommonUnitBehaviour;
        // pushes and hits come from the front
        int direction = walker != null ? -walker.MoveDirectionX : 1;
        switch (Current)
        {
            // If a condition after "when" fails, no other case matches, and the click has no
            // effect.
            case Mode.Push when PushManager.CanApplyPushTo(unit):
                battle.PushManager?.ApplyPushTo(unit, Push, direction, PushSeconds);
                break;
            case Mode.Freeze:
                float strength = UnitsManager.GetTemplate(CreatureType.item_nitrogen).FreezeConfig!.Strength;
                battle.FreezeManager.AddZoneFreeze(unit, FreezeSeconds, strength);
                break;
            case Mode.Kill or Mode.Damage:
                // Both modes share this attack without a dealer: Kill deals the largest possible
                // int, Damage a single point.
                AttackManager.DoAttack(dealer: null, unit, Current == Mode.Kill ? int.MaxValue : 1, DamageType.Melee, direction);
                break;
            case Mode.Fire:
                battle.FireManager.MakeRepeatDamage(unit, FireInterval, FireDamage, CreatureType.None, UnitTeam.None);
                break;
            case Mode.KillLikeBus:
                CarBumper.KillByBumper(unit as CommonBehaviour);
                break;
            case Mode.Poison:
                battle.PoisonManager?.MakeRepeatDamage(unit, damage: 1);
                break;
            case Mode.LightStike when walker != null:
                battle.BattleEffects.fxLightingSpawner.DoLightStikeByXYZ(walker.XYZ, walker.BattleUnit.AudioSource);
                break;
            case Mode.JudiDodge when unit is DodgeableBehaviour dodger:
                dodger.MustDodge = true;
                break;
        }
    }
}
