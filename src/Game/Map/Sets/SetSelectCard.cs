/*
 * Builds the cards in the list of sets and carries out what a tap on them does. A real set gets a
 * panel with this component, while an announced one gets a panel that just shows a warning. Build
 * creates the parts once, and UpdateCard then fills, shows and hides them from the managers' data,
 * so a new card isn't ready to be seen until UpdateCard has run. OnClicked goes by the state that
 * UpdateCard left on the button to choose between claiming, handling a closed set and entering.
 */
using State = Skelmoor.ClaimableButton.ClaimableButtonState;

namespace Skelmoor;

/// <summary>One set in the list of sets: its picture, its stars, the reward for all stars, and the button to enter.</summary>
public sealed class SetSelectCard : Component
{
    public const float Width = 146, Height = 206;

    Image setImage = null!;
    FillBar starBar = null!;
    SceneObject completeHolder = null!, rewardHolder = null!, light = null!, busIcon = null!, descriptionHolder = null!;
    RewardPanel rewardPanel = null!;
    SceneObject playCutsceneButton = null!;

    public int SetId { get; private init; }
    public ClaimableButton ClaimableButton { get; private set; } = null!;

    /// <summary>Raised when the map has switched to this set.</summary>
    public event Action EnteredSet = delegate { };

    static SetManager Sets => SetManager.Instance;

    /// <summary>
    /// SetId is assigned before Build runs, because Build looks up the name, description and reward
    /// by it. The caller must run UpdateCard afterwards.
    /// </summary>
    public static SetSelectCard Add(SceneObject row, int setId, float x)
    {
        var panel = AddPanel(row, setId, x, out var picture);
        var card = panel.Add(new SetSelectCard { SetId = setId, setImage = picture });
        card.Build();
        return card;
    }

    /// <summary>
    /// Adds no SetSelectCard, so there is no state to keep up to date and no way to enter.
    /// </summary>
    public static void AddComingSoon(SceneObject row, int setId, float x)
    {
        var panel = AddPanel(row, setId, x, out var picture);
        picture.Material = Materials.UILocked;
        panel.AddCaption(Texts.Get("menu.SetSelect.ComingSoon"), TextAnchor.LowerCenter, 0, 40, Width - 16, size: 15);
        panel.Add(new GreenButton { Clicked = () => WarningMessageManager.ShowMessage(Texts.Get("menu.SetSelect.ComingSoonWarn")) });
    }

    /// <summary>
    /// Hands back the picture because both callers change its material: once for an announced set,
    /// and on every update for a real one.
    /// </summary>
    static SceneObject AddPanel(SceneObject row, int setId, float x, out Image image)
    {
        var panel = row.AddRaisedPanel(TextAnchor.LowerLeft, x, 5, Width, Height);
        image = panel.AddFittedImage(RewardResources.GetSetBackground(setId), TextAnchor.UpperCenter, 0, -56, size: 126);
        panel.AddCaption($"{Texts.Get("menu.SetSelect.Title")} {setId}".ToLocalUpper(),
            TextAnchor.UpperLeft, 8, -12, maxWidth: 60, size: 10, TextColorPalette.Note);
        return panel;
    }

    void Build()
    {
        light = Object.AddRays(Game.LightsStorage.Get(LightsStorage.Color.Yellow), TextAnchor.UpperCenter, 0, -62, Width).Object;
        // behind the picture
        light.SiblingIndex = 0;

        busIcon = Object.AddIcon("icons/menu_garage", TextAnchor.UpperRight, -18, -14, scale: 1.15f).Object;
        Object.AddBanner(Texts.GetUpper(SetManager.GetFeatureIDbySetID(SetId)), TextAnchor.LowerCenter, 0, 88, size: 13, Width - 8, 22);
        starBar = Object.AddBar("star", "", TextAnchor.LowerCenter, 3, 68, Width - 32, 14).WithIcon("ui/star-full", scale: 0.55f);

        // A holder of zero size, so that UpdateCard can hide the caption and the reward together.
        rewardHolder = Object.AddRect("reward", TextAnchor.LowerCenter, 0, 49, 0, 0).Object;
        rewardHolder.AddCaption(Texts.Get("menu.SetSelect.ClaimDescription"), TextAnchor.MiddleCenter,
            0, 12, Width - 16, size: 8, TextColorPalette.Note);
        rewardPanel = RewardPanel.Template.Create(rewardHolder).Require<RewardPanel>();
        rewardPanel.Object.Scale = new Vector2(0.8f);
        // ExtractReward throws for a set without a loaded config row, so the sets must be loaded
        // before their cards are built.
        rewardPanel.Set(Sets.ExtractReward(SetId));

        string description = Texts.Get(SetManager.GetFeatureIDbySetID(SetId) + ".description");
        descriptionHolder = Object.AddSentence(description, TextAnchor.MiddleCenter, 0, -38.5f, Width - 12, TextColorPalette.Note).Object;
        completeHolder = Object.AddCaption(
            Texts.Get("menu.SetSelect.Complete"), TextAnchor.LowerCenter, 0, 53, Width - 16, size: 12, TextColorPalette.Better).Object;

        ClaimableButton = ClaimableButton.Add(Object, "menu.SetSelect.Enter", TextAnchor.LowerCenter, 0, 7, Width - 14);
        ClaimableButton.ClaimButton.Clicked = OnClicked;
        // a tap anywhere else on the card does the same
        Object.Add(new Button { Clicked = OnClicked });

        var replayButton =
            Object.AddRoundButton("icons/feature_missionCutscene", TextAnchor.UpperLeft, 18, -38, scale: 0.65f, iconScale: 0.6f);
        replayButton.Clicked = () => MenuManager.Instance.Present<CutsceneMenu>(menu => menu.Init(SetId));
        playCutsceneButton = replayButton.Object;
    }

