namespace Skelmoor;

/// <summary>Ends an arena fight when one side has no units left. If both sides lose their last units together, the player wins.</summary>
public sealed class PVPBattleJudge : Component
{
    readonly GameController battle = GameController.Instance;

    /// <summary>Whether a side may have lost its last unit. True at the start, because a deck may have no usable units.</summary>
    bool needCheck = true;

    public event Action<UnitTeam> PVPTeamWin = delegate { };

    protected override void OnEnable()
    {
        battle.UnitRegister.UnitRemoved += RequestCheck;
        battle.UnitRegister.UnitDied += RequestCheck;
        battle.FixedStepEvent += Check;
    }

    protected override void OnDisable()
    {
        battle.UnitRegister.UnitRemoved -= RequestCheck;
        battle.UnitRegister.UnitDied -= RequestCheck;
        battle.FixedStepEvent -= Check;
    }

    void RequestCheck(ICommonBehaviour unit) => needCheck |= unit.Team is UnitTeam.Left or UnitTeam.Right;

    void Check()
    {
        if (!needCheck)
            return;

        bool isRightGone = battle.AllUnitsDead(UnitTeam.Right);
        if (!isRightGone && !battle.AllUnitsDead(UnitTeam.Left))
        {
            // Keep checking while there are corpses: one that should rise may be eaten or burnt, which raises no event.
            needCheck = battle.CorpseManager.HasCorpses;
            return;
        }

        Enabled = false;
        PVPTeamWin(isRightGone ? UnitTeam.Left : UnitTeam.Right);
    }
}

/// <summary>Makes a rival's units drop a few items when they die, but only in one battle per rival.</summary>
public sealed class PVPInBattleItemsController(int league, string rivalId) : Component
{
    const int ScatterX = 20, ScatterZ = 45;
    const float SecondsUntilPickUp = 2;

    readonly bool canTakeReward = !PVPManager.Instance.UsersWithDroppedItems.Contains(rivalId);

    /// <summary>The number of items dropped in this battle.</summary>
    int gotItemsNumber;

    static PVPRewards Rewards => PVPRewards.Instance;

    protected override void OnEnable() => Events.Instance.UnitReceivedFatalDamage += OnFatalDamage;

    protected override void OnDisable() => Events.Instance.UnitReceivedFatalDamage -= OnFatalDamage;

    void OnFatalDamage(CommonUnitBehaviour unit)
    {
        var battle = GameController.Instance;
        if (!canTakeReward || unit.Team != UnitTeam.Right || !battle.IsInProgress)
            return;
        // Unlike elsewhere, a result equal to the chance also counts.
        if (gotItemsNumber >= Rewards.GetMaxItemsNumber(league) || battle.Dice.Percent() > Rewards.GetChance(league))
            return;

        var reward = Rewards.GetReward(PVPRewards.RewardType.InBattleReward, league);
        reward.Resolve(DropManager.RandomSeed.Common, excludeRewards: null);

        if (reward.ItemsList.FirstOrDefault() is not { } item)
            return;

        var scatter = new Vector3(battle.Dice.Next(-ScatterX, ScatterX + 1), 0, battle.Dice.Next(-ScatterZ, ScatterZ + 1));
        FxLootItem.Create(unit.XYZ + scatter).Init(item, itemCount: 1, SecondsUntilPickUp, giveItemOnOpen: true);
        gotItemsNumber++;
        PVPManager.Instance.UsersWithDroppedItems.Add(rivalId);
    }
}
