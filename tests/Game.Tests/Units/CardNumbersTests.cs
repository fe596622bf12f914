using ItemStat = Skelmoor.BattleItemUpgradeManager.UpgradeType;
using ParamType = Skelmoor.UnitParamPanel.ParamType;
using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor.Tests;

/// <summary>Compares the numbers on the cards of people and items with their effects in a battle.</summary>
public sealed class CardNumbersTests : ItemDropTest
{
    const int Level = 5;

    readonly record struct Hit(double At, int Damage, DamageType Type);

    readonly List<Hit> hits = [];
    readonly UnitParamPanel panel;

    public CardNumbersTests()
    {
        FontsController.Create();
        FreshStart.LoadPlayer();
        panel = UnitParamPanel.Add(new SceneObject("card"), TextAnchor.MiddleCenter, 0, 0, 200);
    }

    /// <summary>Each item, and each number on its card.</summary>
    public static TheoryData<CreatureType, string> Rows()
    {
        Assets.Load();
        FreshStart.LoadConfig();

        var rows = new TheoryData<CreatureType, string>();
        foreach (var template in UnitsManager.Instance.HumanItems)
        {
            foreach (var stat in template.Traits.Card.Stats)
                rows.Add(template.UnitId, GetName(stat));
        }

        return rows;
    }

    static string GetName(Enum stat) => $"{stat.GetType().Name}.{stat}";

    /// <summary>The number on the card; for shots of several bullets, the number for one bullet.</summary>
    float ShownNumber
    {
        get
        {
            // The last text is the change at the next level.
            string value = panel.Object.GetInChildren<TextV2>()[^2].Text;
            string lastWord = value.Split(' ')[^1];
            return ContentNumber.ParseFloat(lastWord.TrimEnd('s'));
        }
    }

    void Watch(ICommonBehaviour enemy) => enemy.WasAttacked += (_, _, damage, type, _, options) =>
    {
        if (!options.Critical)
            hits.Add(new Hit(Clock.Fixed, damage, type));
    };

    CommonUnitBehaviour AddEnemy(float x)
    {
        var enemy = PutStill(CreatureType.z_boomer, x);
        enemy.Creature.HealthPoints = new HealthPoints(100_000, 0);
        Watch(enemy);
        return enemy;
    }

    [Theory, MemberData(nameof(Rows))]
    public void The_numbers_on_an_items_card_are_correct(CreatureType item, string row)
    {
        var template = UnitsManager.GetTemplate(item);
        for (int i = 0; i < Level; i++)
            BattleItemUpgradeManager.Instance.IncrementLvl(item);

        var stat = template.Traits.Card.Stats.First(it => GetName(it) == row);
        if (stat is ItemStat type)
            panel.InitHumanItem(template, type, showNextValue: true);
        else
            panel.Init(template, (ParamType)stat);

        Begin(deck: [item]);
        Battle.LeftTeam.WaterManager.Rage.Resource = WaterManager.MaxRage;
        Battle.CooldownManager.ForceCooldownEnd(item);

        var (measuredValue, tolerance) = Measure(item, stat);
        Assert.Equal(measuredValue, ShownNumber, tolerance);
    }