    /// <summary>
    /// Recomputes everything that can change while the list is open. It keeps no state of its own
    /// apart from the button's, so it can be called at any time after Build.
    /// </summary>
    public void UpdateCard()
    {
        bool isUnlocked = SetManager.IsSetUnlocked(SetId);
        bool isClaimed = Sets.IsSetRewardClaimed(SetId);
        setImage.Material = isUnlocked ? null : Materials.UILocked;
        descriptionHolder.Active = !isUnlocked;
        rewardHolder.Active = isUnlocked && !isClaimed;
        completeHolder.Active = isClaimed;
        busIcon.Active = Sets.ActiveSet == SetId;

        int earnedStars = MissionsStorage.Instance.GetEarnedStars(SetId);
        int max = MissionsStorage.GetMaxStars(SetId);
        starBar.Object.Active = isUnlocked;
        // The cast prevents integer division, which would show 12 of 15 stars as 0 instead of 0.8.
        starBar.Value = (float)earnedStars / max;
        starBar.Label.Text = $"{earnedStars}/{max}";

        // Null if stars alone don't unlock the set. The info then gets 0, but GetState still
        // passes the null on to GetClosedState.
        int? neededStars = SetManager.GetStarsNeeded(SetId);
        ClaimableButton.NeededStarsInfo.StarsToUnlock = neededStars ?? 0;
        ClaimableButton.State = GetState(isUnlocked, neededStars);
        // Must follow the assignment of State. A new set offers no replay, since its intro belongs
        // to the first entry.
        playCutsceneButton.Active = ClaimableButton.State == State.Unlocked && Sets.SetHasCutscene(SetId);
        // The mark on the map's button also leads here if the player has seen this set before.
        bool isWaiting = isUnlocked && Sets.IsWaiting(SetId);
        // For example, if set 2 is active and its main missions are won, an unlocked but
        // unfinished set 3 glows even though its state is plain Unlocked.
        light.Active = isWaiting || ClaimableButton.State is State.New or State.Complete;
    }

    /// <summary>
    /// The order matters: a reward comes before the lock, so a set with all its stars can be
    /// claimed even if it is locked, and comes before New and Unlocked, so it must be claimed
    /// before the button enters the set.
    /// </summary>
    State GetState(bool isUnlocked, int? neededStars)
    {
        if (Sets.IsHaveRewardForClaimNow(SetId))
            return State.Complete;
        if (!isUnlocked)
            return ClaimableButton.GetClosedState(neededStars);

        return Sets.IsNewSet(SetId) ? State.New : State.Unlocked;
    }

    /// <summary>
    /// The closing update shows the result at once. After a claim, the state is no longer Complete,
    /// so the next tap enters the set.
    /// </summary>
    void OnClicked()
    {
        if (ClaimableButton.State == State.Complete)
            Claim();
        else if (!ClaimableButton.HandleClickIfClosed())
            Enter();

        UpdateCard();
    }

    void Enter()
    {
        // If the intro starts, it takes over the callback, and the map must not be switched here
        // as well.
        if (CutsceneMenu.TryPlayIntro(SetId, EnteredSet))
            return;

        // Compared before ChangeSet, because afterwards ActiveSet may already equal SetId and the
        // loading effect would be skipped.
        bool changesMap = Sets.ActiveSet != SetId;
        MapController.Instance.ChangeSet(SetId, EnteredSet);

        if (changesMap)
            MapController.Instance.StartMapLoadingEffect();
    }

    void Claim()
    {
        // The reward is parsed first, so a failure leaves it unclaimed. ClaimReward comes before
        // Give because it throws if nothing can be claimed, which prevents giving a reward twice.
        var reward = Sets.ExtractReward(SetId);
        Sets.ClaimReward(SetId);
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        rewardPanel.AnimateFlyingReward(reward);
    }
}
