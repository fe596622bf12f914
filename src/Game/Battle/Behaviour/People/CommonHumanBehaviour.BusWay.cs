using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The battle is won, and people step aside to let the bus pass.</summary>
public abstract partial class CommonHumanBehaviour
{
    /// <summary>Depth of the road up to which the bus leaves room.</summary>
    public const float RoadTopAfterBusMoved = 62;

    const float RoadFrontAfterBusMoved = 10;
    const float LongestStartDelay = 0.3f;
    const float SamePlace = 0.0001f;

    /// <summary>When the unit began to make way for the bus, in fixed time.</summary>
    double moveAwayStartTime = double.PositiveInfinity;

    /// <summary>Where the unit waits, across the road.</summary>
    float randomZAwayFromBusWay;

    /// <summary>The unit stands where the bus won't touch it.</summary>
    public bool DidMoveAwayFromBusWay { get; set; }

    public bool IsMovingAwayFromBusWay
    {
        get => !DidMoveAwayFromBusWay && Clock.Fixed >= moveAwayStartTime;
        set => moveAwayStartTime = value ? Clock.Fixed + GameController.Instance.Dice.Range(0, LongestStartDelay) : double.PositiveInfinity;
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

    /// <summary>The unit jumps for joy, and now and then takes breath. The fight is over, so its dice have no say.</summary>
    IEnumerator<float> CoCheer()
    {
        int cheer = BattleUnit.GetClip(ClipData.HashCheer);
        bool rests = cheer == 0 || Luck.Shared.Next(4) == 0;
        yield return Timing.WaitFor(CoPlayClipOnce(rests ? ClipIdle : cheer));
    }

    /// <summary>One step, as far along the road as across it.</summary>
    float BeginMoveAwayFromBusWay()
    {
        BattleUnit.PlayClipIfNotPlaying(ClipMove);
        var at = XZ;
        float way = randomZAwayFromBusWay - at.Y;
        Mover.MoveToXZ(at.X + MathF.Abs(way) * MoveDirectionX, at.Y + way);
        if (MathF.Abs(XZ.Y - randomZAwayFromBusWay) <= SamePlace)
        {
            IsMovingAwayFromBusWay = false;
            DidMoveAwayFromBusWay = true;
        }
        return Timing.WaitForFrame;
    }
}
