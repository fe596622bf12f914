using System.Text;
using System.Text.Json.Nodes;

namespace Skelmoor.Tests;

/// <summary>
/// Adds a creature to the game, as a developer would: with a figure, a row, and a class for its special behaviour. The game's code doesn't
/// know it.
/// </summary>
public sealed class NewCreatureTests : BattleTest
{
    /// <summary>The new creature, with a number that no other creature has.</summary>
    const CreatureType Stubborn = (CreatureType)31;

    /// <summary>A zombie that takes no damage from the first hit.</summary>
    [BehaviourOf(Stubborn)]
    public sealed class StubbornBehaviour : ZombieBehaviour
    {
        bool wasHit;

        public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
        {
            bool isFirst = !wasHit;
            wasHit = true;
            return !isFirst && base.Attacked(dealer, damage, dmgType, dmgDirX, options);
        }
    }

    [Fact]
    public void A_new_creature_needs_only_a_figure_a_row_and_a_class()
    {
        AddFigure();
        AddRow();
        Begin();

        Battle.ZombieSpawner.SpawnOneUnit(Stubborn, level: 0);

        var newcomer = (StubbornBehaviour)Battle.UnitRegister.RightUnits.Single(it => it.CreatureType == Stubborn);
        Assert.Equal(77, newcomer.Creature.HealthPoints.Max);
        Assert.True(UnitsManager.IsBoss(Stubborn));

        float from = newcomer.XZ.X;
        Seconds(3);
        Assert.True(newcomer.XZ.X < from);

        Assert.False(Hit());
        Assert.True(Hit());

        // it rises as a dog, as its row says
        Seconds(5);
        Assert.Contains(Battle.UnitRegister.RightUnits, it => it.CreatureType == CreatureType.z_dog);

        bool Hit() => AttackManager.DoAttack(dealer: null, newcomer, 100, DamageType.Melee, dmgDirX: 1);
    }

    /// <summary>Adds the figure of z_naked under the new creature's name.</summary>
    static void AddFigure()
    {
        var baked = BakedFiles.ReadFigures(Assets.ReadBytes(BakedFiles.Figures));
        var figure = baked.Figures.Single(it => it.Name == "z_naked") with { Name = Stubborn.ToString() };
        Figures.Add(new BakedFigures([figure], baked.Clips), _ => null);
    }

    /// <summary>Adds a copy of the row of z_naked with a few values changed.</summary>
    static void AddRow()
    {
        var table = JsonNode.Parse(Assets.ReadBytes(WebConfigLoader.DefaultConfigFile))!.AsObject();
        var row = table["unit_z_naked"]!.DeepClone().AsObject();
        row["presentationOrderId"] = 999;
        row["PlayerRank"] = 1;
        row["healthPoints"] = 77;
        row["size"] = "Boss";
        row["rising"] = "z_dog 1 0";
        table["unit_" + Stubborn] = row;
        Assert.True(WebConfigLoader.Readers.Apply(ConfigValues.Read(Encoding.UTF8.GetBytes(table.ToJsonString()), new ConfigReport())));
    }
}
