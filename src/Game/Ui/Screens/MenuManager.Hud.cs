namespace Skelmoor;

/// <summary>Puts up the bars of a scene, and knows them for the icons that fly there. Each is missing where it isn't needed.</summary>
public sealed partial class MenuManager
{
    /// <summary>The place of the row of currency bars, from the upper right corner, and the gap between two of them.</summary>
    const float RowX = -20, RowY = -10, RowGap = 12;

    static readonly Vector2 rankPlace = new(26, -24);

    /// <summary>The bars of currencies from right to left, after the fuel.</summary>
    static readonly (Bar Bar, float Width)[] amountBars = [(Bar.PremBar, 60), (Bar.CoinsBar, 78), (Bar.TicketBar, 60)];

    /// <summary>These are the map's bars, the only ones that can be tapped.</summary>
    public bool IsMap { get; init; }

    /// <summary>Shows the player where there is more of it.</summary>
    public Action<InGameCurrencies> CurrencyBarClicked { get; set; } = delegate { };

    public CurrencyBar? CoinsBar => FindBar<CurrencyBar>(Bar.CoinsBar);
    public CurrencyBar? PremBar => FindBar<CurrencyBar>(Bar.PremBar);
    public CurrencyBar? TicketsBar => FindBar<CurrencyBar>(Bar.TicketBar);
    public CurrencyBar? SeasonalEventCurrencyBar => FindBar<CurrencyBar>(Bar.SeasonalCurrencyBar);
    public FuelBar? StaminaBar => FindBar<FuelBar>(Bar.FuelBar);
    public PlayerRank? RankBar => FindBar<PlayerRank>(Bar.RankBar);

    T? FindBar<T>(Bar bar) where T : Component => GetBarTransform(bar)?.Get<T>();

    /// <summary>The rank in the upper left corner, and currency bars in a row from the right one.</summary>
    public void AddBars(Bar wanted)
    {
        if (wanted.HasFlag(Bar.RankBar))
            SetBar(Bar.RankBar, PlayerRank.Add(backBars, rankPlace.X, rankPlace.Y).Object);
        if (wanted.HasFlag(Bar.FuelBar))
        {
            SetBar(Bar.FuelBar, FuelBar.Add(backBars, RowX, RowY).Object);
            StaminaBar!.Init(clickable: IsMap);
        }
        // It takes the place of the fuel when its season comes.
        if (wanted.HasFlag(Bar.SeasonalCurrencyBar))
            AddCurrencyBar(Bar.SeasonalCurrencyBar, RowX, FuelBar.Width);
        float x = RowX - FuelBar.Width - RowGap;
        foreach (var (bar, width) in amountBars.Where(it => wanted.HasFlag(it.Bar)))
        {
            AddCurrencyBar(bar, x, width).Active = true;
            x -= width + RowGap;
        }
    }

    SceneObject AddCurrencyBar(Bar kind, float x, float width)
    {
        var bar = CurrencyBar.Add(backBars, x, RowY, width);
        bar.Init(BarTypeToCurrencyType(kind), clickable: IsMap);
        SetBar(kind, bar.Object);
        return bar.Object;
    }
}
