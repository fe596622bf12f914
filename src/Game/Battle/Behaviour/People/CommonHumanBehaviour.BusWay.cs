using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>What people do when the battle is won: they cheer, step aside to let the bus pass, or run to its door.</summary>
public abstract partial class CommonHumanBehaviour
{
    /// <summary>Back edge of the strip of road on which people wait while the bus passes.</summary>
    public const float RoadTopAfterBusMoved = 62;

    const float RoadFrontAfterBusMoved = 10;
    const float MaxStartDelaySeconds = 0.3f;
    const float PositionTolerance = 0.0001f;

    bool isCheering, hasLeftCrowd;
    int shoutCount;

    /// <summary>When the unit began to make way for the bus, in fixed time; infinite if it doesn't.</summary>
    double moveAwayStartTime = double.PositiveInfinity;

    /// <summary>Depth of the road at which the unit waits.</summary>
    float randomZAwayFromBusWay;

    /// <summary>Whether the unit is out of the way of the bus.</summary>
    public bool DidMoveAwayFromBusWay { get; set; }

    /// <summary>Whether the unit is making room for the bus. Once set, this only becomes true after a random delay.</summary>
    public bool IsMovingAwayFromBusWay
    {
        get => !DidMoveAwayFromBusWay && Clock.HasReached(moveAwayStartTime);
        set => moveAwayStartTime = value
            ? Clock.Fixed + GameController.Instance.Dice.Range(0, MaxStartDelaySeconds)
            : double.PositiveInfinity;
    }

    public virtual void MoveAwayFromBusWay()
    {
        if (XZ.Y is >= RoadFrontAfterBusMoved and <= RoadTopAfterBusMoved)
        {
            DidMoveAwayFromBusWay = true;
            return;
        }

        IsMovingAwayFromBusWay = true;
        randomZAwayFromBusWay = GameController.Instance.Dice.Range(RoadFrontAfterBusMoved, RoadTopAfterBusMoved);
    }

    public void ResetMoveAwayFromBusWay()
    {
        DidMoveAwayFromBusWay = false;
        IsMovingAwayFromBusWay = false;
        randomZAwayFromBusWay = 0;
    }

    IEnumerator<float> CoCheer()
    {
        yield return Timing.WaitFor(CoPlayClipOnce(PickCheerClipAndShout()));
    }

    /// <summary>Returns the clip of a jump for joy, or sometimes of a rest. The unit may shout as it jumps.</summary>
    int PickCheerClipAndShout()
    {
        int cheerClip = BattleUnit.GetClip(ClipData.HashCheer);
        // Cheering is only an effect, so it doesn't use the battle's dice.
        if (cheerClip == 0 || GameRandom.Shared.Next(4) == 0)
            return ClipIdle;

        // The first shout is certain, and later ones are less and less likely.
        if (GameRandom.Shared.Next(1 + shoutCount * shoutCount) == 0)
        {
            shoutCount++;
            SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.PlayCheer(UnitsManager.GetGender(CreatureType)));
        }

        return cheerClip;
    }

    /// <summary>Keeps the unit cheering. Called in each fixed step by scenes that have taken over the unit's main routine.</summary>
    public void UpdateCheering()
    {
        if (isCheering && !BattleUnit.IsClipEnded)
            return;

        isCheering = true;
        BattleUnit.PlayClip(PickCheerClipAndShout());
    }

    /// <summary>Moves the unit to where it is drawn. From now on crowds don't shift its picture.</summary>
    public void LeaveCrowd()
    {
        XZ += BattleUnit.VisualOffset;
        BattleUnit.VisualOffset = Vector2.Zero;
        hasLeftCrowd = true;
    }

    public override Vector2? FixedVisualOffset => hasLeftCrowd ? Vector2.Zero : base.FixedVisualOffset;

    /// <summary>Runs one fixed step towards the target. Nothing slows or blocks the unit.</summary>
    /// <param name="speed">in units per second</param>
    public void RunTowards(Vector2 target, float speed)
    {
        if (target.X != XZ.X)
            Mover.LookAtDirection(right: target.X > XZ.X);

        int runClip = BattleUnit.GetClip(ClipData.HashRun);
        if (!BattleUnit.IsPlayingClip(runClip))
            BattleUnit.PlayClip(runClip, () => SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.PlayRunningStep()));

        BattleUnit.Animator.Speed = 1;
        BattleUnit.Animator.SetFloat(ClipData.HashMovePPS, speed);

        var offset = target - XZ;
        float step = speed * Clock.Step;
        XZ = offset.Length() <= step ? target : XZ + Vector2.Normalize(offset) * step;
    }

    /// <summary>Takes one diagonal step out of the way.</summary>
    float CoMoveAwayFromBusWay()
    {
        BattleUnit.PlayClipIfNotPlaying(ClipMove);

        var position = XZ;
        float offsetZ = randomZAwayFromBusWay - position.Y;
        Mover.MoveToXZ(position.X + MathF.Abs(offsetZ) * MoveDirectionX, position.Y + offsetZ);

        if (MathF.Abs(XZ.Y - randomZAwayFromBusWay) <= PositionTolerance)
        {
            IsMovingAwayFromBusWay = false;
            DidMoveAwayFromBusWay = true;
        }

        return Timing.WaitForFrame;
    }
}
