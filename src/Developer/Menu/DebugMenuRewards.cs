using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>An editable list of rewards, which can be given from chests or a panel. The list is saved.</summary>
sealed class DebugMenuRewards : DebugPanel
{
    /// <summary>The initial rewards. The last one is empty, for typing.</summary>
    const string DefaultRewards =
        "xp 25#stamina 2#Coins 2#Prem 2#Spins 2#Tickets 2#Pumpkin 2#shop_box1 1;legbox 1#item_bread 1#item_chocolate 1#item_blood 1"
        + "#buff EnhancedTeam 1#buff ImprovedGenerator 1#buff EnergyDrink 1#carpart_Window2 1#paint red#RandomItems 1 CommonItem RareItem"
        + "#RandomBuffs 1#RandomPaints 1#unit h_farmer;unit item_turret;unit item_molotov;unit h_ballisticShielder;unit h_gorvash"
        + "#Feature.set_8#";

    const float RemovalDelaySeconds = 0.5f;

    readonly List<string> texts = [];

    bool opensChestsAutomatically = true;

    protected override void AddEntries()
    {
        string joinedTexts = string.IsNullOrEmpty(Switches.DebugMenuRewardsList) ? DefaultRewards : Switches.DebugMenuRewardsList;
        texts.Clear();
        texts.AddRange(joinedTexts.Split('#'));
        Rows.Toggle("Chests open", () => opensChestsAutomatically, isOn => opensChestsAutomatically = isOn);
        Rows.Button("Add", () =>
        {
            Change(() => texts.Add(""));
            Rows.ScrollToEnd();
        });

        Rows.NewLine();

        for (int i = 0; i < texts.Count; i++)
            AddReward(i);
    }

    void AddReward(int index)
    {
        Rows.InputField(() => texts[index], typed => Change(() => texts[index] = typed), cells: 2.5f);
        Rows.Button("Chests", () => GiveInChests(Read(index)), cells: 0.6f);
        Rows.Button("Panel", () => GiveFromPanel(Read(index)), cells: 0.6f);
        Rows.Button("-", () => Change(() => texts.RemoveAt(index)), cells: 0.3f);
    }

    void Change(Action change)
    {
        change();
        Save();
        Refresh();
    }

    void Save() => Switches.DebugMenuRewardsList = string.Join('#', texts);

    public override void Close() => Save();

    QuestReward Read(int index)
    {
        try
        {
            return QuestReward.Parse(texts[index], Toast);
        }
        catch (FormatException error)
        {
            Toast(error.Message);
            return new QuestReward();
        }
    }

    void GiveInChests(QuestReward reward)
    {
        reward.Resolve(DropManager.RandomSeed.Common, excludeRewards: null);

        var parts = QuestRewardSplit.Split(reward);
        if (parts.Count == 0)
            return;

        var place = ChestPlace.Add(MapController.Instance.CanvasHUD);
        place.Prepare();
        place.SkipManualOpen = opensChestsAutomatically;
        place.AnimateChestsMove = !opensChestsAutomatically;

        place.AllChestsOpened += () => Timing.CallDelayed(RemovalDelaySeconds, () =>
        {
            place.SendAllRewards(immediate: true);
            place.Object.Destroy();
        }, place.Object);

        place.GiveRewardAndSpawnChests(parts, ChestPlace.GetChestPositions(parts.Count), DropManager.RandomSeed.Common);
    }

    void GiveFromPanel(QuestReward reward)
    {
        var container = Menu.Object.AddRect("reward", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        var panel = container.Add<RewardPanel>();
        panel.Set(reward);
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        panel.AnimateFlyingReward(reward);
        Timing.CallDelayed(RemovalDelaySeconds, container.Destroy, container);
    }
}
