namespace Skelmoor;

/// <summary>The speech balloons of a battle. They never overlap for long, and small talk never covers a face.</summary>
public sealed class BalloonLayout
{
    /// <summary>Oldest first.</summary>
    readonly List<FxBalloon> shown = [];

    public void Add(FxBalloon balloon)
    {
        shown.RemoveAll(it => !it.Exists());
        shown.Add(balloon);
    }

    /// <summary>Removes all balloons without fading them out.</summary>
    public void Clear()
    {
        foreach (var it in shown.Where(it => it.Exists()))
            it.Object.Destroy();

        shown.Clear();
    }

    /// <summary>Fades all balloons out.</summary>
    public void HideAll()
    {
        foreach (var it in shown.Where(it => it.Exists()))
            it.BalloonHide();
    }

    public bool IsFree(Bounds area)
    {
        foreach (var it in shown)
        {
            if (it.Exists() && it.MaxScreenArea.Overlaps(area))
                return false;
        }

        return true;
    }

    public void AddBubblesTo(List<Bounds> taken)
    {
        foreach (var it in shown)
        {
            if (it.Exists() && !it.BalloonHidden)
                taken.Add(it.Bubble);
        }
    }

    /// <summary>
    /// Hides the balloon permanently if it is small talk over a face, or overlaps one that is more important, or equally important but
    /// newer. Called in every frame, because speakers walk.
    /// </summary>
    public void HideIfOverlapping(FxBalloon balloon)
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
                // All following balloons are newer.
                isOlder = true;
                continue;
            }

            bool overlaps = other.Exists() && !other.BalloonHidden && other.MaxScreenArea.Overlaps(balloon.MaxScreenArea);
            if (overlaps && YieldsTo(balloon, other, isOlder))
                balloon.BalloonHide();
        }
    }

    static bool YieldsTo(FxBalloon balloon, FxBalloon other, bool isOlder) =>
        IsSmallTalk(balloon) == IsSmallTalk(other) ? isOlder : IsSmallTalk(balloon);

    /// <summary>Whether this type of line is said only by chance.</summary>
    static bool IsSmallTalk(FxBalloon balloon) => UnitReplics.Instance.Infos[balloon.ReplicType].Chance < 100;
}
