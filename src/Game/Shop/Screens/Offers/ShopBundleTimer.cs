using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows the countdown of an offer on the label of the same object.</summary>
public sealed class ShopBundleTimer : Component
{
    ProductId? productId;
    Discount.ServiceType serviceType;
    bool timeOnly;
    bool showLastChanceWhenZero;
    RoutineHandle? countdown;

    /// <param name="productId">null for the current offer</param>
    /// <param name="timeOnly">leaves out the words around the time</param>
    public void Init(ProductId? productId, bool timeOnly, bool showLastChanceWhenZero, Discount.ServiceType serviceType)
    {
        this.productId = productId;
        this.timeOnly = timeOnly;
        this.showLastChanceWhenZero = showLastChanceWhenZero;
        this.serviceType = serviceType;
        StartTimer();
    }

    protected override void OnEnable() => StartTimer();

    protected override void OnDisable() => Timing.KillAndNull(ref countdown);

    void StartTimer()
    {
        Timing.KillAndNull(ref countdown);
        if (IsActiveInScene && serviceType != Discount.ServiceType.None)
            countdown = this.RunRoutineOnSceneObject(CoCountDown(Object.Require<TextV2>()), Segment.Slow);
    }

    IEnumerator<float> CoCountDown(TextV2 label)
    {
        while (true)
        {
            label.Text = FormatTime(DiscountsManager.Instance.GetTimeLeft(serviceType, productId));
            yield return Timing.WaitForFrame;
        }
    }

    string FormatTime(TimeSpan remaining)
    {
        if (remaining <= TimeSpan.Zero && showLastChanceWhenZero)
            return Texts.Get("gui.menu.shop.content.timer.lastChance");

        string time = TimeUtils.GetDurationText(remaining);
        return timeOnly ? time : Texts.Format("gui.menu.shop.content.timerText", time);
    }
}
