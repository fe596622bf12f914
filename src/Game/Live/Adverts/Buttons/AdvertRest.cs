namespace Skelmoor;

/// <summary>Makes a button grey while there is no advert for it, and shows the time until the next one in place of the price.</summary>
public sealed class AdvertRest : Component, IFrame
{
    /// <summary>The text with the time until the next advert; empty when there is one.</summary>
    string wait = "";

    public required GreenButton Button { get; init; }
    public required TextV2 Price { get; init; }

    /// <summary>Returns the time until the next advert. Most places have one at any time.</summary>
    public Func<TimeSpan> GetTimeLeft { get; set; } = static () => TimeSpan.Zero;

    public void OnFrame()
    {
        var left = GetTimeLeft();
        string text = left > TimeSpan.Zero ? Texts.Fill("advert.again", TimeUtils.GetDurationText(left, 1)) : "";
        if (text == wait)
            return;
        wait = text;
        bool isResting = wait != "";
        Price.Text = isResting ? wait : Texts.Get("advert.price");
        Button.IsGray = isResting;
        Button.Interactable = !isResting;
    }
}
