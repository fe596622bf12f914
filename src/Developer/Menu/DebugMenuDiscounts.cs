namespace Skelmoor.Debugging;

/// <summary>
/// The sequence of shop bundles: current, past and unavailable ones. The offers use this page's clock, which can jump to the next change.
/// </summary>
sealed class DebugMenuDiscounts : DebugPanel
{
    static readonly Color current = Color.FromHex("7dff8a"), visited = Color.FromHex("ffd166"), unavailable = Color.FromHex("77808f");

    static DiscountsManager Discounts => DiscountsManager.Instance;
    static DiscountShopBundleService Service => Discounts.ShopBundleService;

    static TimeSpan TimeLeft => Discounts.GetTimeLeft(Discount.ServiceType.ShopBundle);

    protected override void AddEntries()
    {
        if (!Switches.IsDebugDiscounts)
            Switches.DebugDiscountsTime = DiscountsManager.Now;

        Switches.IsDebugDiscounts = true;
        Rows.Text(() => FormattableString.Invariant($"NOW: {DiscountsManager.Now:yyyy dd MMM HH:mm:ss}"));
        Rows.Button(() => "TIMELEFT: " + Describe(TimeLeft), () => SkipTime(TimeLeft));

        Rows.Button(() => "COOLDOWN: " + DescribeCooldown(), () =>
        {
            if (Service.CooldownCompleteDate - DiscountsManager.Now is { Ticks: > 0 } remaining)
                SkipTime(remaining);
        });

        Rows.Button("Skin offers", () => Menu.Open("Skins"));
        AddTiers("Convertion", Service.LastChances);
        AddTiers("Tier", Service.Bundles);
    }

    static string DescribeCooldown() => (Service.CooldownCompleteDate - DiscountsManager.Now) switch
    {
        null => "NULL",
        { Ticks: <= 0 } => "Complete",
        { } remaining => Describe(remaining),
    };

    static string Describe(TimeSpan remaining) => FormattableString.Invariant($"{(int)remaining.TotalHours}:{remaining:mm\\:ss}");

    void AddTiers(string name, IEnumerable<DiscountSequenceItem> items)
    {
        foreach (var tier in items.GroupBy(it => it.Tier).OrderBy(it => it.Key))
        {
            Rows.NewLine();
            Rows.Text(() => $"{name} [{tier.Key}]{(tier.Key == Service.CurrentTier ? " now" : "")}");

            foreach (var item in tier)
                Rows.Button(item.Element.ProductId.ShortId,
                    () => ProductsManager.Instance.RequestPayment(item.Element.Product), () => GetColor(item));
        }
    }

    static Color GetColor(DiscountSequenceItem item)
    {
        if (!item.Element.IsAvailable)
            return unavailable;
        if (Service.Current?.Element.ProductId == item.Element.ProductId)
            return current;

        return Service.ShowedDiscountsIds_CurrentIteration.Contains(item.ID) ? visited : Color.White;
    }

    static void SkipTime(TimeSpan time)
    {
        // one tick more, to be after the change
        Switches.DebugDiscountsTime += time + TimeSpan.FromTicks(1);
        Discounts.ProcessDiscounts(Discount.ProcessReasons.MapLoader);
    }

    /// <summary>Makes the offers use the trusted date again.</summary>
    public override void Close() => Switches.IsDebugDiscounts = false;
}
