namespace Skelmoor.Tests;

public sealed class BattleDisplayTests : BattleTest
{
    [Fact]
    public void Later_stains_are_drawn_over_earlier_ones_and_all_of_them_behind_the_units()
    {
        Begin();

        var stains = new List<SceneObject>();
        // more than the range of depths holds, so that all of them move back once
        for (int i = 0; i < GameController.StackEffectsCapacity + 50; i++)
        {
            stains.Add(new SceneObject("stain") { Position = new Vector3(i, 3, 40) });
            stains[i].Add(new ApplyParentByCategory { Category = ApplyParentByCategory.ParentCategory.TimeOrderEffectsApplyOffset });
        }

        Steps(1);

        // a picture at depth 40 is drawn 20 higher
        Assert.All(stains.Index(), it => Assert.Equal((it.Index, 20), (it.Item.WorldPosition.X, it.Item.WorldPosition.Y)));
        Assert.All(stains.Zip(stains.Skip(1)), it => Assert.True(it.First.WorldDepth > it.Second.WorldDepth));

        // all units are nearer than the road's far edge at 92
        Assert.InRange(stains[^1].WorldDepth, 209, 210.1f);
    }

    [Fact]
    public void The_gunner_counts_as_shown_while_any_of_her_figures_is()
    {
        Begin();

        var manager = Battle.BillReferenceManager;
        var first = new SceneObject("first") { Position = new Vector3(1, 0, 0) }.Add<BillReference>();
        var second = new SceneObject("second") { Position = new Vector3(2, 0, 0) }.Add<BillReference>();
        Assert.Equal(1, manager.LastBillPosition.X);
        first.Enabled = false;
        Assert.Equal(2, manager.LastBillPosition.X);
        second.Object.Destroy();
        Assert.False(manager.IsBillActive);
    }

    [Fact]
    public void Leaves_blow_across_the_road_as_the_final_wave_begins()
    {
        Begin();
        Battle.Object.Add<BattleStage>();
        Battle.InitFinalWave();
        Assert.True(Battle.Object.GetInChildren<FxLeaf>().Count >= 30);
    }
}
