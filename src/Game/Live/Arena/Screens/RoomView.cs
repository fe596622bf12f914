using Skelmoor.Skedra;
using HintState = Skelmoor.PVPManager.BalloonState.State;

namespace Skelmoor;

/// <summary>Shows the player's room as a table, with its buttons. Makes no requests itself.</summary>
public sealed partial class RoomView : Component
{
    const string KeyPrefix = "gui.menu.pvp.main.roomView.";
    const float SecondsBeforeFlights = 1;

    readonly List<PVPUserPanel> panels = [];

    /// <summary>Null until the arena has answered.</summary>
    Room? currentRoom;

    /// <summary>The player's own entry.</summary>
    LeaderboardRow? me;
    PVPLeaguesMenu? pvpLeaguesMenu;
    BalloonMessage? hint;

    /// <summary>The sheet of paper below the leagues button.</summary>
    SceneObject notice = null!;

    /// <summary>The notice's text: the rules, or why no rival is marked as weak or strong.</summary>
    TextV2 noticeText = null!;

    public event Action EditDeckButtonClicked = delegate { }, FightAllButtonClicked = delegate { }, OnLeagueEnded = delegate { };

    /// <summary>Raised when the player wants to fight a rival, with the rival's id and name.</summary>
    public event Action<string, string> FightUserButtonClicked = delegate { };

    static PVPManager Manager => PVPManager.Instance;
    static MenuManager Menus => MenuManager.Instance;

    protected override void OnEnable()
    {
        PVPScheduler.Instance.TimerChanged += ShowTimeLeft;
        PVPScheduler.Instance.LeagueEnded += LeagueEnded;
    }

    protected override void OnDisable()
    {
        PVPScheduler.Instance.TimerChanged -= ShowTimeLeft;
        PVPScheduler.Instance.LeagueEnded -= LeagueEnded;
        CloseHint();
    }

    void ShowTimeLeft(TimeSpan remaining) => timerText.Text = Texts.FormatDuration(KeyPrefix + "endIn", remaining);

    void LeagueEnded()
    {
        if (pvpLeaguesMenu is { IsShowing: true })
            pvpLeaguesMenu.RaiseMenuClosed();

        OnLeagueEnded();
    }

    public void ClearRoom()
    {
        currentRoom = null;
        me = null;
        failure.Active = false;
        noticeText.Text = Texts.Get(KeyPrefix + "rules");
        panels.Clear();
        list.Content.Object.DestroyChildren();
    }

    /// <param name="room">null if the arena hasn't answered</param>
    public void ApplyRoom(Room? room)
    {
        ClearRoom();
        currentRoom = room;
        failure.Active = room == null;
        badge.Object.Active = room != null;
        timerText.Object.Active = room != null;
        editDeckButton.IsGray = room == null;
        leaguesButton.IsGray = room == null;

        bool hasRivals = room != null && room.UserIds.Count > 1;
        FightAllButton.IsGray = !hasRivals;

        if (room == null)
            return;

        if (room.Chances.Count == 0 && !Manager.HasSentDefence)
            noticeText.Text = Texts.Get(KeyPrefix + "noCrew");
        else if (room.League >= room.MaxLeague)
            // Nobody is promoted from the top league, so the usual rules don't apply.
            noticeText.Text = Texts.Get("gui.menu.pvp.endBattle.advice");

        badge.Show(room.League);

        // The league's sign jumps until the player has opened the list of leagues.
        jumpingAnimation.Enabled = !TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.TutorialLeagueRankWindow);

