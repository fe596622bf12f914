/*
 * Works out when to remind the player that his stamina is full or that a discount offer is about
 * to end. Setup in the base class reads Delay first, and fetches the text only if there is a
 * delay.
 */
namespace Skelmoor;

public sealed class NotificationStaminaFull()
    : Notification(NotificationType.StaminaFull, incrementsBadgeNumber: false, cancelOnGameResume: true)
{
    protected override string TextKey => "notification.staminaFull";

    /// <summary>
    /// With a second or less to go there is no reminder.
    /// </summary>
    protected override TimeSpan? Delay =>
        StaminaManager.Instance.GetTimeUntilStaminaFill() is { TotalSeconds: > 1 } remaining ? remaining : null;
}

/// <summary>Reminds the player of an offer two hours before it ends.</summary>
public abstract class NotificationOfferEnd(NotificationType type, Discount.ServiceType serviceType)
    : Notification(type, incrementsBadgeNumber: true, cancelOnGameResume: true)
{
    static readonly TimeSpan warning = TimeSpan.FromHours(2);

    protected Product? Product => DiscountsManager.Instance.Services[serviceType].CurrentProduct;

    /// <summary>
    /// With five hours left the reminder is due in three; with 90 minutes left the difference is
    /// negative, and NullIfPast turns it into null.
    /// </summary>
    protected override TimeSpan? Delay =>
        Product != null && Texts.Contains(TextKey) ? NullIfPast(DiscountsManager.Instance.GetTimeLeft(serviceType) - warning) : null;
}

/// <summary>Reminds the player of a bundle. Only some bundles have a text for this.</summary>
public sealed class NotificationShopBundleEnd() : NotificationOfferEnd(NotificationType.ShopBundleEnd, Discount.ServiceType.ShopBundle)
{
    /// <summary>
    /// Without a product the key lacks its id, but Delay checks Product before it looks the key up.
    /// </summary>
    protected override string TextKey => $"notification.ShopBundleEnd.{Product?.Id}";
}

public sealed class NotificationValuePackEnd() : NotificationOfferEnd(NotificationType.ValuePackEnd, Discount.ServiceType.ValuePack)
{
    protected override string TextKey => "notification.ValuePackEnd";
}