    /// <summary>Drops the item on the road, and returns its measured effect and the tolerance of the measurement.</summary>
    (double Value, double Tolerance) Measure(CreatureType item, Enum stat)
    {
        const double step = 0.05;
        bool isMedkit = item == CreatureType.item_medkit;
        bool isRedBarrel = item == CreatureType.item_red_barrel;
        var nearTarget = AddTarget(stat is ParamType.Radius ? ShownNumber - 2 : 10);
        double start = Clock.Fixed;
        Assert.True(Battle.HireDesk.BuyAndDrop(item, new Vector3(0, 0, GameController.RoadMiddleZ)));

        switch (stat)
        {
            case ItemStat.HitPoints:
                return (Find<DestructibleItem>().HealthPoints.Max, 0);
            case ItemStat.Damage:
                Until(() => hits.Count > 0);
                return (hits[0].Damage, 0);
            case ItemStat.Healing:
                Until(() => IsReached(nearTarget));
                return (nearTarget.Creature.HealthPoints.Current - 1, 0);
            case ItemStat.Explosive:
                Find<RedBarrelBehaviour>().OnBarrelButtonClicked();
                return (hits.Find(it => it.Type == DamageType.Explosion).Damage, 0);
            case ItemStat.FireDamage:
                if (isRedBarrel)
                    Find<RedBarrelBehaviour>().OnBarrelButtonClicked();

                // the damage of fire is random within a small range
                Seconds(60);
                return (hits.Where(it => it.Type == DamageType.Fire).Average(it => it.Damage), 0.6);
            case ItemStat.Duration:
                Until(() => nearTarget.IsFrozen);
                start = Clock.Fixed;
                Until(() => !nearTarget.IsFrozen);
                break;
            case ItemStat.FireDuration:
                Seconds(15);
                // a longer interval between two shots is the time to reload
                var shots = hits.TakeWhile((it, i) => i == 0 || it.At - hits[i - 1].At < 1).ToList();
                double secondsPerShot = (shots[^1].At - shots[0].At) / (shots.Count - 1);
                return (secondsPerShot * shots.Count, step);
            case ItemStat.SpawnSpeed:
                nearTarget.Object.Destroy();
                Until(() => IsWaterOnRoad);
                start = Clock.Fixed;
                Until(() => !IsWaterOnRoad);
                Until(() => IsWaterOnRoad);
                break;
            case ParamType.PrepareTime:
                Until(() => Battle.CooldownManager.IsCooldownOver(item), 60);
                break;
            case ParamType.Duration:
                Until(() => Battle.FireZonesTracker.IsInAnyFireZone(nearTarget, out _));
                Until(() => !Battle.FireZonesTracker.IsInAnyFireZone(nearTarget, out _));
                break;
            case ParamType.Radius:
                var farTarget = AddTarget(-ShownNumber - 2);
                Until(() => IsReached(nearTarget));
                return (IsReached(farTarget) ? 0 : ShownNumber, 0);
            default:
                throw new NotSupportedException($"Nobody has measured {stat} yet.");
        }

        return (Clock.Fixed - start, step);

        // adds a unit that the item affects beside it, with the edge of its body at this place
        CommonUnitBehaviour AddTarget(float edge)
        {
            var target = isMedkit ? PutStill(CreatureType.h_naked, 0) : AddEnemy(0);
            var position = target.XZ with { X = edge + MathF.Sign(edge) * target.Width / 2 };
            Battle.FixedStepEvent += () => target.XZ = position;

            if (isMedkit)
                target.Creature.HealthPoints.Subtract(target.Creature.HealthPoints.Current - 1, pastShield: true);

            return target;
        }

        bool IsReached(CommonUnitBehaviour it) => isMedkit ? it.Creature.HealthPoints.Current > 1 : Battle.FireManager.IsTargetBurning(it);
    }

    static bool IsWaterOnRoad => Scene.Roots.Any(it => it.Get<FxLoot>() != null);

    static T Find<T>()
    {
        Until(() => Battle.LeftTeam.TeamUnits.OfType<T>().Any());
        return Battle.LeftTeam.TeamUnits.OfType<T>().Single();
    }

    [Fact]
    public void Health_and_damage_on_the_cards_of_people_are_correct()
    {
        var people = UnitsManager.Instance.CollectableHumanPeople.ToList();
        foreach (var person in people)
        {
            UnitsManager.Instance.SetUnitOwned(person.UnitId);
            UnitUpgradeManager.Instance.DebugUpgrade(person.UnitId, targetLevel: 1, itemsBonus: 2);
        }

        Begin(barricade: 100_000);

        // some people strike only barricades
        Watch(Battle.ZombieBase);

        foreach (var person in people)
        {
            var enemy = AddEnemy(180);
            var unit = Put(person.UnitId, 120, level: Spawner.Options.UnsetLevel);
            panel.Init(person, Stat.Health, reservedItems: null);

            // the id is only compared so that a failure names the person
            Assert.Equal((person.UnitId, unit.Creature.HealthPoints.Max), (person.UnitId, ShownNumber));

            panel.Init(person, person.IsRanged ? Stat.Ranged : Stat.Melee, reservedItems: null);
            hits.Clear();

            var type = person.Weapon?.Damage.Type ?? DamageType.Melee;
            Until(() => hits.Exists(it => it.Type == type));
            Assert.Equal((person.UnitId, hits.Find(it => it.Type == type).Damage), (person.UnitId, ShownNumber));
            enemy.Object.Destroy();
            unit.Object.Destroy();
            Seconds(1);
        }
    }
}