        AddRows(room);
        room.NewUsers.Clear();
        this.RunRoutineOnSceneObject(CoAnnounce(room));
    }

    void AddRows(Room room)
    {
        var rows = list.Content.Object;
        bool hasPromotions = room.MinPromotePlace != 0;

        // The podium shows only players who would be promoted, or the best three if the league promotes nobody.
        int podiumCount = Math.Min(Podium.PlaceCount, room.UserIds.Count);
        if (hasPromotions)
            podiumCount = Math.Min(podiumCount, room.MinPromotePlace);

        float top = AddPodium(room, podiumCount, hasPromotions);
        for (int place = podiumCount; place < room.UserIds.Count; place++)
        {
            if (place == room.MinPromotePlace)
            {
                var prize = GetPrize(room, PVPRewards.RewardType.SimpleReward);
                LeaderboardRow.AddPrize(rows, Texts.Get(KeyPrefix + "staying"), prize, top, RowWidth);
                top += LeaderboardRow.PrizeHeight;
            }

            AddMember(room, place, top);
            top += Spacing;
        }

        if (room.UserIds.Count < room.Size)
        {
            rows.AddSentence(Texts.Get(KeyPrefix + "userPanel.findUser"),
                TextAnchor.UpperCenter, 0, -top - Spacing / 2, paletteIndex: TextColorPalette.FaintNote);
            top += Spacing;
        }

        SetLength(top, isOnPodium: room.CurUserIdx < podiumCount);
    }

    /// <summary>Sets the list's length, and scrolls down just enough to show the player's row, unless he is on the podium.</summary>
    void SetLength(float length, bool isOnPodium)
    {
        const float viewHeight = TrayHeight - 4;
        list.Content.SizeDelta = new Vector2(0, length);

        // Rows are below the list's upper edge, so their y is negative.
        float ownTop = -(me?.Object.Rect.AnchoredPosition.Y ?? 0);
        float ownEnd = ownTop + LeaderboardRow.Height;
        float scrollOffset = isOnPodium ? 0 : Math.Max(0, ownEnd - viewHeight);
        list.Content.AnchoredPosition = new Vector2(0, scrollOffset);
    }

    static QuestReward GetPrize(Room room, PVPRewards.RewardType prize) => PVPRewards.Instance.GetReward(prize, room.League);

    /// <returns>the podium's height</returns>
    float AddPodium(Room room, int podiumCount, bool hasPromotions)
    {
        const float footHeight = 23, headingHeight = 15, noteWidth = 41, column = RowWidth / Podium.PlaceCount;
        float height = Podium.GetHeight(footHeight) + headingHeight;
        var podium = list.Content.Object.AddRect("podium", TextAnchor.UpperCenter, 0, 0, RowWidth, height).Object;
        for (int place = 0; place < podiumCount; place++)
        {
            var entry = CreateEntry(room, place);
            var championType = (CreatureType)room.Champions.ElementAtOrDefault(place);
            var champion = Podium.GetChampion(entry.Nick, new SkinnedCreature(championType, Skin: 0));
            var (row, end) = Podium.AddPlace(podium, entry, champion, PVPUserPanel.TagPicture, footHeight, noteWidth);
            var note = end.AddRect("note", TextAnchor.UpperLeft, 2, 6, noteWidth, 0).Object;
            if (entry.IsMe)
                me = row;
            else
                RegisterPanel(PVPUserPanel.AddTo(end, room, place, note), room, place);
        }

        string heading = "staying";
        if (hasPromotions)
            heading = room.League < room.MaxLeague ? "rising" : "prizes";

        podium.AddCaption(Texts.GetUpper(KeyPrefix + heading), TextAnchor.UpperLeft, 4, -10, column, size: 12, TextColorPalette.Title);

        var prize = GetPrize(room, hasPromotions ? PVPRewards.RewardType.CoolReward : PVPRewards.RewardType.SimpleReward);
        LeaderboardRow.AddReward(podium, prize, TextAnchor.UpperRight, -2, -14, column - 4);
        return height;
    }

    static LeaderboardRow.Entry CreateEntry(Room room, int place)
    {
        bool isMe = place == room.CurUserIdx;
        int tagCount = room.Medals[place];
        // The player's new tags are counted when they have flown to his row.
        if (isMe)
            tagCount -= room.DogTagsToMe.Count;

        return new(place + 1, room.Nicks[place], tagCount, room.Ranks[place], isMe);
    }

    void AddMember(Room room, int place, float top)
    {
        var entry = CreateEntry(room, place);
        var row = LeaderboardRow.Add(
            list.Content.Object, entry, PVPUserPanel.TagPicture, top, RowWidth, PVPUserPanel.EndWidth, PVPUserPanel.NoteWidth);
        if (entry.IsMe)
            me = row;
        else
            RegisterPanel(PVPUserPanel.AddToRow(row.Object, room, place), room, place);
    }

    void RegisterPanel(PVPUserPanel panel, Room room, int place)
    {
        string id = room.UserIds[place];
        string nick = room.Nicks[place];
        panels.Add(panel);
        panel.AttackButton.Clicked = () => BeginFight(() => FightUserButtonClicked(id, nick));
    }

    /// <summary>Returns whether a button is greyed out. If so, tells the player why: no response, or no rivals yet.</summary>
    bool WarnIfDisabled(GreenButton button)
    {
        if (!button.IsGray)
            return false;

        string reason = currentRoom == null ? "closed" : "userPanel.findUser";
        WarningMessageManager.ShowMessage(Texts.Get(KeyPrefix + reason));
        return true;
    }

    void OnFightAllClicked()
    {
        if (!WarnIfDisabled(FightAllButton))
            BeginFight(FightAllButtonClicked);
    }

    void BeginFight(Action raise)
    {
        CloseHint();
        SoundManager.TryPlayOn<SoundsMap>(it => it.PVPStartButton());
        raise();
    }

    /// <summary>Shows who was promoted, then animates tags and coins. Waits while something covers the table.</summary>
    IEnumerator<float> CoAnnounce(Room room)
    {
        var ownRow = me;

        // Promotions are shown at once, before the player can begin a fight.
        if (room.PromotedUsers.Count == 0)
            yield return Timing.WaitForSeconds(SecondsBeforeFlights);

        // The row changes when another room is shown.
        while (me == ownRow && me != null)
        {
            if (IsShown && Menus.CurrentMenu is PVPMenu { IsBusy: false })
            {
                if (room.PromotedUsers.Count == 0)
                {
                    FlyDogTags(room, me);
                    ShowHint();
                    yield break;
                }

                Menus.Present<PVPInstaPromotedPlayers>(menu => menu.Init(room.PromotedUsers));
                room.PromotedUsers.Clear();
            }

            yield return Timing.WaitForFrame;
        }
    }

    void FlyDogTags(Room room, LeaderboardRow own)
    {
        panels.ForEach(panel => panel.FlyDogTags(own));
        room.DogTagsFromMe.Clear();
        room.DogTagsToMe.Clear();
        AnimateCoins();
    }

    /// <summary>Flies the last fight's coins to the bars, which haven't counted them yet.</summary>
    public void AnimateCoins()
    {
        if (Manager.EndBattleCoins < 1)
            return;

        var source = me?.Object ?? list.Object;
        var start = new FlyingMoney.AnimPosition(source.WorldPosition);
        Menus.FlyingMoney.AnimateCurrency(start, destPos: null, Manager.EndBattleCoins, InGameCurrencies.Coins);
        Menus.FlyingMoney.AnimateSafeCoins(start, Manager.EndBattleCoinsForSafe);
        Manager.SetEndBattleCoins(endBattleCoins: 0, coinsForSafe: 0);
    }

    void ShowHint()
    {
        CloseHint();

        if (Manager.EditDeckBalloonState.CurrentState == HintState.Show)
            Spawn("editDeckBalloon", editDeckButton);
        else if (Manager.LeaguesMenuBalloonState.CurrentState == HintState.Show)
        {
            // The hint takes the place of the notice.
            notice.Active = false;
            Spawn("leaguesBalloon", leaguesButton);
        }

        void Spawn(string key, Button target)
        {
            string text = Texts.Get(KeyPrefix + key);
            hint = BalloonMessageManager.SpawnBalloon(
                text, target.Object, Object, Corners.CornerType.Top, closeOnClick: true, overlap: 3, closeOnScroll: false);
            hint.Closed += () => notice.Active = true;
        }
    }

    void CloseHint()
    {
        if (hint is { Destroyed: false })
            hint.Close();

        hint = null;
    }

    void OnEditDeckClicked()
    {
        if (WarnIfDisabled(editDeckButton) || currentRoom == null)
            return;

        Manager.EditDeckBalloonState.TrySetState(HintState.CloseForever);
        EditDeckButtonClicked();
    }

    void OnLeaguesClicked()
    {
        if (WarnIfDisabled(leaguesButton) || currentRoom is not { } room)
            return;

        CloseHint();
        pvpLeaguesMenu = Menus.Present<PVPLeaguesMenu>(menu => menu.Init(room.League, room.CurUserRank, room.SeasonEnds, room.Ends));

        if (jumpingAnimation.Enabled)
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialLeagueRankWindow, param: 0);

        jumpingAnimation.Enabled = false;
    }
}
