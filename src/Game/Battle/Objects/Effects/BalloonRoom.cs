namespace Skelmoor;

/// <summary>
/// All that is being said in a battle. Two balloons never lie over one another, nor small talk over a face: the line that can be spared
/// goes.
/// </summary>
public sealed class BalloonRoom
{
    /// <summary>The oldest first.</summary>
    readonly List<FxBalloon> shown = [];

    public void Add(FxBalloon balloon)
    {
        shown.RemoveAll(static it => !it.Exists());
        shown.Add(balloon);
    }

    public bool IsFree(Area room)
    {
        foreach (var it in shown)
        {
            if (it.Exists() && it.Room.Overlaps(room))
                return false;
        }
        return true;
    }

    public void AddBubblesTo(List<Area> taken)
    {
        foreach (var it in shown)
        {
            if (it.Exists() && !it.BalloonHidden)
                taken.Add(it.Bubble);
        }
    }

    /// <summary>Speakers walk, so those that were apart may meet, and faces come under their words.</summary>
    public void MakeWay(FxBalloon balloon)
    {
        if (balloon.BalloonHidden)
            return;
        if (IsSmallTalk(balloon) && !GameController.Instance.BattleEffects.Faces.IsFree(balloon.Bubble))
        {
            balloon.BalloonHide();
            return;
        }
        bool isNewer = true;
        foreach (var other in shown)
        {
            if (other == balloon)
                isNewer = false;
            else if (other.Exists() && !other.BalloonHidden && other.Room.Overlaps(balloon.Room)
                && IsSpared(balloon, other, isOlder: !isNewer))
                balloon.BalloonHide();
        }
    }

    static bool IsSpared(FxBalloon balloon, FxBalloon other, bool isOlder) =>
        IsSmallTalk(balloon) == IsSmallTalk(other) ? isOlder : IsSmallTalk(balloon);

    /// <summary>What chance leaves unsaid most of the time.</summary>
    static bool IsSmallTalk(FxBalloon balloon) => UnitReplics.Instance.Infos[balloon.ReplicType].Chance < 100;
}
