namespace Skelmoor.Debugging;

/// <summary>The daily wheel, waiting or with a prize.</summary>
sealed class RoulettePage(bool hasPrize) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
        [new("roulette", () => new RoulettePage(hasPrize: false)), new("roulette:prize", () => new RoulettePage(hasPrize: true))];

    protected override void Open()
    {
        if (hasPrize)
            RouletteManager.Instance.SelectNextReward();

        Menus.Present<RouletteMenu>();
    }
}
