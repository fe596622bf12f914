using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The player's bus in a cutscene on the map. It starts and stops by a list of actions.</summary>
public sealed class TLBusPresenter(params IReadOnlyList<TLBusPresenter.BusAction> busActionsSequence) : Component
{
    /// <param name="DelayBefore">seconds after the previous action</param>
    public sealed record BusAction(float DelayBefore, BusAction.ActionType Action)
    {
        /// <summary>In a fake move the scenery moves instead of the bus, so the smoke has to blow backwards.</summary>
        public enum ActionType { StartMove, StopMove, StartFakeMove }
    }

    const float ShadowZ = 100;

    static readonly Vector3[] wheelSmokePositions = [new(-140, -35, ShadowZ - 0.1f), new(-120, -55, ShadowZ - 0.1f)];

    BusPresenter bus = null!;
    FxBlackSmoke[] wheelSmokes = [];

    protected override void OnCreate()
    {
        bus = BusPresenter.Create(Object, ShadowZ);
        wheelSmokes = [.. wheelSmokePositions.Select(position => FxBlackSmoke.Thick.Create(Object, position).Require<FxBlackSmoke>())];
        StopMove();
    }

    protected override void OnEnable() => this.RunRoutineOnSceneObject(CoPlayActions());

    IEnumerator<float> CoPlayActions()
    {
        foreach (var (delay, action) in busActionsSequence)
        {
            yield return Timing.WaitForSeconds(delay);

            if (action == BusAction.ActionType.StopMove)
                StopMove();
            else if (action == BusAction.ActionType.StartMove)
                Move(FxBlackSmoke.SmokeSettings.BusPartSmoke);
            else
                Move(FxBlackSmoke.SmokeSettings.CutsceneMovingBus);
        }
    }

    /// <summary>Turns the wheels, rocks the bus, and emits smoke from the exhaust, or from the wheels if it has none.</summary>
    void Move(FxBlackSmoke.SmokeSettings settings)
    {
        bus.Wheels!.SetAnimationSpeed(1);
        bus.Skin.LayerEffects!.StartRolling(Tween.Endless);

        foreach (var exhaust in bus.SmokeByParts)
            exhaust.StartSmoke(settings);

        foreach (var smoke in wheelSmokes)
        {
            smoke.Setup(settings);
            smoke.IsPlaying = !bus.SmokeByParts.Any();
        }
    }

    void StopMove()
    {
        bus.Wheels!.SetAnimationSpeed(0);
        bus.Skin.LayerEffects!.StopRolling();
        bus.Skin.LayerEffects.SetRollToDown(offsetY: 0);

        foreach (var exhaust in bus.SmokeByParts)
            exhaust.StopSmoke();

        foreach (var smoke in wheelSmokes)
            smoke.IsPlaying = false;
    }
}
