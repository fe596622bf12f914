namespace Skelmoor.Tests;

/// <summary>The text format of waves in the tables.</summary>
public sealed class DeckTextTests
{
    /// <summary>Numbers are pauses in seconds. "3z_naked^2" are three creatures of level 2.</summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("5 z_cop  10\r\n7", "5 z_cop^0 10 7")]
    [InlineData("3z_naked^2", "z_naked^2 z_naked^2 z_naked^2")]
    [InlineData("-3 0z_cop -1z_cop 2b_biker", "-3 b_biker^0 b_biker^0")]
    public void The_text_of_a_wave_is_read_as_pauses_and_creatures(string text, string expected) =>
        Assert.Equal(expected, string.Join(' ', Spawner.ParseDeckFromString(text).Select(card =>
            card.Type == DeckItem.ItemType.Delay ? $"{card.DelaySec}" : $"{card.CreatureType}^{card.Level}")));

    [Theory]
    [InlineData("z_naked^", "Failed to parse creature level: z_naked^")]
    [InlineData("z_naked^1^2", "Failed to parse creature level: z_naked^1^2")]
    [InlineData("2z_naked^x", "x isn't a number in 2z_naked^x")]
    [InlineData("5 zombie", "Could not find '_' character: zombie")]
    [InlineData("z_nosuchtype", "Invalid token element: z_nosuchtype")]
    [InlineData("item_barrel", "ite isn't a number in item_barrel")]
    [InlineData("5 z_cop\nz_cop", "Invalid token element: z_cop\nz_cop")]
    public void The_error_for_an_unreadable_wave_names_the_faulty_part(string text, string fault) =>
        Assert.Equal(fault, Assert.Throws<FormatException>(() => Spawner.ParseDeckFromString(text)).Message);

    [Theory]
    [InlineData("", false)]
    [InlineData("z_cop 1", false)]
    [InlineData("z_cop", true)]
    [InlineData("5 z_cop -5", true)]
    public void A_wave_whose_pauses_add_up_to_nothing_counts_as_having_none(string text, bool hasNoPause) =>
        Assert.Equal(hasNoPause, Spawner.HasNoPause(Spawner.ParseDeckFromString(text)));

    [Theory]
    [InlineData("z_skeleton 8 z_cop")]
    [InlineData("z_skeleton z_cop")]
    [InlineData("z_skeleton 0")]
    [InlineData("4 4")]
    public void The_text_of_a_skeleton_spawner_must_be_one_pause_and_one_creature(string text) =>
        Assert.Equal("Incorrect length of spawner info from config: " + text,
            Assert.Throws<FormatException>(() => SkeletonSpawner.Parse(text)).Message);
}
