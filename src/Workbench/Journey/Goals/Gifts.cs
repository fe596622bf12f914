namespace Skelmoor.Workbench;

/// <summary>Takes all available gifts: on tiles, for stars, for time spent in the game, and wherever a button offers one.</summary>
sealed class Gifts : Goal
{
    const string Collect = "gui.balloon.upgradetutorial.collect", Claim = "quest.claim";

    public override int Order => 10;
    public override int MaxTries => 30;

    public override bool Begin()
    {
        var starsManager = StarsManager.Instance;
        if (starsManager.StepsCountToClaim(starsManager.VisualStars) > 0)
            return Player.Press(MapController.Instance.StarBar.Object.Get<Button>());
        if (TilesStorage.Instance.CellCollection.MainTiles.FirstOrDefault(it => it.HasRewardWaiting) is { } tile)
            return Player.TapTile(tile);

        return OnLineRewardManager.Instance.IsRewardToClaim && Player.PressText(Collect);
    }

    public override bool HandleScreen(CommonMenu screen) =>
        Player.PressText(Claim, screen.Object) || Player.PressText(Collect, screen.Object);
}
