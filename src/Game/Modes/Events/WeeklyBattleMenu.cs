using Skelmoor.Leaderboards;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The result screen of an attempt. The points fly to the event's bar while the score is sent; then the player returns to the event.
/// </summary>
public sealed class WeeklyBattleMenu : WindowMenu, IRevealingScreen
{
    const string KeyPrefix = "weeklyevent.endBattleMenu.";
    const int MaxPieces = 24;
    const float SecondsBeforeResend = 5;
    const int ShakeLoops = 4;
    const float NoteWidth = 46;

    readonly ShakeAnimation shake = new();
    WeeklyEventHead head = null!;
    LeaderboardRow row = null!;
    Caption reason = null!, placeText = null!;
    TextV2 status = null!;
    SceneObject window = null!, resultPanel = null!, bestBadge = null!;

    /// <summary>The event's score as shown in the bar: the score before the battle, and the points that have landed.</summary>
    int countedScore;
    int battleScore;

    /// <summary>Whether the animation is over, so that the buttons can appear.</summary>
    bool isRevealed;

    // the service's response to the score; a refusal is also an answer
    bool isAnswered, isRefused;

    public GreenButton ButtonOk { get; private set; } = null!;

    /// <summary>Resends a score that the service has refused.</summary>
    public GreenButton ButtonResend { get; private set; } = null!;

    public bool CanContinue => ButtonOk.Object.Active;

    static WeeklyEventManager Events => WeeklyEventManager.Instance;
    static EventTypes Type => Events.BeforeBattleScore!.EventType;

    public static void Open(BaseEventController attempt, WeeklyEvent.ScoreData before) => MenuManager.Instance.Present<WeeklyBattleMenu>(
        menu =>
        {
            menu.Init(before.Score, attempt.ScoreInCurrentBattle, Events.BestRunBeforeBattle, attempt.BattleEndReason,
                attempt.MainBar?.Icon, amount => attempt.MainBar?.FlyingMoneyStartStepCallback(amount));
            menu.ShowLostParts(LostPartsPanel.LostParts);
            menu.Send();
        },
        MenuManager.PresentMenuOptions.HideAllMenus | MenuManager.PresentMenuOptions.RealtimeUpdate);

    protected override void Build(SceneObject content)
    {
        var sheet = content.AddSheet();
        sheet.AddRays(Game.LightsStorage.Get(LightsStorage.Color.Yellow), TextAnchor.MiddleCenter, 0, 10, size: 720);
        window = sheet.AddWindow(TextAnchor.MiddleCenter, 0, 10, WeeklyEventHead.Width + 20, 264);
        head = WeeklyEventHead.Add(window);
        reason = window.AddCaption("", TextAnchor.UpperCenter, 0, -125, maxWidth: 440, size: 26, TextColorPalette.Title);

        resultPanel = window.AddSunkenPanel(TextAnchor.LowerCenter, 0, 78, 330, 40);
        bestBadge = window.AddPaper(TextAnchor.LowerRight, -4, 86, 92, 28);
        bestBadge.AddPaperHeading(Texts.Get("weeklyevent.menu.best"), TextAnchor.MiddleCenter, 0, 1, maxWidth: 78);
        bestBadge.Angle = 8;

        status = window.AddSentence("", TextAnchor.LowerCenter, 0, 52, paletteIndex: TextColorPalette.Note);
        placeText = window.AddCaption("", TextAnchor.LowerCenter, 0, 53, maxWidth: 440, size: 22);

        ButtonOk = window.AddGreenButton(Texts.GetUpper("gui.btn.ok"), TextAnchor.LowerCenter, 0, -16, 140, 44, size: 20);
        ButtonOk.Clicked = Leave;
        ButtonResend = window.AddBlueButton(Texts.GetUpper("network.retry"), TextAnchor.LowerCenter, -74, -16, 140, 44);
        ButtonResend.Clicked = Send;

        ButtonResend.Object.Active = false;
        ButtonOk.Object.Active = false;
        bestBadge.Active = false;
    }

