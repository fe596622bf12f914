using Skelmoor.SaveGame;
using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor.Tests;

public sealed class QuestRewardTests : EconomyTest
{
    static QuestReward Parse(string text) => QuestReward.Parse(text);

    [Theory]
    [InlineData("Coins 5;item_bread 2;paint red", "Coins 3;item_bread;item_stew;paint red;unit h_cop",
        "Coins 8;item_bread 3;item_stew 1;paint red;unit h_cop")]
    [InlineData("RandomItems 2;skin h_cop 1", "RandomItems 3;RandomItems 1 RareItem;skin h_cop 1,2",
        "RandomItems 5 CommonItem RareItem;RandomItems 1 RareItem;skin h_cop 1,2")]
    [InlineData("Coins 10-20;RandomUnit Rare", "Coins 1-2;RandomUnit Epic Rare", "Coins 11-22;RandomUnit Rare Epic")]
    public void Rewards_add_up(string a, string b, string sum)
    {
        Assert.Equal(sum, (Parse(a) + Parse(b)).ToString());
        Assert.Equal(Parse(sum), Parse(b) + Parse(a));
    }

    [Theory]
    [InlineData(3, "xp 6;Coins 3-6;item_bread 9;unit h_cop;RandomItems 6 CommonItem RareItem")]
    [InlineData(0, "")]
    public void Only_countable_rewards_multiply(int times, string product)
    {
        var reward = Parse("xp 2;Coins 1-2;item_bread 3;RandomItems 2;RandomUnit Rare;unit h_cop");
        Assert.Equal(Parse(product), reward * times);
        Assert.Equal(times == 0, (reward * times).IsEmpty);
    }

    [Fact]
    public void Everything_countable_is_doubled_if_a_reward_is_given_twice()
    {
        var once = Parse("xp 1;stamina 2;SafeCoins 3;Coins 4;Prem 5-6;item_bread 7;carpart_Step1 8;legbox 9;buff EnergyDrink 10;"
            + "RandomBuffs 11;RandomPaints 12;RandomItems 13");
        var twice = Parse("xp 2;stamina 4;SafeCoins 6;Coins 8;Prem 10-12;item_bread 14;carpart_Step1 16;legbox 18;buff EnergyDrink 20;"
            + "RandomBuffs 22;RandomPaints 24;RandomItems 26");
        Assert.Equal(twice, once + once);
        Assert.Equal(twice, once * 2);
    }

    [Fact]
    public void Rewards_are_equal_in_any_order()
    {
        Assert.Equal(Parse("skin h_cop 1,2;unit h_cop;unit h_farmer"), Parse("unit h_farmer;unit h_cop;skin h_cop 2,1"));
        Assert.NotEqual(Parse("Coins 1"), Parse("Coins 1;skin h_cop 1"));
        Assert.NotEqual(Parse("Coins 1;skin h_cop 1"), Parse("Coins 1"));
        Assert.True(Parse("legbox 1").IsOneShopBox());
        Assert.False(Parse("legbox 2").IsOneShopBox());
    }

    [Fact]
    public void A_reward_is_split_into_its_parts()
    {
        var parts = QuestRewardSplit.Split(
            Parse("Coins 40;item_bread 2;legbox 2;RandomItems 1 RareItem;RandomUnit Rare;skin h_cop 1,2;SafeCoins 9"));
        Assert.Equal(
            "Coins 40 | item_bread 1 | item_bread 1 | legbox 2 | RandomItems 1 RareItem | RandomUnit Rare | skin h_cop 1 | skin h_cop 2",
            string.Join(" | ", parts));
        Assert.Throws<NotSupportedException>(() => QuestRewardSplit.Split(Parse("Coins 1-2")));
    }

