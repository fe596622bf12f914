using Skelmoor.SaveGame;
using Skelmoor.Skedra;
using Prize = Skelmoor.PVPRewards.RewardType;

namespace Skelmoor;

/// <summary>The arena's screen. Requests the player's room, and gives and shows rewards that are due.</summary>
[BundleMenu]
public sealed class PVPMenu : WindowMenu
{
    /// <summary>
    /// How often an open screen asks for the next period if each answer seems to be over as well. With a clock that is decades ahead, the
    /// player would be locked in.
    /// </summary>
    const int MaxRefreshes = 3;

    EditDeckView editDeckView = null!;
    WaitingIndicator waitingIndicator = null!;
    bool isEditing;
    int refreshCount;

    /// <summary>The result of a season, until its window is shown. The prize has already been given.</summary>
    (QuestReward Reward, StatusData.SeasonEndData End, int Rank)? seasonResult;

    public RoomView RoomView { get; private set; } = null!;
    public RewardView RewardView { get; private set; } = null!;

    /// <summary>Whether this screen is busy, or has a season's result to show. The room's news are only shown afterwards.</summary>
    public bool IsBusy => Locked || seasonResult != null;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar;

    /// <summary>False until the player has taken a prize, like the back key.</summary>
    public override bool CanLeaveByTappingBar => !RewardView.IsShown && base.CanLeaveByTappingBar;

    public override SceneObject? MainButton
    {
        get
        {
            if (RewardView.IsShown)
                return RewardView.ButtonOk.Object;
            if (isEditing)
                return editDeckView.ButtonSave.Object;

            // while the arena doesn't answer
            var retryButton = RoomView.RetryButton.Object;
            return retryButton.ActiveInTree ? retryButton : RoomView.FightAllButton.Object;
        }
    }

    static PVPManager Manager => PVPManager.Instance;
    static MenuManager Menus => MenuManager.Instance;
    static bool IsPeriodRunning => PVPScheduler.Instance.LeagueEndsAt > ConfigAndDateLoader.BestKnownDate;

    public static void Open(MenuManager.PresentMenuOptions options = MenuManager.PresentMenuOptions.None) =>
        Menus.Present<PVPMenu>(menu => menu.Init(), options);

    protected override void Build(SceneObject content)
    {
        AddCover();
        content.AddSheet().AddIcon("league/hall", TextAnchor.MiddleCenter, 0, 0, scale: 2.7f);

        RoomView = RoomView.Add(content);
        RoomView.BackButton.Clicked = RaiseMenuClosed;
        RoomView.EditDeckButtonClicked += EditDeck;
        RoomView.FightAllButtonClicked += BeginFightRoom;
        RoomView.FightUserButtonClicked += BeginFightUser;
        RoomView.RetryClicked += () => GetStatus(force: true);
        RoomView.OnLeagueEnded += () => this.RunRoutineOnSceneObject(CoRefreshAfterLeagueEnd());

        RewardView = RewardView.Add(content);
        RewardView.ButtonOkClicked += RoomView.Show;

        editDeckView = EditDeckView.Add(content);
        editDeckView.SaveDeckButtonClicked += SaveDeck;
        editDeckView.BackButtonClicked += CloseEditDeckView;
        waitingIndicator = WaitingIndicator.Add(Object);
    }

    public void Init()
    {
        refreshCount = 0;
        CloseEditDeckView();
        // The defence as last known, until the arena answers.
        RoomView.UpdateFakeCells(Manager.ActiveDeck);
        GetStatus(force: false);
    }

    public override void Show()
    {
        FpsManager.Instance.PushHighFps(MenuName);
        base.Show();
    }

