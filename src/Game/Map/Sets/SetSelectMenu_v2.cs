/*
 * Shows the sets as a scrolling row of cards, with the arena and the stars road as further ways
 * out. Build creates the controls, Init then chooses the scroll position, and Focus refreshes the
 * cards, marks and lock states from the managers. Init needs the scroll area from Build. While the
 * menu is enabled, it listens to the arena's timer, and disabling it ends both the listening and a
 * running scroll.
 */
using Skelmoor.Leaderboards;

namespace Skelmoor;

/// <summary>The list of sets, to choose which one the map shows, with a button to the arena below.</summary>
public sealed class SetSelectMenu_v2 : WindowMenu
{
    const float Width = 604, Height = 290, Margin = 13, Gap = 8;
    const float ScrollDelaySeconds = 0.5f, ScrollSeconds = 2;
    const string FpsKey = "setSelectMenu_ScrollToPosition", ArenaFeature = "Feature.PVP";

    /// <summary>
    /// Holds the real sets in ascending order. Announced sets are left out, so Focus doesn't update
    /// them.
    /// </summary>
    readonly List<SetSelectCard> cards = [];
    ScrollRect scroll = null!;
    ClaimableButton pvpClaimableButton = null!;
    TextV2 pvpTimerText = null!;
    SceneObject pvpMark = null!;
    GreenButton starsRoadButton = null!;
    SceneObject starsMark = null!;
    Sequence? scrollTween;

    /// <summary>False, because the first scroll along all sets is shown only once, and input during it was meant for the map.</summary>
    public override bool CanFastForward => false;

    public override MenuManager.Bar RequiredFrontBars =>
        MenuManager.Bar.CoinsBar | MenuManager.Bar.RankBar | MenuManager.Bar.PremBar | MenuManager.Bar.TicketBar;

    static SetManager Sets => SetManager.Instance;

    /// <summary>
    /// The set that the player most likely wants: a new one, one with a reward to claim, the one to continue in, or the active one.
    /// </summary>
    static int SuggestedSet
    {
        // New sets win, and the highest is taken: if 2 and 3 are both new, the result is 3.
        // Otherwise the lowest set with a reward comes first, then the lowest waiting one, so a
        // reward in set 1 beats a waiting set 4. Only unlocked sets are considered before falling
        // back to the active one.
        get
        {
            if (Sets.IsAnyNewSet())
                return Sets.GetLastNewSet();

            var setsWithReward = Sets.AvailableSets.Where(Sets.IsHaveRewardForClaimNow);
            var waitingSets = Sets.AvailableSets.Where(Sets.IsWaiting);
            return setsWithReward.Concat(waitingSets).FirstOrDefault(Sets.ActiveSet);
        }
    }

