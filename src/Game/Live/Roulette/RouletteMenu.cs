using Skelmoor.SaveGame;
using Lighting = Skelmoor.RouletteLightingController.Lighting;

namespace Skelmoor;

/// <summary>The daily wheel: a pull of the lever turns it, and its prize appears as chests. After an early leave it comes later.</summary>
[BundleMenu]
public sealed partial class RouletteMenu : WindowMenu
{
    const float ChestOffsetY = 21, DimSeconds = 0.5f, DimAlpha = 0.71f;

    static readonly Vector3[][] chestsPositions =
    [
        [],
        [new(0, ChestOffsetY, 0)],
        [new(-76, 15, 0), new(76, 15, 0)],
        [new(0, 89, 0), new(-90, -42, 0), new(90, -42, 0)],
        [new(90, 89, 0), new(-90, 89, 0), new(90, -89, 0), new(-90, -89, 0)],
    ];

    public RouletteController Controller { get; private set; } = null!;
    public RouletteLever Lever { get; private set; } = null!;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.FuelBar;

    static RouletteManager Manager => RouletteManager.Instance;

    static Vector3[] GetChestsPositions(int count) => count < chestsPositions.Length
        ? chestsPositions[count]
        : [.. Enumerable.Range(0, count).Select(i => new Vector3(RouletteController.GetCirclePosition(i, 360f / count, 0, 100), 0))
            .Select(static at => at + Vector3.UnitY * ChestOffsetY)];

    public override void Show()
    {
        base.Show();
        if (!Manager.IsRewardPending)
        {
            Controller.Lighting.SwitchMode(Lighting.Initial);
            return;
        }
        HideControls();
        Lever.SnapLever();
        Controller.SetRotation(Manager.GetDestinationAngleForNextReward(fullRotationsCount: 0));
        Controller.Lighting.SwitchMode(Lighting.RewardInitial);
        PlaceCentralReward(animate: false);
    }

    /// <summary>What is in chests is the player's already, so it flies to the bars whether he has looked or not.</summary>
    public override void Hide()
    {
        chestPlace.OpenAll();
        TryClaim();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsRoulette);
    }

    bool MayPull() => Manager.IsFeatureAvailable && MenuManager.Instance.CurrentMenu == this;

    void OnLeverSnappedManual()
    {
        Manager.SelectNextReward();
        Manager.SetLastLaunchNow();
        SaveGameService.Instance.SaveUserData("Roulette spun");
        NeedSyncOnHide = true;
        HideControls();
        SoundManager.TryPlayOn<SoundsRoulette>(static it => it.PlayRouletteRoll());
        Controller.Rotate(() => PlaceCentralReward(animate: true));
    }

    /// <summary>Giving the prize and forgetting it happen in one frame, so that no save has both or neither.</summary>
    void PlaceCentralReward(bool animate)
    {
        if (!IsShowing)
            return;
        var reward = Manager.RewardsConfig.Data[Manager.NextRewardIDToSegmentIndex()].Reward;
        bool isSurprise = reward.RandomItems.Count + reward.RandomBuffs + reward.RandomPaints + reward.RandomUnitTypes.Count > 0;
        reward.Resolve(RouletteManager.RandomSeed, null);
        var things = QuestRewardSplit.Split(reward);
        Controller.Lighting.SwitchMode(Lighting.Freeze);
        ShowDim();
        chestPlace.Prepare();
        chestPlace.SkipManualOpen = !isSurprise;
        chestPlace.AnimateChestsMove = animate && isSurprise;
        chestPlace.GiveRewardAndSpawnChests(things, GetChestsPositions(things.Count), RouletteManager.RandomSeed);
        Manager.ClearNextReward();
        NeedSyncOnHide = true;
        if (animate)
            SoundManager.TryPlayOn<SoundsRoulette>(static it => it.PlayRouletteWin());
    }

    /// <returns>false while there is nothing to take, or chests are shut</returns>
    public bool TryClaim()
    {
        if (!chestPlace.HasRewardsToSend)
            return false;
        chestPlace.SendAllRewards(immediate: true);
        Lever.UnSnapLever();
        Controller.Lighting.SwitchMode(Lighting.Initial);
        return true;
    }

    void OnButtonClaimClicked()
    {
        if (chestPlace.DidOpenAllChests)
            RaiseMenuClosed();
        else
            chestPlace.OpenNextItem();
    }
}
