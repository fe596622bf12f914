using System.Globalization;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The player's unopened boxes, which some names call packs or assistant packs, and the marks on the shop's button.</summary>
public sealed partial class Shop : IPlayerProgress
{
    /// <summary>The names of purchases in older saves.</summary>
    public enum ObsoleteShopBundleType
    {
        None, Starter, Swat, Circus,
        CoinsBundle1, CoinsBundle2, CoinsBundle3, CoinsBundle4, CoinsBundle5,
        PremBundle1, PremBundle2, PremBundle3, PremBundle4, PremBundle5,
        Specops, Heist,
        ValuePack1, ValuePack2, ValuePack3, ValuePack4,
        StarterSale, Agent,
    }

    const string BoxesKey = "Shop.UnopenedAssistantPacks";
    const string TutorialKey = "Shop.IsTutorialCompleted", ViewedKey = "Shop.isViewedByShopButton";
    const string SeasonalBoxesKey = "WeeklyEventManager.Halloween2021.OpenedBoxCounter";

    readonly SortedList<Box, int> unopenedBoxes = [];
    readonly DeferredEvent boxesChangedEvent;

    public event Action AssistantPacksCountChanged = delegate { };

    /// <summary>Raised when the red mark on the shop's button may have changed.</summary>
    public event Action NotificationUpdated = delegate { };

    /// <summary>Whether the player has opened a box, and no longer needs the hint.</summary>
    public bool IsTutorialCompleted { get; set; }

    /// <summary>Whether the player has ever opened the shop with its button.</summary>
    public bool IsViewedByShopButton { get; set; }

    public int SeasonalEventBoxOpenedCount { get; set; }

    /// <summary>Whether the player has boxes to open.</summary>
    public bool HasUnopenedAssistantPacks => unopenedBoxes.Values.Any(count => count > 0);

    /// <summary>Whether the shop's button has a red mark.</summary>
    public bool NeedNotification => HasUnopenedAssistantPacks || HasMark(NewIndicatorsManager.KeyShopBundleOffer)
        || HasMark(NewIndicatorsManager.KeyValuePacks) || SellerManager.Instance.NeedNotification || AreTicketsMarkedAsNew;

    static bool AreTicketsMarkedAsNew => HasMark(NewIndicatorsManager.KeyTickets) && WeeklyEventManager.Instance.IsFeatureAvailable;

    static bool HasMark(string key) => NewIndicatorsManager.Instance.Get(key)!.IsActive;

    public void Init()
    {
        boxesChangedEvent.ReleaseOnSceneChange();
        WeeklyEventManager.Instance.CurrentEventIdChanged += (_, _) => MarkTicketsAsNew();
    }

    /// <summary>Marks tickets as new during an event, because the player may not know their use yet.</summary>
    static void MarkTicketsAsNew()
    {
        if (WeeklyEventManager.Instance.ActiveEvent != null)
            NewIndicatorsManager.Instance.Activate(NewIndicatorsManager.KeyTickets);
    }

    /// <param name="count">negative when boxes are opened</param>
    public void AddUnopenedPack(Box box, int count)
    {
        unopenedBoxes[box] = GetUnopenedAssistantPacksCount(box) + count;
        if (count < 0)
            IsTutorialCompleted = true;

        boxesChangedEvent.RaiseOrHold();
    }

    public int GetUnopenedAssistantPacksCount(Box box) => unopenedBoxes.GetValueOrDefault(box);

    /// <summary>Delays <see cref="AssistantPacksCountChanged"/> while the icons of new boxes fly.</summary>
    public void SuspendEventPacksChanged() => boxesChangedEvent.Hold();

    /// <summary>Raises <see cref="AssistantPacksCountChanged"/> if it was delayed, and delays it no longer.</summary>
    public void ResumeEventPacksChanged() => boxesChangedEvent.Release();

    public void CompleteTutorial() => IsTutorialCompleted = true;

    public void MarkAsViewedByShopButton() => IsViewedByShopButton = true;

    public void RaiseNotificationUpdated() => Log.SafeInvoke(NotificationUpdated);

    void RaiseBoxesChanged()
    {
        Log.SafeInvoke(AssistantPacksCountChanged);
        RaiseNotificationUpdated();
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(BoxesKey, string.Join(';', unopenedBoxes.Select(it => $"{GetName(it.Key)} {it.Value}")));
        saverServer.SaveItem(TutorialKey, IsTutorialCompleted);
        saverServer.SaveItem(ViewedKey, IsViewedByShopButton);

        if (SeasonalEventBoxOpenedCount != 0)
            saverServer.SaveItem(SeasonalBoxesKey, SeasonalEventBoxOpenedCount);
    }

    public void CleanupBeforeOnLoad() => unopenedBoxes.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (string entry in SavedLists.ParseStrings(loaderServer.LoadItem(BoxesKey, ""), ';'))
        {
            if (TryReadBoxes(entry, out var box, out int count))
                unopenedBoxes[box] = count;
            else
                Log.Warning("Unknown boxes in the save: " + entry);
        }

        IsTutorialCompleted = loaderServer.LoadItem(TutorialKey, false);
        IsViewedByShopButton = loaderServer.LoadItem(ViewedKey, false);
        SeasonalEventBoxOpenedCount = loaderServer.LoadItem(SeasonalBoxesKey, 0);
    }

    static bool TryReadBoxes(string entry, out Box box, out int count)
    {
        box = default;
        count = 0;

        string[] parts = entry.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == 2
            && EnumUtils.TryParseStored(parts[0], out box, ignoreCase: true) && box is >= 0 and < Box.Count
            && int.TryParse(parts[1], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out count);
    }
}
