namespace Skelmoor;

/// <summary>The window in which the player collects the reward on an opened tile.</summary>
public sealed class TileRewardMenu : EnterTheTileMenu
{
    Cell cell = null!;
    RewardIcon lootIcon = null!;

    protected override (int Set, Cell Cell) Tile => (SetManager.Instance.ActiveSet, cell);

    /// <summary>Never null, because a tile without a reward doesn't open this window.</summary>
    QuestReward Reward => cell.CellReward!;

    public void Init(Cell cell) => this.cell = cell;

    public override void Show()
    {
        base.Show();
        // a screen above this one may switch to another set, which removes the tile
        SetManager.Instance.SetChanged += RaiseMenuClosed;
    }

    public override void Hide()
    {
        SetManager.Instance.SetChanged -= RaiseMenuClosed;
        base.Hide();
    }

    // the scene may end without hiding its screens
    protected override void OnDestroy()
    {
        base.OnDestroy();
        SetManager.Instance.SetChanged -= RaiseMenuClosed;
    }

    protected override void Build(SceneObject content)
    {
        base.Build(content);
        TextCaption.Text = Texts.GetUpper("gui.menu.tileReward.resourcesFound");
        // "Found by the road", whatever the reward is
        TextName.Text = Texts.GetUpper("gui.menu.tileReward.fuelTrack");
        lootIcon = Picture.AddRect("loot", TextAnchor.MiddleCenter, 0, 4, 0, 0).Object.Add<RewardIcon>();
        lootIcon.Object.Scale = new Vector2(2.4f);
    }

    protected override GreenButton AddButtonOK() =>
        Column.AddGreenButton(Texts.GetUpper("quest.claim"), TextAnchor.LowerCenter, 0, 0, ColumnWidth, ButtonHeight);

    protected override void SetReward()
    {
        lootIcon.Set(cell.VisualReward);
        RewardPanel.Set(Reward, showInfoButton: Reward.Items.Count > 0);
    }

    protected override void OnButtonOKClicked()
    {
        // the reward of a new rank comes first, in a window of its own
        if (RankStorage.Instance.NeedTakeReward || !cell.HasRewardWaiting)
            return;

        cell.MarkAsRewardCollected();
        TilesStorage.Instance.CellCollection.AddCollectedRewardTileCoord(cell.Coord);

        // a copy, because giving a reward changes it
        var reward = Reward.Clone();
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        RewardPanel.AnimateFlyingReward(reward);
        RaiseMenuClosed();
    }

    protected override void OnToggleInfoClicked(Toggle toggle)
    {
        if (!toggle.IsOn)
            return;

        var options = new PutItemMenuOptions { HeaderText = Texts.Get("gui.menu.putitem.caption.possibleRewards") };
        options.SetItems(Reward.Items);
        PutItemMenu.PresentAbove(toggle, options);
    }
}
