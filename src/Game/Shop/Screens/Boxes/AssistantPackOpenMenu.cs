using Skelmoor.SaveGame;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The screen that opens a box, also called an assistant pack: the box falls, bursts, and leaves its rewards as chests. Each tap continues
/// to the next step.
/// </summary>
public sealed partial class AssistantPackOpenMenu : CommonMenu, IRevealingScreen, IFrameHandler
{
    const float FadeDuration = 0.25f, SecondsUntilChests = 0.1f;

    Shop.Box boxType;
    bool waitingForUserToClick, allChestsOpened;
    Tween? fade;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.FuelBar;

    /// <summary>False, because the contents are shown until the last tap.</summary>
    public override bool CanLeaveByTappingBar => false;

    public bool CanContinue => waitingForUserToClick || allChestsOpened || chestPlace.CanOpenNextItem;

    public void Init(Shop.Box box) => boxType = box;

    public override void Show()
    {
        // The previous box may still be fading out.
        TweenUtils.KillAndNull(ref fade);
        base.Show();
        waitingForUserToClick = false;
        allChestsOpened = false;
        PrepareStage();
        SoundManager.TryPlayOn<SoundsMap>(it => it.PlayChestFall(boxType));

        group.Opacity = 0;
        fade = group.TweenOpacity(1, FadeDuration).OnComplete(ShowBox);
    }

    /// <summary>Takes back the keyboard focus after a click on a chest, so that Space still works.</summary>
    public void OnFrame()
    {
        if (KeyboardNavigation.Menu == this && EventSystem.Selected != customFullscreenButton.Object)
            EventSystem.Select(customFullscreenButton.Object);
    }

    public override void OnBackKeyPressed() => CloseByPressing(customFullscreenButton);

    public override void Hide()
    {
        TweenUtils.KillAndNull(ref fade);
        base.Hide();
        ShowHint(null);
        SetMapState(MapController.MapUIStates.Default);

        // The cards leave one by one. There may be more than the box has rewards, because a reward with two items has two cards.
        int cardCount = Math.Max(Shop.Instance.GetChestCountInBoxPack(boxType), chestPlace.Object.Children.Count);
        float delay = ChestPlace.DelayBetweenRewards * cardCount;
        fade = group.TweenOpacity(0, FadeDuration).WithDelay(delay).OnComplete(() => Object.Active = false).OnKill(RaiseHideFinished);
    }

    static void SetMapState(MapController.MapUIStates state) => MapController.Instance?.ToggleUI(state);

    void ShowBox()
    {
        SetMapState(MapController.MapUIStates.BlackCamera);
        animatedBox.Object.Active = true;
        animatedBox.Drop(boxType);
        waitingForUserToClick = AnimatedBox.WaitsForTap(boxType);
        if (waitingForUserToClick)
            ShowHint("open");
        else
            PlayOpenSound();
    }

    void PlayOpenSound() => SoundManager.TryPlayOn<SoundsMap>(it => it.PlayChestOpen(boxType));

    void OnFullscreenCloseButtonClicked()
    {
        if (waitingForUserToClick)
        {
            waitingForUserToClick = false;
            ShowHint(null);
            animatedBox.Open();
            PlayOpenSound();
        }
        else if (allChestsOpened)
        {
            allChestsOpened = false;
            chestPlace.SendAllRewards(immediate: false);
            RaiseMenuClosed();
        }
        else if (!chestPlace.OpenNextItem())
        {
            return;
        }

        OnClickSound.PlaySound();
    }

    /// <summary>
    /// Saves while the box still counts as unopened, then shows its contents. If the game is killed, the player can open it again.
    /// </summary>
    void OnBoxOpened()
    {
        if (boxType == Shop.Box.Shop_Box1)
            AchievementService.Instance.Post(Achievement.OpenMilitaryPack, 1);

        Flash();
        if (SaveGameService.Instance.IsLoaded)
            SaveGameService.Instance.SaveUserData("AssistantPackOpenMenu.CoPlayAnimations");

        this.RunRoutineOnSceneObject(CoAnimateChestPlace());
    }

    IEnumerator<float> CoAnimateChestPlace()
    {
        yield return Timing.WaitForSeconds(SecondsUntilChests);

        if (Shop.Instance.OpenBox(boxType) is not { } rewards)
        {
            RaiseMenuClosed();
            yield break;
        }

        ShowHint("next");
        chestPlace.Object.Active = true;
        chestPlace.Prepare();
        chestPlace.SkipManualOpen = rewards.Count == 1;
        chestPlace.AnimateChestsMove = !chestPlace.SkipManualOpen;
        chestPlace.GiveRewardAndSpawnChests(rewards, ChestPlace.GetArcPositions(rewards.Count), Shop.GetBoxSeed(boxType));

        // The player takes a single reward himself.
        if (chestPlace.HasRewardsToSend)
            yield break;

        // The first of several chests opens by itself once it has arrived. If the box only contained a unit, the screen closes after its
        // introduction.
        while (MenuManager.Instance.CurrentMenu != this || !CanContinue)
            yield return Timing.WaitForFrame;

        OnFullscreenCloseButtonClicked();
    }

    void OnAllChestsOpened()
    {
        allChestsOpened = true;
        ShowHint("collect");
    }
}
