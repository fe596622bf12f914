using Skelmoor.SaveGame;
using Lighting = Skelmoor.RouletteLightingController.Lighting;

namespace Skelmoor;

/// <summary>The screen of the daily wheel. A player who leaves before the prize appears gets it next time.</summary>
[BundleMenu]
public sealed partial class RouletteMenu : WindowMenu
{
    const float ChestOffsetY = 21, DimSeconds = 0.5f, DimAlpha = 0.71f;

    /// <summary>The chests' positions, by how many chests there are.</summary>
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

    /// <summary>False from the pull of the lever until the prize is taken, like the button that leads back.</summary>
    public override bool CanLeaveByTappingBar => buttonBack.Active && base.CanLeaveByTappingBar;

    /// <summary>Takes the prize. Null before there is one, so that keys pull the lever.</summary>
    public override SceneObject? MainButton
    {
        get
        {
            if (buttonClaim.Object.Active)
                return buttonClaim.Object;

            return dim.Object.Active ? dim.Object : null;
        }
    }

    static RouletteManager Manager => RouletteManager.Instance;

    static Vector3[] GetChestsPositions(int count)
    {
        if (count < chestsPositions.Length)
            return chestsPositions[count];

        var circle = Enumerable.Range(0, count).Select(i =>
            RouletteController.GetCirclePosition(i, 360f / count, angleOffset: 0, radius: 100));
        return [.. circle.Select(position => new Vector3(position.X, position.Y + ChestOffsetY, 0))];
    }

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

    public override void Hide()
    {
        // The prize has already been given, so it flies to the bars even if some chests are still closed.
        chestPlace.OpenAll();
        TryClaim();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsRoulette);
    }

    bool IsRotationAvailable() => Manager.IsFeatureAvailable && MenuManager.Instance.CurrentMenu == this;

    void OnLeverSnappedManual()
    {
        Manager.SelectNextReward();
        Manager.SetLastLaunchNow();
        SaveGameService.Instance.SaveUserData("Roulette spun");
        NeedSyncOnHide = true;
        HideControls();
        SoundManager.TryPlayOn<SoundsRoulette>(it => it.PlayRouletteRoll());
        Controller.Rotate(() => PlaceCentralReward(animate: true));
    }

    /// <summary>Gives the picked prize, and shows it in chests.</summary>
    void PlaceCentralReward(bool animate)
    {
        // A player who has left gets the prize next time.
        if (!IsShowing)
            return;

        var reward = Manager.RewardsConfig.Data[Manager.NextRewardIDToSegmentIndex()].Reward;
        bool isSurprise = reward.RandomItems.Count + reward.RandomBuffs + reward.RandomPaints + reward.RandomUnitTypes.Count > 0;
        reward.Resolve(RouletteManager.RandomSeed, excludeRewards: null);

        Controller.Lighting.SwitchMode(Lighting.Freeze);
        ShowDim();
        chestPlace.Prepare();

        // Only what the wheel didn't show comes in chests.
        chestPlace.SkipManualOpen = !isSurprise;
        chestPlace.AnimateChestsMove = animate && isSurprise;

        var rewards = QuestRewardSplit.Split(reward);
        // The prize is given and cleared in the same frame, so that no save contains both or neither.
        chestPlace.GiveRewardAndSpawnChests(rewards, GetChestsPositions(rewards.Count), RouletteManager.RandomSeed);
        Manager.ClearNextReward();
        NeedSyncOnHide = true;

        if (animate)
            SoundManager.TryPlayOn<SoundsRoulette>(it => it.PlayRouletteWin());
    }

    /// <summary>Flies the prize to the bars, and resets the wheel.</summary>
    /// <returns>false if there is no prize, or some chests are still closed</returns>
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
