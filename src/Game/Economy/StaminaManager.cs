using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The fuel in the tank. Driving to a mission uses some, and it refills over time. Gifts may overfill it.</summary>
public sealed class StaminaManager : ISaveable
{
    /// <summary>The maximum amount of fuel, because the bar has room for three digits.</summary>
    public const int TotalMaxStamina = 999;

    const string StaminaKey = "StaminaManager.stamina";
    const string LastGainTimeKey = "StaminaManager.lastGainTime";

    readonly StashedAmount stamina =
        new("stamina", "StaminaManager.AddFromStash", () => TotalMaxStamina) { RaisesVisualFirst = true };

    /// <summary>Counts the adverts for fuel, which have the same pauses as those for coins.</summary>
    readonly AdvertCooldown advertCooldown = new("StaminaManager.adverts.",
        () => WebConfigParams.Instance.VideoCoinsMaxRewardsInARow, () => WebConfigParams.Instance.VideoCoinsCooldown);

    /// <summary>When the wait for the next unit of fuel began. Not used while the tank is full.</summary>
    DateTime lastGainTime;

    public static StaminaManager Instance { get; } = new();

    public event Action<int> StaminaVisualChanged = delegate { };

    /// <summary>Raised with the old and the new amount.</summary>
    public event Action<int, int> StaminaChanged = delegate { };

    internal Func<DateTime> Now { get; set; } = () => ConfigAndDateLoader.BestKnownDate;

    /// <summary>The amount up to which the tank refills automatically.</summary>
    public static int MaxStamina => WebConfigParams.Instance.MaxStamina;

    public static QuestReward OneStaminaCost => QuestReward.Parse(WebConfigParams.Instance.StaminaCostForOne);

    public int Stamina => stamina.Actual;

    /// <summary>The fuel on the bar, without what flying icons still carry.</summary>
    public int StaminaVisual => stamina.Visual;
    public bool IsFull => Stamina >= MaxStamina;

    /// <summary>Whether not even gifts or purchases fit into the tank any more.</summary>
    public bool IsOverfull => stamina.IsFull;

    /// <summary>The time until the tank gains the next unit of fuel.</summary>
    public TimeSpan RemainingTime => StoredDate.CorrectFutureStart(ref lastGainTime, Now()) + GainInterval - Now();

    /// <summary>The time until the next advert for fuel.</summary>
    public TimeSpan AdvertPauseLeft => advertCooldown.GetPauseLeft(Now());

    static TimeSpan GainInterval => TimeSpan.FromMinutes(WebConfigParams.Instance.StaminaMinutesToGain);

    public StaminaManager()
    {
        stamina.ActualChanged += (current, delta) => StaminaChanged(current - delta, current);
        stamina.VisualChanged += (current, _) => StaminaVisualChanged(current);
    }

    public void Init()
    {
        stamina.RevealOnSceneChange();
        ConfigAndDateLoader.Instance.NTPDateChanged += OnNTPBasedDateChanged;
    }

    public void Add(int amount)
    {
        if (!stamina.IsFull)
            stamina.Add(amount);
    }

    /// <inheritdoc cref="StashedAmount.AddToStash"/>
    public void AddToStash(int amount) => stamina.AddToStash(amount);

    /// <inheritdoc cref="StashedAmount.Reveal"/>
    public void AddFromStash(int amount) => stamina.Reveal(amount);

    /// <summary>Uses fuel. The wait for new fuel begins when the tank is no longer full.</summary>
    public void Remove(int amount)
    {
        if (IsFull)
            lastGainTime = Now();

        stamina.Remove(amount);
    }

    public void RegisterWatchedAdvert() => advertCooldown.RegisterWatchedAdvert(Now());

    public TimeSpan GetTimeUntilStaminaFill()
    {
        if (IsFull)
            return TimeSpan.Zero;

        int gainsAfterNext = MaxStamina - Stamina - 1;
        return RemainingTime + GainInterval * gainsAfterNext;
    }

    /// <summary>Adds a unit of fuel for each full interval, up to a full tank. The remaining time counts towards the next one.</summary>
    public void OnNTPBasedDateChanged(DateTime now) => Add(CollectGain(now));

    /// <summary>Returns the fuel gained so far that still fits into the tank, and starts the next wait.</summary>
    int CollectGain(DateTime now)
    {
        if (IsFull)
            return 0;

        var since = StoredDate.CorrectFutureStart(ref lastGainTime, now);
        long intervalCount = (long)((now - since) / GainInterval);
        if (intervalCount == 0)
            return 0;

        lastGainTime = since + GainInterval * intervalCount;
        return (int)Math.Min(intervalCount, MaxStamina - Stamina);
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(StaminaKey, Stamina);
        saverServer.SaveItem(LastGainTimeKey, lastGainTime);
        advertCooldown.OnSave(saverServer);
    }

    public void CleanupBeforeOnLoad() => stamina.Load(0);

    /// <summary>A new player starts with a full tank. Fuel gained while the game was closed is shown immediately.</summary>
    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        stamina.Load(loaderServer.LoadItem(StaminaKey, MaxStamina));
        lastGainTime = loaderServer.LoadItem(LastGainTimeKey, Now());
        // Loaded once more instead of added, so that no event is raised.
        stamina.Load(Stamina + CollectGain(Now()));
        advertCooldown.OnLoad(loaderServer);
    }
}
