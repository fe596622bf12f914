namespace Skelmoor.Debugging;

/// <summary>The daily wheel: waiting, spinning, or with a prize.</summary>
sealed class RoulettePage(bool hasPrize = false, bool isSpinning = false) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("roulette", () => new RoulettePage()),
        new("roulette:spinning", () => new RoulettePage(isSpinning: true)),
        new("roulette:prize", () => new RoulettePage(hasPrize: true)),
    ];

    protected override void Open()
    {
        if (hasPrize)
            RouletteManager.Instance.SelectNextReward();

        var menu = Menus.Present<RouletteMenu>();
        if (isSpinning)
            Spin(menu);
    }

    /// <summary>Spins the wheel, but doesn't give the prize.</summary>
    /// <param name="menu">null if another screen is open</param>
    static void Spin(RouletteMenu? menu)
    {
        RouletteManager.Instance.SelectNextReward();
        menu?.Controller.Rotate(() => { });
    }
}
