namespace Skelmoor;

/// <summary>After some adverts the sponsors rest. Meanwhile the button is grey, and in place of its price it says for how long.</summary>
public sealed class AdvertRest : Component, IFrame
{
    /// <summary>Empty when there is an advert.</summary>
    string wait = "";

    public required GreenButton Button { get; init; }
    public required TextV2 Price { get; init; }

    /// <summary>Until the next advert; most places have one at any time.</summary>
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