    /// <param name="bestBefore">the score of the best run before this one</param>
    /// <param name="endReason">null for the default text</param>
    /// <param name="counterIcon">the icon of the battle's counter, from which the points fly; null if there is none</param>
    /// <param name="onPointsStarted">called with the points that have just started flying</param>
    public void Init(int scoreBefore, int score, int bestBefore, string? endReason, Image? counterIcon, Action<int>? onPointsStarted)
    {
        countedScore = scoreBefore;
        battleScore = score;
        reason.Text = (endReason ?? Texts.Get(KeyPrefix + "attemptCompleted")).ToLocalUpper();
        head.SetupManual(scoreBefore, Type, Events.BeforeBattleScore!.EventID);

        var entry = new LeaderboardRow.Entry(
            Place: 0, LeaderboardService.Instance.PlayerAlias, score, PVPManager.Instance.LastKnownRank, IsMe: true);
        row = LeaderboardRow.Add(resultPanel, entry, WeeklyEventHead.GetIconPath(Type), top: 5, width: 212, noteWidth: NoteWidth);
        row.Object.Scale = new Vector2(1.5f);
        // Labelled, because the place next to it is for the total of all runs.
        row.Object.AddCaption(Texts.Get(KeyPrefix + "result"), TextAnchor.MiddleRight, -47, 0, NoteWidth, size: 8, TextColorPalette.Title);

        Events.CommunicationEvents.SendResultsSuccess += OnSent;
        Events.CommunicationEvents.SendResultsFail += OnNotSent;
        Events.CommunicationEvents.RequestStateSucess += ShowPlace;

        bool isBest = score > bestBefore;
        var flightStart = counterIcon ?? row.Icon;
        this.RunRoutineOnSceneObject(CoReveal(isBest, flightStart, onPointsStarted), Segment.Realtime);
    }

    /// <summary>Pins a note with these parts of the bus over the left end of the banner, which is only decoration.</summary>
    public void ShowLostParts(IReadOnlyList<CarPartId> parts) => LostPartsPanel.AddIfAny(window, -10, -14, parts);

    protected override void OnDestroy()
    {
        Events.CommunicationEvents.SendResultsSuccess -= OnSent;
        Events.CommunicationEvents.SendResultsFail -= OnNotSent;
        Events.CommunicationEvents.RequestStateSucess -= ShowPlace;
        base.OnDestroy();
    }

    public override bool IgnoresSpace => true;

    public override void OnBackKeyPressed() => CloseByPressing(ButtonOk);

    void Send()
    {
        isAnswered = false;
        isRefused = false;
        // 0 shows that the place isn't known yet, -1 below that there is none.
        row.Place = 0;
        UpdateButtons();
        status.Text = Texts.Get(KeyPrefix + "sending");
        Events.Communication.SendResults(battleScore);
    }

    void OnSent()
    {
        status.Text = Texts.Get(KeyPrefix + "sent");
        isAnswered = true;
        UpdateButtons();
        // After play has closed, the service no longer sends the player's place.
        if (!Events.CommuncationHelper.IsOnlyLightRequestAvailable)
            Events.Communication.RequestState(isLightRequest: false, isUserActionRequest: false);
    }

    /// <summary>Shows the player's place in the whole event.</summary>
    void ShowPlace()
    {
        if (Events.ServerState is not { UserPositionInTop: { } place, Top: { } top })
            return;

        if (place < 1)
        {
            // The state may have been requested before the new score was accepted.
            bool isAccepted = isAnswered && !isRefused;
            if (!isAccepted)
                return;

            row.Place = -1;
            status.Text = Texts.Format(KeyPrefix + "below", top.Length);
            return;
        }

        row.Place = place;
        status.Text = "";
        placeText.Text = Texts.Format(KeyPrefix + "place", place).ToLocalUpper();

        var size = placeText.Object.Scale;
        placeText.Object.Scale = Vector2.Zero;
        placeText.Object.TweenScale(size, 0.6f).WithEase(Ease.OutElastic).On(TweenClock.Unscaled);
    }

