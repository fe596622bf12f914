using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The player's paints, and the current paint of the bus. Also picks random paints for rewards, but none that are seasonal or sold in the
/// shop; a reward that is given later can reserve some.
/// </summary>
public sealed partial class PaintManager : IPlayerProgress
{
    public const Paint Default = Paint.yellow;
    public const string SavablePrefix = "PaintManager.";

    const string UnlockedKey = SavablePrefix + "Unlocked", CurrentKey = SavablePrefix + "Current";
    const string NewPaintKey = SavablePrefix + "HaveNewPaint";

    /// <summary>The paints of seasonal events, which are never random rewards.</summary>
    public static readonly HashSet<Paint> UnusualPaints = [Paint.christmas, Paint.halloween, Paint.xmas19];

    static readonly Paint[] all = [.. Enum.GetValues<Paint>().Where(paint => paint != Paint.none).Order()];

    readonly HashSet<Paint> unlockedPaints = [Default];
    readonly DeferredEvent paintsChangedEvent;

    /// <summary>The number of random paints reserved for a later choice.</summary>
    int reservedToUnlock;

    public static PaintManager Instance { get; } = new();

    public static int TotalPaintsNumber => all.Length;

    /// <summary>Raised when the player has received a paint.</summary>
    public event Action PaintsChanged = delegate { };

    /// <summary>Whether there is a paint that the player hasn't seen.</summary>
    public bool HaveNewPaint { get; set; }

    public Paint Current
    {
        get;
        set
        {
            if (value == Paint.none)
                throw new InvalidOperationException("Trying to set paint = None. Unexpected value. Abort.");
            if (!IsPaintUnlocked(value))
                throw new InvalidOperationException("Setting locked paint as current will be rejected. Paint: " + value);

            field = value;
        }
    } = Default;

    public IEnumerable<Paint> UnlockedPaints => all.Where(IsPaintUnlocked);
    public IEnumerable<Paint> LockedPaints => all.Where(paint => !IsPaintUnlocked(paint));

    public PaintManager() => paintsChangedEvent = new DeferredEvent(() => PaintsChanged());

    public void Init() => paintsChangedEvent.ReleaseOnSceneChange();

    public bool IsPaintUnlocked(Paint paint) => unlockedPaints.Contains(paint);

    /// <summary>Whether the paint can be a random reward: it isn't seasonal, and no product contains it.</summary>
    public static bool IsUsualPaint(Paint paint) => !UnusualPaints.Contains(paint) && !ProductsManager.Instance.HasProductWithPaint(paint);

    public bool IsUsualLockedPaint(Paint paint) => !IsPaintUnlocked(paint) && IsUsualPaint(paint);

    /// <returns>the paint; None if the player already has it</returns>
    public Paint UnlockPaint(Paint toUnlock, bool raiseEvent)
    {
        Log.Info($"UnlockPaint {toUnlock}");
        if (toUnlock == Paint.none)
            throw new ArgumentException("Cant unlock paint = None");

        if (!unlockedPaints.Add(toUnlock))
        {
            Log.Warning("Paint already unlocked, paint: " + toUnlock);
            return Paint.none;
        }

        HaveNewPaint = true;
        if (raiseEvent)
            paintsChangedEvent.RaiseOrHold();

        return toUnlock;
    }

    /// <summary>Delays <see cref="PaintsChanged"/> while the icons of new paints fly.</summary>
    public void SuspendEventPaintsChanged() => paintsChangedEvent.Hold();

    public void ResumeEventPaintsChanged() => paintsChangedEvent.Release();

    /// <summary>Returns the number of paints that can still be random rewards, without the reserved ones.</summary>
    public int GetRandomPaintsCountReadyToUnlock() => all.Count(IsUsualLockedPaint) - reservedToUnlock;

    /// <summary>Returns one of the locked paints that can be random rewards, without unlocking it. Throws if there is none.</summary>
    public Paint GetRandomPaintForUnlock(DropManager.RandomSeed seed, IEnumerable<Paint>? exclude)
    {
        var candidates = all.Where(IsUsualLockedPaint).Except(exclude ?? []).ToList();
        return candidates.Count > 0
            ? candidates[DropManager.Instance.RandomInt(0, candidates.Count, seed)]
            : throw new InvalidOperationException("GetRandomPaintForUnlock. Haven't paints");
    }

    /// <summary>Reserves paints for a later choice.</summary>
    /// <returns>the number reserved</returns>
    public int TryReserveToUnlock(int count)
    {
        int lockedCount = all.Count(IsUsualLockedPaint);
        if (reservedToUnlock > lockedCount)
            Log.Error($"Detected that reserved to unlock [{reservedToUnlock}] > locked count [{lockedCount}]");

        int reservedCount = Math.Clamp(count, 0, Math.Max(0, lockedCount - reservedToUnlock));
        reservedToUnlock += reservedCount;
        return reservedCount;
    }

    /// <summary>Releases reserved paints after they were picked, or if they aren't needed. Throws if fewer are reserved.</summary>
    public void CancelReserve(int count)
    {
        if (count > reservedToUnlock)
            throw new InvalidOperationException($"Unreserved too much paint ({count}), reservedToUnlock was {reservedToUnlock}");

        reservedToUnlock -= count;
    }

    public static string SpriteName(Paint paint) =>
        paint != Paint.none ? "paint_" + paint : throw new ArgumentException("Trying to get sprite name for Paint.none");

    public static bool ParsePaint(string text, out Paint paint)
    {
        if (EnumUtils.TryParseStored(text, out paint, ignoreCase: true) && Array.IndexOf(all, paint) >= 0)
            return true;

        paint = Paint.none;
        Log.Warning("Can't parse paint type. String: " + text);
        return false;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        // an entry for each paint, which is empty if the paint is locked
        saverServer.SaveItem(UnlockedKey, string.Join(';', all.Select(paint => IsPaintUnlocked(paint) ? paint.ToString() : "")));
        saverServer.SaveItem(CurrentKey, Current.ToString());
        saverServer.SaveItem(NewPaintKey, HaveNewPaint);
    }

    public void CleanupBeforeOnLoad()
    {
        unlockedPaints.Clear();
        unlockedPaints.Add(Default);
        Current = Default;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (string name in SavedLists.ParseStrings(loaderServer.LoadItem(UnlockedKey, ""), ';'))
        {
            if (ParsePaint(name, out var paint))
                unlockedPaints.Add(paint);
        }

        bool isKnown = ParsePaint(loaderServer.LoadItem(CurrentKey, nameof(Paint.yellow)) ?? "", out var current);
        Current = isKnown && IsPaintUnlocked(current) ? current : Default;
        HaveNewPaint = loaderServer.LoadItem(NewPaintKey, false);
    }
}
