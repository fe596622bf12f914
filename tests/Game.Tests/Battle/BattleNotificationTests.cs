namespace Skelmoor.Tests;

/// <summary>The events that inform the rest of the game about a battle.</summary>
public sealed class BattleNotificationTests : BattleTest
{
    readonly List<string> raisedEvents = [];

    static Events Hub => Events.Instance;

    public BattleNotificationTests()
    {
        Hub.BattleStart += OnBattleStart;
        Hub.UnitHired += OnUnitHired;
        Hub.ActionHired += OnActionHired;
        Hub.AppearedOnBattlefield += OnAppeared;
    }

    void OnBattleStart(int missionId) => raisedEvents.Add($"start {missionId}");

    void OnUnitHired(CreatureType type) => raisedEvents.Add($"hired {type}");

    void OnActionHired(CreatureType type) => raisedEvents.Add($"thrown {type}");

    void OnAppeared(CommonBehaviour unit)
    {
        if (unit.CreatureType == CreatureType.z_cop)
            raisedEvents.Add("seen");
    }

    [Fact]
    public void The_start_of_a_battle_and_each_hire_raise_one_event()
    {
        Begin(deck: [CreatureType.h_naked, CreatureType.item_barrel]);
        Battle.LeftTeam.WaterManager.SetResourcesUnlimited(true, raiseEvent: false);
        Battle.CooldownManager.ForceCooldownEnd(CreatureType.h_naked);
        Battle.CooldownManager.ForceCooldownEnd(CreatureType.item_barrel);

        Battle.HireDesk.Hire(CreatureType.h_naked);
        // refused, because the card has a cooldown now
        Battle.HireDesk.Hire(CreatureType.h_naked);
        Battle.HireDesk.BuyAndDrop(CreatureType.item_barrel, new Vector3(0, 0, 40));
        Steps(2);
        Assert.Equal(["start 1", "hired h_naked", "thrown item_barrel"], raisedEvents);
    }

    [Fact]
    public void An_enemy_raises_one_event_when_it_comes_into_view()
    {
        Begin();
        var cop = Put(CreatureType.z_cop, 400);
        Seconds(1);
        Assert.DoesNotContain("seen", raisedEvents);
        Seconds(12);
        Assert.True(cop.XZ.X < 300);
        Assert.Single(raisedEvents, "seen");
    }
}