    void OnNotSent(bool isNetworkError)
    {
        status.Text = Texts.Get(KeyPrefix + (isNetworkError ? "retrying" : "refused"));
        isAnswered = !isNetworkError;
        isRefused = !isNetworkError;
        row.Place = isNetworkError ? 0 : -1;
        UpdateButtons();

        if (isNetworkError)
            Timing.CallDelayed(SecondsBeforeResend, Send, cancelWith: Object, Segment.Realtime);
    }

    /// <summary>Shows the buttons once the service has answered. A refused score can be resent until the event closes.</summary>
    void UpdateButtons()
    {
        bool isShown = isRevealed && isAnswered;
        bool canSendAgain = isRefused && Events.IsScoreActual(Events.PersonalScore);
        ButtonOk.Object.Active = isShown;
        ButtonResend.Object.Active = isShown && canSendAgain;
        ButtonOk.Object.Rect.AnchoredPosition = new Vector2(canSendAgain ? 74 : 0, -16);

        if (!isShown)
            return;

        IgnoreEarlyInput();
        EventSystem.Select(ButtonOk.Object);
    }

    IEnumerator<float> CoReveal(bool isBest, Image source, Action<int>? onPointsStarted)
    {
        var title = head.Title.Object;
        title.Active = false;
        yield return Timing.WaitForSeconds(0.5f);

        title.Active = true;
        float size = title.Scale.X;
        title.Scale *= 5;
        new Sequence().LinkedTo(title)
            .Append(title.TweenScale(0.8f * size, 0.2f).WithEase(Ease.OutSine))
            .Append(title.TweenScale(size, 0.1f))
            .On(TweenClock.Unscaled);

        SoundManager.TryPlayOn<SoundsBattle>(it => it.Star());
        yield return Timing.WaitForSeconds(0.2f);

        shake.Shake(window, window.Position, ShakeLoops);
        if (GameController.Instance.Exists())
            GameController.Instance.BattleEffects.Shaker?.ShakeOnBulletShot();

        yield return Timing.WaitForSeconds(0.5f);
        FlyPoints(source, onPointsStarted);
        yield return Timing.WaitForSeconds(battleScore > 0 ? 1.4f : 0);

        bestBadge.Active = isBest;
        if (isBest)
            Confetti.Burst(window);

        isRevealed = true;
        UpdateButtons();
    }

    void FlyPoints(Image source, Action<int>? onPointsStarted)
    {
        int pointsPerPiece = battleScore / MaxPieces + 1;
        var load = new FlyingMoney.Load(GetSprite: _ => head.BarIcon.Sprite, battleScore, pointsPerPiece, PieceLanded: Count)
        {
            StartCallback = amount => onPointsStarted?.Invoke(amount),
            Clock = TweenClock.Unscaled,
        };
        MenuManager.Instance.FlyingMoney.Send(
            load, start: new(source), end: new(head.BarIcon), completeCallback: null, FlyingMoney.Options.None);
    }

    void Count(int points)
    {
        if (Destroyed)
            return;

        bool wasBoxWon = head.IsBoxWon;
        countedScore += points;
        head.ShowScore(countedScore);

        if (head.IsBoxWon && !wasBoxWon)
            ShowBox();
    }

    /// <summary>Shows the box that the score has earned. It is already in the shop.</summary>
    void ShowBox()
    {
        var container = window.AddRect("box", TextAnchor.LowerLeft, 46, 98, 0, 0).Object;
        container.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleCenter, 0, 0, scale: 0.8f);
        container.AddFittedImage(head.RewardIcon.Sprite, TextAnchor.MiddleCenter, 0, 0, size: 58);
        container.Scale = Vector2.Zero;
        container.TweenScale(1, 0.6f).WithEase(Ease.OutElastic).On(TweenClock.Unscaled);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PVPReward());
    }

    void Leave()
    {
        Lock();
        MapLoader.RequestMenu(MapLoader.RequestedMenu.LeaderboardMenu);
        GameController.Instance.ExitFromBattle();
    }
}
