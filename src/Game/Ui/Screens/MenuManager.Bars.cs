namespace Skelmoor;

/// <summary>
/// The HUD's bars are behind the screens. Each screen brings the ones that it needs to the front, such as the coins in a shop.
/// </summary>
public sealed partial class MenuManager
{
    [Flags]
    public enum Bar
    {
        None = 0,
        CoinsBar = 1,
        FuelBar = 2,
        RankBar = 4,
        StarBar = 8,
        BuffBar = 16,
        PremBar = 32,
        TicketBar = 64,
        SafeBar = 128,
        SeasonalCurrencyBar = 256,

        /// <summary>Not a bar. On its own, it leaves all bars as they are.</summary>
        LeavePreviousBars = 65536,
    }

    /// <summary>The bars that screens bring to the front. The safe only moves on explicit request.</summary>
    static readonly Bar[] movableBars =
        [Bar.CoinsBar, Bar.PremBar, Bar.TicketBar, Bar.FuelBar, Bar.RankBar, Bar.StarBar, Bar.SeasonalCurrencyBar];

    static readonly (Bar Bar, InGameCurrencies Currency)[] currencyBars =
    [
        (Bar.CoinsBar, InGameCurrencies.Coins),
        (Bar.PremBar, InGameCurrencies.Prem),
        (Bar.TicketBar, InGameCurrencies.Tickets),
        (Bar.SeasonalCurrencyBar, InGameCurrencies.Pumpkin),
    ];

    readonly Dictionary<Bar, SceneObject> bars = [];
    SceneObject backBars = null!;
    SceneObject frontBars = null!;
    SceneObject? hudLocker;

    /// <summary>Parent of the bars behind the screens, which is where bars are unless a screen needs them.</summary>
    public SceneObject BackBars => backBars;

    /// <summary>Registers a bar. Each scene only has those that it needs.</summary>
    public void SetBar(Bar kind, SceneObject bar) => bars[kind] = bar;

    /// <summary>Returns null if the scene has no such bar.</summary>
    SceneObject? GetBarTransform(Bar bar)
    {
        if (bar != Bar.SafeBar && !movableBars.Contains(bar))
            throw new InvalidOperationException(bar.ToString());

        return bars.GetValueOrDefault(bar);
    }

    public void ShowBar(Bar bar)
    {
        MoveBarToFront(bar);
        GetBarTransform(bar)?.Active = true;
    }

    /// <summary>Shows the bar in front, at this position.</summary>
    /// <param name="position">relative to the side to which the bar is anchored</param>
    public void ShowBar(Bar bar, Vector2 position)
    {
        ShowBar(bar);
        GetBarTransform(bar)?.Rect.AnchoredPosition = position;
    }

    /// <summary>Hides a bar.</summary>
    public void DisableBar(Bar bar) => GetBarTransform(bar)?.Active = false;

    /// <summary>Shows a bar in front of the open screens.</summary>
    public void MoveBarToFront(Bar bar) => GetBarTransform(bar)?.SetParent(frontBars);

    public void MoveBarToBack(Bar bar) => GetBarTransform(bar)?.SetParent(backBars);

    public bool IsBarInFront(Bar bar) => GetBarTransform(bar)?.Parent == frontBars;

    public void MoveBarsToFront(Bar requestedBars)
    {
        foreach (var bar in movableBars)
        {
            if (requestedBars.HasFlag(bar))
                MoveBarToFront(bar);
        }
    }

    public void MoveAllBarsToFront() => Array.ForEach(movableBars, MoveBarToFront);

    public void MoveAllBarsToBack() => Array.ForEach(movableBars, MoveBarToBack);

    /// <summary>
    /// The screen that determines the front bars: the topmost one that doesn't leave them as they are. Null if there is none.
    /// High-priority screens cover the bars and don't count.
    /// </summary>
    CommonMenu? MenuWithBars => GetOpenMenus(MenuPriority.Normal).FindLast(menu => menu.RequiredFrontBars != Bar.LeavePreviousBars);

    /// <summary>Moves the bars that the topmost screen needs in front of it, and all others behind.</summary>
    void ShowBarsForMenu()
    {
        MoveAllBarsToBack();
        if (MenuWithBars is { } menu)
            MoveBarsToFront(menu.RequiredFrontBars);

        // Shows or hides the bars of events, before the row is arranged.
        CheckSeasonalEventMenuActions();
        if (!IsMap)
            return;

        // First place all bars, so that those which were skipped return to their positions.
        ArrangeRow(takesSpace: _ => true);
        if (IsHudCovered)
            ArrangeRow(takesSpace: bar => bar.Active && bar.Parent == frontBars);
    }

    /// <summary>Whether only the front bars are visible, which are then placed without gaps.</summary>
    bool IsHudCovered => GetOpenMenus(MenuPriority.Normal).Exists(menu => menu is WindowMenu { HasCover: true });

    /// <summary>
    /// Shows the ticket bar while events are available, and replaces the fuel bar with the seasonal currency if the screen requires that.
    /// </summary>
    public void CheckSeasonalEventMenuActions()
    {
        GetBarTransform(Bar.TicketBar)?.Active = WeeklyEventManager.Instance.IsFeatureAvailable;
        if (GetBarTransform(Bar.SeasonalCurrencyBar) is not { } seasonalBar)
            return;

        seasonalBar.Active = MenuWithBars is { RequireSeasonalEventBar: true };
        GetBarTransform(Bar.FuelBar)?.Active = !seasonalBar.Active;
    }

    public static InGameCurrencies BarTypeToCurrencyType(Bar barType)
    {
        foreach (var (bar, currency) in currencyBars)
        {
            if (bar == barType)
                return currency;
        }

        throw new NotSupportedException("Invalid bar type (not currency bar)");
    }

    public static Bar CurrencyToBarType(InGameCurrencies target)
    {
        foreach (var (bar, currency) in currencyBars)
        {
            if (currency == target)
                return bar;
        }

        throw new NotSupportedException("Invalid currency type (not bar currency)");
    }

    /// <summary>Whether the HUD should be locked whenever no screen is open.</summary>
    public bool IsHudLockExceptMenusRequested { get; private set; }

    public bool IsHudLocked => hudLocker is { Active: true };

    /// <summary>Locks or unlocks the HUD while no screen is open, so that the map can present something new.</summary>
    public void SetHudExceptMenusLocked(bool isHudExceptMenusLocked)
    {
        IsHudLockExceptMenusRequested = isHudExceptMenusLocked;
        UpdateHudExceptMenusLocker();
    }

    /// <summary>Blocks clicks on everything behind the screens, if this was requested and no screen is open.</summary>
    void UpdateHudExceptMenusLocker()
    {
        bool isLocked = IsHudLockExceptMenusRequested && AllMenusAreClosedAndNotBusy;
        if (isLocked && hudLocker == null)
        {
            hudLocker = AddLayer("locker");
            hudLocker.Add(new RaycastableGraphic { IsLock = true });
        }

        hudLocker?.Active = isLocked;
    }
}