    /// <summary>
    /// The scroll position as a single number, so that Init can set it directly or animate it.
    /// </summary>
    float ContentX
    {
        get => scroll.Content.AnchoredPosition.X;
        set => scroll.Content.AnchoredPosition = new Vector2(value, 0);
    }

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -28, Width, Height);
        scroll = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -Margin, Width - 2 * Margin, 224)
            .AddHorizontalList(new Padding(2, -6, 2, 2));
        AddCards(scroll.Content);

        window.AddIcon("league/league-4", TextAnchor.LowerLeft, 34, 33, scale: 0.5f);
        window.AddCaption(
            Texts.GetUpper("menu.SetSelect.PvpCaption"), TextAnchor.LowerLeft, 56, 39, maxWidth: 200, size: 15, TextColorPalette.Title);
        window.AddSentence(Texts.Get(ArenaFeature + ".description"), TextAnchor.LowerLeft, 56, 25, paletteIndex: TextColorPalette.Note);

        pvpClaimableButton = ClaimableButton.Add(window, "menu.SetSelect.Enter", TextAnchor.LowerRight, -Margin, 15, 146);
        pvpClaimableButton.ClaimButton.Clicked = OnArenaClicked;
        pvpMark = pvpClaimableButton.Object.AddNewMark(TextAnchor.UpperRight, -4, -3).Object;
        pvpTimerText = window.AddCaption("", TextAnchor.LowerRight, -Margin - 156, 33, maxWidth: 130, size: 10);

        AddStarsRoadButton(window);
        window.AddTitle(Texts.GetUpper("menu.SetSelect.Caption"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    void AddStarsRoadButton(SceneObject window)
    {
        // The label stays empty until Focus writes the number of stars into it.
        starsRoadButton = window.AddBlueButton("", TextAnchor.UpperLeft, 22, 17, 136, 32, size: 13).WithIcon("ui/star-full", scale: 0.56f);
        starsRoadButton.Clicked = StarsRewardMenu.Open;
        starsMark = starsRoadButton.Object.AddNewMark(TextAnchor.UpperRight, -4, -3).Object;
    }

    /// <summary>
    /// Both loops share one counter, so announced sets follow the real ones without a gap.
    /// </summary>
    void AddCards(Rect row)
    {
        int count = 0;
        foreach (int id in SetManager.AllVisibleSetsIds)
        {
            var card = SetSelectCard.Add(row.Object, id, GetCardX(count++));
            // The set may be entered after this menu has closed, for instance at the end of an
            // intro, so a second close must not warn.
            card.EnteredSet += () => RaiseMenuClosed(warnIfAlreadyClosed: false);
            cards.Add(card);
        }

        var comingSoonIds = SaveGame.SavedLists.ParseInts(WebConfigParams.Instance.ComingSoonSets, ' ');
        // Skips announced ids that already have a real card: with 8 sets, "8 9" adds a card for 9
        // alone.
        foreach (int id in comingSoonIds.Where(id => id > SetManager.MaxSetCount))
            SetSelectCard.AddComingSoon(row.Object, id, GetCardX(count++));

        // The position after the last card is also the row's width, including the gap at the right
        // end: 8 + 8 * 154 = 1240 for eight cards.
        row.SizeDelta = new Vector2(GetCardX(count), 0);
    }

    /// <summary>
    /// The left edge of a card, counted from 0. Card 2 starts at 8 + 2 * 154 = 316.
    /// </summary>
    static float GetCardX(int cardIndex) => Gap + cardIndex * (SetSelectCard.Width + Gap);

    /// <summary>Scrolls to the suggested set. The first time, scrolls slowly from the last set to the first, to show all of them.</summary>
    public void Init()
    {
        if (Sets.IsViewedOnce)
        {
            // sets are numbered from 1
            float cardX = GetCardX(SuggestedSet - 1);
            // Half a card is added to aim at its middle: for set 3 that is 316 + 73 = 389.
            ContentX = scroll.GetCenteredX(cardX + SetSelectCard.Width / 2);
            return;
        }

        // Noted before the scroll starts, so closing the menu halfway doesn't bring the tour back
        // next time.
        Sets.MarkAsViewedOnce();
        ContentX = scroll.GetCenteredX(scroll.Content.Size.X);
        // Input stays locked until the sequence completes.
        Lock();
        FpsManager.Instance.PushHighFps(FpsKey);
        var movement = Tweener.To(() => ContentX, x => ContentX = x, 0, ScrollSeconds);
        // The frame rate is restored in OnKill rather than OnComplete, so that it also happens
        // when OnDisable stops the scroll early.
        scrollTween = new Sequence().AppendInterval(ScrollDelaySeconds)
            .Append(ListTour.Create(scroll, movement, ScrollSeconds)).LinkedTo(Object)
            .OnComplete(Unlock).OnKill(() => FpsManager.Instance.PopFps(FpsKey));
    }

    protected override void OnEnable()
    {
        // Each subscription needs its counterpart in OnDisable, or the scheduler would keep
        // calling a disabled menu.
        PVPScheduler.Instance.TimerChanged += ShowTimeLeft;
        PVPScheduler.Instance.LeagueEnded += OnLeagueEnded;
        pvpTimerText.Text = "";
    }

    protected override void OnDisable()
    {
        PVPScheduler.Instance.TimerChanged -= ShowTimeLeft;
        PVPScheduler.Instance.LeagueEnded -= OnLeagueEnded;
        TweenUtils.KillAndNull(ref scrollTween);
    }

    void ShowTimeLeft(TimeSpan remaining) => pvpTimerText.Text = Texts.FormatDuration("gui.menu.pvp.main.roomView.endIn", remaining);

    void OnLeagueEnded()
    {
        // the end of the next league is unknown until the player looks at the arena
        pvpTimerText.Text = "";
        // If another menu is in front, Focus would take the selection away from it.
        if (MenuManager.Instance.CurrentMenu == this)
            Focus();
    }

    /// <summary>
    /// Also brings the list up to date, so changes made in a menu opened from here appear once this
    /// one is focused again.
    /// </summary>
    public override void Focus()
    {
        cards.ForEach(card => card.UpdateCard());

        // Unknown stars count as 0.
        int stars = StarsManager.Instance.Stars ?? 0;
        starsRoadButton.Text.Text = $"{stars}  {Texts.GetUpper("menu.StarsRewardMenu.Title")}";
        starsMark.Active = StarsManager.Instance.NextToClaim(stars) != null;
        pvpMark.Active = PVPManager.Instance.IsRequireNotification;

        int? neededStars = StarsManager.Instance.StarsToUnlockFeature(ArenaFeature);
        pvpClaimableButton.NeededStarsInfo.StarsToUnlock = neededStars ?? 0;
        // The lock alone decides whether the arena is open. The number of stars just explains a
        // closed one, and may be null.
        pvpClaimableButton.State = FeaturesLocker.Instance.IsLocked(ArenaFeature)
            ? ClaimableButton.GetClosedState(neededStars)
            : ClaimableButton.ClaimableButtonState.Unlocked;
        // Selects the suggested set's button, or passes null if no card has that id.
        EventSystem.Select(cards.Find(card => card.SetId == SuggestedSet)?.ClaimableButton.Object);
    }

    void OnArenaClicked()
    {
        // A closed arena is dealt with by the button itself. An open one needs the player signed
        // in to the leaderboards before its menu appears.
        if (!pvpClaimableButton.HandleClickIfClosed())
            LeaderboardService.Instance.AuthenticateAndExecuteActionOrShowWarning(this, () => PVPMenu.Open());
    }
}