    [Fact]
    public void A_random_sequence_continues_after_saving_and_loading()
    {
        var saver = new SaveGameJsonSaver();
        DropManager.Instance.OnSave(saver, saver);

        string[] drawn = [Draw(Seed.Craft), Draw(Seed.Craft)];

        DropManager.Instance.CleanupBeforeOnLoad();
        DropManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));

        // each seed has its own sequence
        Draw(Seed.Roulette);
        Assert.All(drawn, reward => Assert.Equal(reward, Draw(Seed.Craft)));

        static string Draw(Seed seed)
        {
            var reward = Parse("Coins 1-1000000;RandomItems 5;RandomCarParts 5;RandomBuffs 5;RandomPaints 1;RandomUnit");
            reward.Resolve(seed, excludeRewards: null);
            return reward.ToString();
        }
    }

    /// <param name="place">the byte of the state that gets this value</param>
    /// <param name="length">how much of the state is read; it has 232 bytes</param>
    [Theory]
    [InlineData(0, 0, 200)]
    [InlineData(0, 99, 232)]
    [InlineData(231, 0xff, 232)]
    public void A_damaged_random_sequence_is_rejected(int place, byte value, int length)
    {
        byte[] state = new SubtractiveRandom(seed: 7).Write();
        Assert.Equal(state, SubtractiveRandom.Read(state).Write());
        state[place] = value;
        Assert.Throws<FormatException>(() => SubtractiveRandom.Read(state.AsSpan(0, length)));
    }

    [Fact]
    public void Parts_or_items_replace_random_paints_when_none_are_left()
    {
        var reward = Parse("RandomPaints 5");
        // the player lacks only two paints
        reward.Resolve(Seed.Common, []);
        Assert.Equal((2, 3), (reward.Paints.Count, reward.CarParts.Values.Sum()));

        reward = Parse("RandomPaints 5");
        reward.Resolve(Seed.Common, [Parse("paint red")]);
        Assert.Equal((1, 4), (reward.Paints.Count, reward.CarParts.Values.Sum()));

        RewardServices.Instance = new FakeRewardServices { HasPartsLeft = false };
        reward = Parse("RandomPaints 5;RandomUnit Epic");
        reward.Resolve(Seed.Common, []);
        Assert.Equal((2, 3, 0), (reward.Paints.Count, reward.Items.Values.Sum(), reward.Units.Count));
    }

    [Fact]
    public void A_reward_can_only_be_given_once()
    {
        var reward = Parse(
            "Coins 10-20;item_bread 2;carpart_Step1;legbox 1;buff EnergyDrink 3;paint red;Feature.PVP;skin h_cop 1;iap iap_1");
        var before = reward.Give(animate: false, markAsGiven: true, Seed.Common);

        // the product iap_1 contains another 300 coins, and h_guard
        Assert.InRange(MoneyManager.Instance.Coins, 310, 320);
        Assert.Equal("Coins 310-320", before.ToString().Split(';')[0]);
        Assert.Equal(
            ["item_bread 2", "Step1", "LegBox 1", "EnergyDrink 3", "red", "h_guard", "Feature.PVP", "h_cop#1", "iap_1"], World.Given);
        Assert.Throws<InvalidOperationException>(() => reward.Give(animate: false, markAsGiven: true, Seed.Common));

        // a copy is a new reward
        reward.Clone().Give(animate: false, markAsGiven: true, Seed.Common);

        // screens name what the player got
        Assert.Equal(2, Parse("RandomItems 2").GiveAndGetResult(animate: false, Seed.Common).Items.Values.Sum());
    }

    [Fact]
    public void A_reward_costs_the_sum_of_its_parts_if_each_has_a_price()
    {
        Assert.Equal("Coins 720", QuestRewardCalcPrice.CalcPrice(Parse("item_bread 3;carpart_Step1 2;shop_box1 1")).ToString());
        Assert.Throws<NotSupportedException>(() => QuestRewardCalcPrice.CalcPrice(Parse("legbox 1")));
    }

    [Fact]
    public void Only_a_price_in_one_currency_is_paid()
    {
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 30);
        Assert.False(ShopUtils.TrySpendCurrency(Parse("Coins 31"), "test", allowSpend: true));
        // only asks whether the player could pay
        Assert.True(ShopUtils.TrySpendCurrency(Parse("Coins 30"), "test", allowSpend: false));
        Assert.True(ShopUtils.TrySpendCurrency(Parse("Coins 30"), "test", allowSpend: true));
        Assert.Equal(0, MoneyManager.Instance.Coins);
        Assert.Throws<InvalidOperationException>(() => ShopUtils.TrySpendCurrency(Parse("Coins 1;Prem 1"), "test", allowSpend: true));
    }
}
