namespace Skelmoor;

/// <summary>
/// The speech balloons of a battle. No two of them stay over one another, and no small talk over a face: the less important one goes.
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

    /// <summary>
    /// Hides the balloon if it is over a face or a balloon that is more important. Asked in every frame, for speakers walk.
    /// </summary>
    public void MakeWay(FxBalloon balloon)
    {
        if (balloon.BalloonHidden)
            return;
        if (IsSmallTalk(balloon) && !GameController.Instance.BattleEffects.Faces.IsFree(balloon.Bubble))
        {
            balloon.BalloonHide();
            return;
        }
        bool isOlder = false;
        foreach (var other in shown)
        {
            if (other == balloon)
            {
                // All that follow came later.
                isOlder = true;
                continue;
            }
            bool overlaps = other.Exists() && !other.BalloonHidden && other.Room.Overlaps(balloon.Room);
            if (overlaps && GivesWayTo(balloon, other, isOlder))
                balloon.BalloonHide();
        }
    }

    static bool GivesWayTo(FxBalloon balloon, FxBalloon other, bool isOlder) =>
        IsSmallTalk(balloon) == IsSmallTalk(other) ? isOlder : IsSmallTalk(balloon);

    /// <summary>Whether such a line is only said now and then, as chance will have it.</summary>
    static bool IsSmallTalk(FxBalloon balloon) => UnitReplics.Instance.Infos[balloon.ReplicType].Chance < 100;
}
