using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor.Tests;

/// <summary>Which rewards are picked for boxes and for the seller's deals.</summary>
public sealed class PossibleRewardsTests : EconomyTest
{
    const int Boxes = 200;

    static PossibleRewards.ConfigData Row(string reward, int weight = 1, bool guaranteed = false) =>
        new(0, QuestReward.Parse(reward), weight, guaranteed);

    /// <summary>Opens many boxes with three rewards each.</summary>
    static IEnumerable<List<PossibleRewards.ConfigData>> OpenBoxes(params PossibleRewards.ConfigData[] rows) =>
        Enumerable.Range(0, Boxes).Select(_ => new PackRewardsGenerator().PickRows(rows, 3, Seed.PackRewards));

    [Theory]
    [InlineData("Coins 5", true)]
    [InlineData("unit h_cop", false)]
    [InlineData("unit h_cop;skin h_cop 2", true)]
    [InlineData("skin h_cop 1", false)]
    [InlineData("skin h_cop 2", true)]
    [InlineData("skin h_farmer 1", false)]
    [InlineData("unit h_farmer;skin h_farmer 1", true)]
    [InlineData("RandomUnit Rare", true)]
    [InlineData("RandomUnit Epic", false)]
    [InlineData("paint red", true)]
    [InlineData("paint yellow", false)]
    public void A_box_only_contains_rewards_that_are_new_to_the_player(string reward, bool isNew)
    {
        // a new reward is picked three times as often as the XP beside it
        World.Units.Add(CreatureType.h_cop);
        World.Skins.Add(new SkinnedCreature(CreatureType.h_cop, 1));
        var row = Row(reward, weight: 3);
        Assert.Equal([isNew ? 75 : 0, isNew ? 25 : 100], PackRewardsGenerator.GetRewardsChances([row, Row("xp 1")]));
    }

    [Fact]
    public void Guaranteed_rewards_replace_random_items_first()
    {
        var guaranteedRow = Row("legbox 1", weight: 0, guaranteed: true);
        var coins = Row("Coins 5", weight: 1);
        var items = Row("RandomItems 1", weight: 3);
        foreach (var box in OpenBoxes(guaranteedRow, coins, items))
        {
            Assert.Equal(3, box.Count);
            Assert.Single(box, guaranteedRow);
        }

        Assert.All(OpenBoxes(guaranteedRow, items), box => Assert.Equal(2, box.Count(row => row == items)));

        // nearly always drawn, but only once
        var red = Row("paint red", weight: 1_000_000);
        Assert.All(OpenBoxes(guaranteedRow, red, items), box => Assert.Contains(red, box));

        // none replaces another guaranteed reward
        var otherGuaranteedRow = Row("shop_box1 1", weight: 0, guaranteed: true);
        Assert.All(OpenBoxes(guaranteedRow, otherGuaranteedRow, items), box => Assert.Equal(2, box.Count(row => row.Guaranteed)));

        // without random items to replace, a guaranteed reward is added
        Assert.Equal(4, new PackRewardsGenerator().PickRows([guaranteedRow, Row("xp 1", guaranteed: true)], 3, Seed.Common).Count);
    }

    [Fact]
    public void A_box_contains_a_paint_only_once()
    {
        var red = Row("paint red", weight: 9);
        Assert.All(OpenBoxes(red, Row("Coins 5")), box =>
        {
            Assert.Equal(3, box.Count);
            Assert.InRange(box.Count(row => row == red), 0, 1);
        });
    }

    [Fact]
    public void No_more_random_paints_are_drawn_than_are_left()
    {
        var paint = Row("RandomPaints 1", weight: 9);
        var coins = Row("Coins 5");
        Assert.Equal(2, OpenBoxes(paint, coins).Max(box => box.Count(row => row == paint)));
        World.LockedPaints.Clear();
        Assert.All(OpenBoxes(paint, coins), box => Assert.DoesNotContain(paint, box));
    }

    [Fact]
    public void The_seller_offers_no_item_twice_while_there_are_others()
    {
        var rows = Enumerable.Repeat(Row("RandomItems 1"), 3);
        var offers = PossibleRewards.Resolve(rows, Seed.Common, avoidRepeatedItems: true);
        Assert.Equal(3, offers.SelectMany(offer => offer.ItemsList).Distinct().Count());
    }

    [Fact]
    public void Random_draws_follow_their_weights()
    {
        int[] weights = [1, 0, 3];
        int[] counts = new int[weights.Length];
        for (int i = 0; i < 4000; i++)
            counts[DropManager.GenerateDrop(weights.Length, it => it, it => weights[it])]++;

        Assert.InRange(counts[0], 850, 1150);
        Assert.Equal(0, counts[1]);
        // without any weight, the last is taken
        Assert.Equal(3, DropManager.GenerateDrop(4, it => it, _ => 0));
        Assert.Null(DropManager.GenerateDrop(0, _ => "", _ => 1));
    }

    [Fact]
    public void Every_box_contains_its_number_of_rewards_and_none_stays_random()
    {
        RewardServices.Instance = new RewardServices();
        FreshStart.LoadConfig();

        foreach (var box in new[] { Shop.Box.Shop_Box1, Shop.Box.LegBox, Shop.Box.HWBox })
        {
            for (int i = 0; i < Boxes; i++)
            {
                var rewards = Shop.Instance.GenerateRewards(box);
                Assert.Equal(Shop.Instance.GetChestCountInBoxPack(box), rewards.Count);
                Assert.All(rewards, reward => Assert.True(!reward.IsEmpty && reward.TotalRandomItems == 0, $"{box}: {reward}"));
            }
        }
    }
}