    public override void Hide()
    {
        FpsManager.Instance.PopFps(MenuName);

        // Rewards already given fly to the bars, even if the player hasn't seen them yet.
        RewardView.Close();
        RoomView.AnimateCoins();

        if (seasonResult is { Reward: var reward })
            Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) => positions.StartPosition = new(Object.WorldPosition));

        seasonResult = null;
        base.Hide();
    }

    public override void Focus()
    {
        // The player may have bought a person or a skin in the shop above the editor.
        if (isEditing)
            editDeckView.RecreateCards();
    }

    public override void OnBackKeyPressed()
    {
        if (Locked || RewardView.IsShown)
            return;

        if (isEditing)
            editDeckView.OnBackKeyPressed();
        else
            base.OnBackKeyPressed();
    }

    void SetWaiting(bool isWaiting)
    {
        if (isWaiting)
        {
            Lock();
            waitingIndicator.Show();
            return;
        }

        Unlock();
        waitingIndicator.Hide();
    }

    IEnumerator<float> CoRefreshAfterLeagueEnd()
    {
        // The player may be editing his defence, have a prize to take, or be in the shop.
        while (!RoomView.IsShown || IsBusy || Menus.CurrentMenu != this)
            yield return Timing.WaitForFrame;

        // If the player has saved his defence meanwhile, the answer brought the next period.
        if (IsPeriodRunning || refreshCount++ >= MaxRefreshes)
            yield break;

        SetWaiting(true);
        // A random delay, so that clients don't all send their request at once.
        yield return Timing.WaitForSeconds(1 + 2 * GameRandom.Shared.NextSingle());
        GetStatus(force: true);
    }

    void GetStatus(bool force)
    {
        // The arena's answer shows the room, perhaps before the second press of a double click.
        DoubleClickGuard.IgnoreSecondPress();
        RoomView.ClearRoom();
        SetWaiting(true);

        Manager.GetStatus(force, (room, deck, statusCode, statusData) =>
        {
            if (!Destroyed)
                ApplyStatus(room, deck, statusCode, statusData);
        });
    }

    /// <summary>Shows the arena's response, and gives rewards that are due. Opens the editor if the arena needs a defence.</summary>
    public void ApplyStatus(Room? room, List<ServerUnit> deck, int statusCode, StatusData? statusData)
    {
        // From now on, the player counts as knowing the arena.
        Manager.PVPStudied = true;
        SetWaiting(false);
        if (IsPeriodRunning)
            refreshCount = 0;

        CloseEditDeckView();
        RoomView.UpdateFakeCells(deck);
        RoomView.ApplyRoom(room);

        // All codes in this range are results of a period, and pay something.
        bool hasReward = statusCode is >= StatusData.Promoted and <= StatusData.WonTopLeague;
        if (statusCode == StatusData.NeedsDeck)
        {
            Manager.Decks[Manager.ActiveDeckIndex] = deck;
            EditDeck();
        }
        else if (room != null && hasReward)
            GiveRewards(room, statusCode, statusData ?? new StatusData());
    }

    void GiveRewards(Room room, int statusCode, StatusData statusData)
    {
        bool isPromoted = statusCode is StatusData.Promoted or StatusData.PromotedInstantly;

        // The status data may lack the leagues. Then the room shows the new one.
        int fallbackOldLeague = isPromoted ? room.League - 1 : room.League;
        int oldLeague = statusData.OldLeague != 0 ? statusData.OldLeague : fallbackOldLeague;
        int newLeague = statusData.NewLeague != 0 ? statusData.NewLeague : room.League;

        var rewardType = statusCode == StatusData.NotPromoted ? Prize.SimpleReward : Prize.CoolReward;
        var reward = Give(rewardType, oldLeague);
        if (statusData.SeasonEndedData is { } end)
            seasonResult = (Give(Prize.SeasonReward, end.OldLeague), end, room.CurUserRank);
        if (isPromoted)
            Manager.LeaguesMenuBalloonState.TrySetState(PVPManager.BalloonState.State.Show);

        Manager.MarkAsPaid(statusCode, statusData);

        // The prizes and the record that they are paid go into the same save.
        SaveGameService.Instance.SaveUserData("League settled");
        NeedSyncOnHide = true;

        if (statusCode != StatusData.NotPromoted)
        {
            RoomView.Hide();
            RewardView.Show(reward, newLeague);
        }
        else
            Menus.Present<PVPLeagueEndedMenu>(menu => menu.Init(reward, statusData, newLeague));

        this.RunRoutineOnSceneObject(CoShowSeasonResult());

        // Leagues count from 1. A smaller number means that the response lacks the league.
        static QuestReward Give(Prize prize, int league) =>
            PVPRewards.Instance.GetReward(prize, Math.Max(1, league)).GiveAndGetResult(animate: true, DropManager.RandomSeed.Common);
    }

    IEnumerator<float> CoShowSeasonResult()
    {
        while (seasonResult != null && (RewardView.IsShown || Menus.CurrentMenu != this))
            yield return Timing.WaitForFrame;

        if (seasonResult is { } result)
        {
            Menus.Present<PVPSeasonEndedMenu>(
                menu => menu.Init(result.Reward, result.End.NewLeague, result.Rank, result.End.RankIncremented));
        }

        seasonResult = null;
    }

    void BeginFightUser(string userId, string nick)
    {
        PrepareFight();
        // The callback isn't called if the fight begins, so the screen stays locked until the map unloads.
        Manager.BeginFightUser(userId, nick, OnBeginFightFailed);
    }

    void BeginFightRoom()
    {
        PrepareFight();
        Manager.BeginFightRoom(() => OnBeginFightFailed(room: null));
    }

    void PrepareFight()
    {
        RoomView.AnimateCoins();
        SetWaiting(true);
    }

    void OnBeginFightFailed(Room? room)
    {
        if (Destroyed)
            return;

        SetWaiting(false);
        if (room != null)
            RoomView.ApplyRoom(room);
    }

    void EditDeck()
    {
        isEditing = true;
        RoomView.Hide();
        editDeckView.Show(Manager.Decks, Manager.ActiveDeckIndex, Manager.RoomCache?.League ?? 1);
    }

    void SaveDeck(List<ServerUnit> units, int deckIndex)
    {
        Manager.NeedSendDeck = true;
        Manager.Decks[deckIndex] = units;
        Manager.ActiveDeckIndex = deckIndex;
        NeedSyncOnHide = true;
        GetStatus(force: true);
    }

    void CloseEditDeckView()
    {
        if (isEditing)
            editDeckView.Hide();

        isEditing = false;
        RoomView.Show();
    }
}
