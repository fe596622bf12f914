namespace Skelmoor.Tests;

public sealed class RewardTextTests : EconomyTest
{
    readonly List<string> faults = [];

    QuestReward Parse(string? text) => QuestReward.Parse(text, faults.Add);

    [Theory]
    [InlineData("", "")]
    [InlineData(";; ;", "")]
    [InlineData("Coins 100;Coins 50;xp 5;stamina 3", "xp 5;stamina 3;Coins 50")]
    [InlineData("prem  10-20 ", "Prem 10-20")]
    [InlineData("Coins 5;Coins 10-20", "Coins 15-25")]
    [InlineData("item_bread;carpart_Pipe1 2;LegBox 1;legbox 2", "item_bread 1;carpart_Pipe1 2;legbox 3")]
    [InlineData("RandomBuffs;RandomBuffs 2;RandomPaints", "RandomBuffs 3;RandomPaints 1")]
    [InlineData("RandomItems;RandomItems 2;RandomItems 1 LegendaryItem", "RandomItems 3 CommonItem RareItem;RandomItems 1 LegendaryItem")]
    [InlineData("RandomUnit", "RandomUnit None Common Rare Epic Legendary Exclusive StarReward")]
    [InlineData("UNIT h_cop;skin h_cop 1,3;skin h_farmer 1", "unit h_cop;skin h_cop 1,3;skin h_farmer 1")]
    [InlineData("buff EnhancedTeam 2;paint RED;Feature.Buffs", "buff EnhancedTeam 2;paint red;Feature.Buffs")]
    [InlineData("iap iap_1;Coins 20", "Coins 320;unit h_guard")]
    public void A_reward_can_be_read_from_a_text_and_written_again(string text, string written)
    {
        var reward = Parse(text);
        Assert.Empty(faults);
        Assert.Equal(written, reward.ToString());
        Assert.Equal(written, Parse(written).ToString());
    }

    [Theory]
    [InlineData("Coins", "Missing reward amount value for Coins")]
    [InlineData("Coins 1 2", "Unknown reward type Coins")]
    [InlineData("Coins 20-10", "Invalid reward amount (20-10) value for Coins")]
    [InlineData("xp 1 2 3", "Too many tokens for xp")]
    [InlineData("buff enhancedteam 2", "Failed to parse buff type enhancedteam")]
    [InlineData("unit z_naked", "Failed to parse reward unit (NOT IsHumanPersonOrItem): z_naked")]
    [InlineData("unit h_cop,h_farmer", "Failed to parse reward unit (invalid type): h_cop,h_farmer")]
    [InlineData("unit", "Missing reward value for unit")]
    [InlineData("skin h_cop", "Missing reward value for skin")]
    [InlineData("xmasbox 1", "Mission reward parsing failed, unknown item: xmasbox")]
    [InlineData("carpart_PipeEnd 1", "Mission reward parsing failed, unknown item: carpart_PipeEnd")]
    [InlineData("randompaints", "Mission reward parsing failed, unknown item: randompaints")]
    [InlineData("iap iap_2", "Could not resolve iap for QuestReward: iap_2")]
    public void An_invalid_token_is_reported_and_skipped(string token, string fault)
    {
        Assert.Equal("xp 1;stamina 2", Parse($"xp 1;{token};stamina 2").ToString());
        Assert.Equal([fault], faults);
    }

    [Theory]
    [InlineData("Coins many")]
    [InlineData("Coins 5-")]
    [InlineData("xp 3000000000")]
    [InlineData("item_bread;item_bread")]
    [InlineData("RandomItems 1 GoldenItem")]
    public void An_invalid_text_is_rejected(string text) => Assert.Throws<FormatException>(() => Parse(text));

    [Fact]
    public void Random_words_give_only_the_rewards_that_they_name_or_are_rejected()
    {
        string[] parts =
        [
            "Coins", "prem", "xp", "SafeCoins", "item_bread", "legbox", "1", "carpart_Step1", "carpart_", "buff", "EnergyDrink", "paint",
            "red", "unit", "h_cop", "10", "skin", "1,2", "iap", "iap_1", "Feature.PVP", "RandomItems", "RareItem", "RandomCarParts",
            "RandomBuffs", "RandomPaints", "RandomUnit", "Epic", "-3", "5-9", "9-5", "-", "--", ",", "2147483647", "99999999999", "ü", "",
        ];

        // mostly blanks and semicolons, so that many of the texts are valid
        string[] separators = [" ", " ", " ", ";", ";", "", "-"];
        var random = new Random(14);
        int validCount = 0;
        for (int i = 0; i < 100_000; i++)
        {
            string text = string.Concat(Enumerable.Range(0, random.Next(1, 9)).Select(_ => Pick(parts) + Pick(separators)));
            try
            {
                string[] written = Parse(text).ToString().Split(';', StringSplitOptions.RemoveEmptyEntries);
                Assert.All(written, token => Assert.True(IsNamed(token, text), $"{token} comes of {text}"));
                validCount++;
            }
            catch (FormatException) { }
        }

        Assert.InRange(validCount, 20_000, 99_000);

        string Pick(string[] from) => from[random.Next(from.Length)];
    }

    /// <summary>
    /// Whether a reward is named in the text that it was read from. The contents of a product aren't, and a box may be given by its
    /// number.
    /// </summary>
    static bool IsNamed(string token, string text) =>
        text.Contains(token.Split(' ')[0], StringComparison.OrdinalIgnoreCase) || text.Contains("iap_1") || token.Contains("box");
}
