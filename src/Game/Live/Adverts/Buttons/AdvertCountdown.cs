namespace Skelmoor;

/// <summary>Greys out a button while it has no advert, and shows the time until the next one in place of the price.</summary>
public sealed class AdvertCountdown : Component, IFrameHandler
{
    /// <summary>The time until the next advert, as text; empty if one is available.</summary>
    string waitText = "";

    public required GreenButton Button { get; init; }
    public required TextV2 Price { get; init; }

    /// <summary>Returns the time until the next advert. By default one is always available.</summary>
    public Func<TimeSpan> GetTimeLeft { get; set; } = () => TimeSpan.Zero;

    public void OnFrame()
    {
        var remaining = GetTimeLeft();
        string text = "";
        if (remaining > TimeSpan.Zero)
            text = Texts.Format("advert.again", TimeUtils.GetDurationText(RoundUp(remaining), componentsCount: 1));

        if (text == waitText)
            return;

        waitText = text;
        bool isWaiting = waitText != "";
        Price.Text = isWaiting ? waitText : Texts.Get("advert.price");
        Button.IsGray = isWaiting;
        Button.Interactable = !isWaiting;
    }

    /// <summary>Rounds up to whole hours or minutes, so that the advert is there when the player comes back after the time shown.</summary>
    static TimeSpan RoundUp(TimeSpan time)
    {
        var unit = time > TimeSpan.FromHours(1) ? TimeSpan.FromHours(1) : TimeSpan.FromMinutes(1);
        return time > unit ? Math.Ceiling(time / unit) * unit : time;
    }
}
