namespace Skelmoor;

/// <summary>Where the card of an exclusive unit leads. Offers and events each enter their screen here.</summary>
public sealed class CardLinks
{
    readonly Dictionary<ExclusiveUnitSection.SectionType, Action> openers = new()
    {
        [ExclusiveUnitSection.SectionType.ShopBundle] = static () =>
            MenuManager.Instance.Present<OfferMenu>(static menu => menu.InitActiveShopBundle(), MenuManager.PresentMenuOptions.HideTopMenu),
    };

    public static CardLinks Instance { get; } = new();

    /// <summary>The event that is on sells its people in the shop.</summary>
    public bool IsSeasonalEventTime { get; set; }

    public void Open(ExclusiveUnitSection.SectionType section) =>
        (openers.GetValueOrDefault(section) ?? throw new InvalidOperationException("Unexpected section: " + section))();
}
