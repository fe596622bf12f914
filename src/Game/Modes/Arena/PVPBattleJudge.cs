namespace Skelmoor;

/// <summary>Names the winner of a fight in the arena, once: the side that still has units. If both are gone together, the player.</summary>
public sealed class PVPBattleJudge : Component
{
    readonly GameController battle = GameController.Instance;

    /// <summary>Whether a side may have lost its last unit. True at the start, for a deck may have no unit that can come.</summary>
    bool needCheck = true;

    public event Action<UnitTeam> PVPTeamWin = delegate { };

    protected override void OnEnable()
    {
        battle.UnitRegister.UnitRemoved += Notice;
        battle.UnitRegister.UnitDied += Notice;
        battle.FixedStepEvent += Check;
    }

    protected override void OnDisable()
    {
        battle.UnitRegister.UnitRemoved -= Notice;
        battle.UnitRegister.UnitDied -= Notice;
        battle.FixedStepEvent -= Check;
    }

    void Notice(ICommonBehaviour unit) => needCheck |= unit.Team is UnitTeam.Left or UnitTeam.Right;

    void Check()
    {
        if (!needCheck)
            return;
        bool isRightGone = battle.AllUnitsDead(UnitTeam.Right);
        if (!isRightGone && !battle.AllUnitsDead(UnitTeam.Left))
        {
            // A corpse for which a side waits may be eaten or burnt, which raises no event.
            needCheck = battle.CorpseManager.HasCorpses;
            return;
        }
        Enabled = false;
        PVPTeamWin(isRightGone ? UnitTeam.Left : UnitTeam.Right);
    }
}

/// <summary>Lets the people of a rival drop a few items as they fall. A rival who has dropped any drops none in later battles.</summary>
public sealed class PVPInBattleItemsController(int league, string rivalId) : Component
{
    const int ScatterX = 20, ScatterZ = 45;
    const float SecondsUntilPickedUp = 2;

    readonly bool canTakeReward = !PVPManager.Instance.UsersWithDroppedItems.Contains(rivalId);
    int gotItemsNumber;

    static PVPRewards Rewards => PVPRewards.Instance;

    protected override void OnEnable() => Events.Instance.UnitReceivedFatalDamage += OnFatalDamage;

    protected override void OnDisable() => Events.Instance.UnitReceivedFatalDamage -= OnFatalDamage;

    void OnFatalDamage(CommonUnitBehaviour unit)
    {
        var battle = GameController.Instance;
        if (!canTakeReward || unit.Team != UnitTeam.Right || battle.BattleState != GameController.BattleStateEnum.InProgress)
            return;
        if (gotItemsNumber >= Rewards.GetMaxItemsNumber(league) || battle.Dice.Percent() > Rewards.GetChance(league))
            return;
        var reward = Rewards.GetReward(PVPRewards.RewardType.InBattleReward, league);
        reward.Resolve(DropManager.RandomSeed.Common, null);
        if (reward.ItemsList.FirstOrDefault() is not { } item)
            return;
        var at = unit.XYZ + new Vector3(battle.Dice.Next(-ScatterX, ScatterX + 1), 0, battle.Dice.Next(-ScatterZ, ScatterZ + 1));
        FxLootItem.Make(at).Init(item, 1, SecondsUntilPickedUp, giveItemOnOpen: true);
        gotItemsNumber++;
        PVPManager.Instance.UsersWithDroppedItems.Add(rivalId);
    }
}
