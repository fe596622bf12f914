namespace Skelmoor;

/// <summary>Creates a scene's HUD bars, which are also the targets of flying icons. A bar is null if the scene doesn't have it.</summary>
public sealed partial class MenuManager
{
    /// <summary>Offset of the currency bars from the upper right corner, and the gap between them.</summary>
    const float RowX = -20, RowY = -10, RowGap = 12;

    static readonly Vector2 rankPosition = new(26, -24);

    /// <summary>The currency bars from right to left. The seasonal one sometimes replaces the fuel.</summary>
    static readonly (Bar Bar, float Width)[] row =
    [
        (Bar.FuelBar | Bar.SeasonalCurrencyBar, FuelBar.Width), (Bar.PremBar, 60), (Bar.CoinsBar, 78), (Bar.TicketBar, 60),
    ];

    /// <summary>Whether these are the map's bars, the only ones that can be tapped.</summary>
    public bool IsMap { get; init; }

    /// <summary>Called when a currency bar is tapped, to show where to get more.</summary>
    public Action<InGameCurrencies> CurrencyBarClicked { get; set; } = delegate { };

    public CurrencyBar? CoinsBar => FindBar<CurrencyBar>(Bar.CoinsBar);
    public CurrencyBar? PremBar => FindBar<CurrencyBar>(Bar.PremBar);
    public CurrencyBar? TicketsBar => FindBar<CurrencyBar>(Bar.TicketBar);
    public CurrencyBar? SeasonalEventCurrencyBar => FindBar<CurrencyBar>(Bar.SeasonalCurrencyBar);
    public FuelBar? StaminaBar => FindBar<FuelBar>(Bar.FuelBar);
    public PlayerRank? RankBar => FindBar<PlayerRank>(Bar.RankBar);

    T? FindBar<T>(Bar bar) where T : Component => GetBarTransform(bar)?.Get<T>();

    /// <summary>Adds the rank in the upper left corner, and the currency bars from the right.</summary>
    public void AddBars(Bar requestedBars)
    {
        if (requestedBars.HasFlag(Bar.RankBar))
            SetBar(Bar.RankBar, PlayerRank.Add(backBars, rankPosition.X, rankPosition.Y).Object);

        if (requestedBars.HasFlag(Bar.FuelBar))
        {
            var fuel = FuelBar.Add(backBars);
            SetBar(Bar.FuelBar, fuel.Object);
            fuel.Init(clickable: IsMap);
        }

        foreach (var (bar, _) in currencyBars.Where(it => requestedBars.HasFlag(it.Bar)))
        {
            float width = row.First(it => it.Bar.HasFlag(bar)).Width;
            var added = CurrencyBar.Add(backBars, width);
            added.Init(BarTypeToCurrencyType(bar), clickable: IsMap);
            added.Object.Active = bar != Bar.SeasonalCurrencyBar;
            SetBar(bar, added.Object);
        }

        ArrangeRow(takesSpace: _ => true);
    }

    /// <param name="takesSpace">whether a bar takes up space; if not, the next one takes its place</param>
    void ArrangeRow(Func<SceneObject, bool> takesSpace)
    {
        float x = RowX;
        foreach (var (kinds, width) in row)
        {
            var existingBars = bars.Where(it => kinds.HasFlag(it.Key)).Select(it => it.Value).ToList();
            // A bar that the scene doesn't have leaves a gap, so that each bar is at the same position in all scenes.
            bool isMissing = existingBars.Count == 0;
            if (!isMissing && !existingBars.Any(takesSpace))
                continue;

            existingBars.ForEach(bar => bar.Rect.AnchoredPosition = new Vector2(x, RowY));
            x -= width + RowGap;
        }
    }
}
