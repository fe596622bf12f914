/*
 * Shows the bars of the interface at fixed fill levels, next to amount bars that react to two
 * buttons. AddWidgets draws one column of bars per share, then calls AddAmountBars and AddTimers
 * for the rows below. The numbers are constants written here, not a player's state. The experience
 * bar comes last because its values are set after the config is loaded.
 */
namespace Skelmoor.Debugging;

/// <summary>Bars from empty to full, and currency bars that start counting when pressed.</summary>
sealed class BarsPage : WidgetPage
{
    public static IEnumerable<NamedPage> Pages => [new("widgets:bars", () => new BarsPage())];

    protected override void AddWidgets()
    {
        Sheet.AddBanner("BARS", TextAnchor.UpperCenter, 0, -8, size: 20);

        // The second share tests a sliver: 3% of a bar 128 wide is less than 4 units.
        float[] shares = [0, 0.03f, 0.62f, 1];
        for (int i = 0; i < shares.Length; i++)
        {
            // Columns start at x 30, 180, 330 and 480, which leaves 22 units between bars 128
            // wide.
            float x = 30 + i * 150, share = shares[i];
            // The format rounds to whole numbers, so 0.62 becomes "62", and "620 / 1000" on the xp
            // bar.
            string percent = $"{share * 100:0}";
            AddBar("water", percent, x, -60, 128, 15, share).WithIcon("icons/award_water", scale: 1.45f);
            AddBar("rage", percent, x, -84, 128, 15, share).WithIcon("icons/award_rage", scale: 1.45f);
            AddBar("star", percent + " / 100", x, -112, 128, 17, share, 11).WithIcon("ui/star-full", scale: 0.92f);
            AddBar("xp", $"{share * 1000:0} / 1000", x, -138, 104, 13, share, 8);
            AddBar("go", "01:24", x, -160, 104, 15, share);
            Sheet.AddHealthBar("human", TextAnchor.UpperLeft, x, -184).Value = share;
            Sheet.AddHealthBar("zombie", TextAnchor.UpperLeft, x + 28, -184).Value = share;
            Sheet.AddHealthBar("human", TextAnchor.UpperLeft, x + 56, -184, 60, 6).Value = share;
        }

        Sheet.AddRect("frame", TextAnchor.UpperCenter, 0, -3, 190, 44).Object
            .Add(new AnimatedTiledImage { Sprite = Assets.RequireSprite("ui/tape"), Size = 5, TilesPerMinute = 60 });
        AddAmountBars();
        CostMana.Add(Sheet, TextAnchor.UpperLeft, 500, -251).Init(WaterManager.Resource.Water, amount: 25);
        CostMana.Add(Sheet, TextAnchor.UpperLeft, 544, -251).Init(WaterManager.Resource.Rage, amount: 20);
        AddTimers();

        var xp = ExperienceBar.Add(Sheet, TextAnchor.UpperLeft, 360, -290, 220);
        // Set before LoadConfig, while Set follows it, so level 7 and 64% are the last values this
        // page gives the bar.
        xp.ManualUpdate = true;
        LoadConfig();
        xp.Set(playerLevel: 7, percentToNextRank: 0.64f);
    }

    void AddTimers()
    {
        var waiting = ProgressBar.Add(Sheet, TextAnchor.UpperLeft, 330, -214, 128);
        waiting.Progress = 0.4f;
        waiting.Text = "2h 10m";
        waiting.Color = Colors.CommonEnum.Yellow;

        var ready = ProgressBar.Add(Sheet, TextAnchor.UpperLeft, 480, -214, 128);
        ready.Progress = 1;
        ready.Text = "READY";
        ready.ClockJumping = true;

        // Progress is not assigned here, so this bar shows the state that Add leaves it in.
        var next = ProgressBar.Add(Sheet, TextAnchor.UpperLeft, 330, -242, 128);
        next.Text = "8h";
        next.IsTransparentBackground = true;
    }

    /// <summary>
    /// Returns the bar so that callers can chain WithIcon; kinds without an icon ignore the result.
    /// </summary>
    FillBar AddBar(string kind, string label, float x, float y, float width, float height, float share, float size = 10)
    {
        var bar = Sheet.AddBar(kind, label, TextAnchor.UpperLeft, x, y, width, height, size);
        bar.Value = share;
        return bar;
    }

    void AddAmountBars()
    {
        var coins = Sheet.AddAmountBar("icons/award_coins", 12450, TextAnchor.UpperLeft, 30, -214, 78);
        var prem = Sheet.AddAmountBar("icons/award_prem", 86, TextAnchor.UpperLeft, 130, -214, 58, Colors.PremPaletteIndex);
        // The handler keeps a reference to the bar and changes its Amount: the first press takes
        // 12450 to 11810.
        Sheet.AddBlueButton("SPEND", TextAnchor.UpperLeft, 138, -254, 80, 36).Clicked = () => coins.Amount -= 640;

        // One press changes both currencies, 12450 to 13700 and 86 to 91, so two bars count at the
        // same time.
        Sheet.AddGreenButton("EARN", TextAnchor.UpperLeft, 30, -246, 100, 48, size: 20).Clicked = () =>
        {
            coins.Amount += 1250;
            prem.Amount += 5;
        };
    }
}
