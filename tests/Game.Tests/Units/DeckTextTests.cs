namespace Skelmoor.Tests;

/// <summary>Waves as people write them.</summary>
public sealed class DeckTextTests
{
    [Theory]
    [InlineData("", "")]
    [InlineData("5 z_cop  10\r", "5 z_cop^0 10")]
    [InlineData("3z_naked^2", "z_naked^2 z_naked^2 z_naked^2")]
    [InlineData("-3 0z_cop -1z_cop 2b_biker", "-3 b_biker^0 b_biker^0")]
    public void A_wave_is_pauses_and_creatures(string text, string expected) =>
        Assert.Equal(expected, string.Join(' ', DeckText.Parse(text).Select(static card =>
            card.Type == DeckItem.ItemType.Delay ? $"{card.DelaySec}" : $"{card.CreatureType}^{card.Level}")));

    [Theory]
    [InlineData("z_naked^", "Failed to parse creature level: z_naked^")]
    [InlineData("z_naked^1^2", "Failed to parse creature level: z_naked^1^2")]
    [InlineData("2z_naked^x", "x is no number in 2z_naked^x")]
    [InlineData("5 zombie", "Could not find '_' character: zombie")]
    [InlineData("z_nosuchtype", "Invalid token element: z_nosuchtype")]
    [InlineData("item_barrel", "ite is no number in item_barrel")]
    [InlineData("5 z_cop\nz_cop", "Invalid token element: z_cop\nz_cop")]
    public void What_cannot_be_read_is_named(string text, string fault) =>
        Assert.Equal(fault, Assert.Throws<FormatException>(() => DeckText.Parse(text)).Message);

    [Theory]
    [InlineData("5 5 b_biker 7", 17, 10)]
    [InlineData("b_biker 7", 7, 0)]
    public void Pauses_are_added_up(string text, int all, int beforeTheFirst)
    {
        var deck = DeckText.ParseLoop(text);
        Assert.Equal((all, beforeTheFirst), (DeckText.DelaysIn(deck), DeckText.DelaysBeforeFirst(deck)));
    }

    /// <summary>It would bring creatures without end in one step.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("z_cop")]
    [InlineData("5 z_cop -5")]
    public void A_wave_without_a_pause_never_repeats(string text) => Assert.Throws<FormatException>(() => DeckText.ParseLoop(text));
}
