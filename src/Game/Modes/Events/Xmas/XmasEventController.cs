using static Skelmoor.WaveGameplayController;

namespace Skelmoor;

/// <summary>
/// The Xmas event: in each wave, the player's units fight those that another player placed for the same wave, with zombies between them.
/// Dead units refund their water, but not their cards. The event battle ends after the last wave, or when there are no units left to
/// place.
/// </summary>
public sealed partial class XmasEventController : WaveEventController
{
    public enum XmasEndReason { CommunicationFail, VehicleDead, OutOfUnits, OutOfResources, Win }

    /// <summary>The number of rows and columns on which the player places units.</summary>
    const int Side = 4;

    XmasEventCounter giftCounter = null!;
    PlacementOverlayMenu overlay = null!;

    /// <summary>Null without a window.</summary>
    BackgroundManager? background;
    XmasEndReason reason = XmasEndReason.VehicleDead;
    double lastAttackTime;

    /// <summary>Whether the last wave was won. If not, it is repeated.</summary>
    bool isWaveWon;

    public override GameController.Mode Id => GameController.Mode.Xmas;
    public override AudioPlayer.MusicTrack? Music => AudioPlayer.MusicTrack.Xmas;
    public override bool NeedDefaultNeutralTeam => true;
    public override string BattleEndReason => base.BattleEndReason ?? Texts.Get("weeklyEvent.xmas.gameOver." + reason);

    public override bool HasPvpRightTeam => true;
    public override bool CanHumansBeElite => false;

    static XmasReader Config => WeeklyEventManager.Instance.Config.Xmas;
    static bool IsTestBattle => GameController.Settings.IsTestBattle;

    MinivanBehaviour OwnVan => (MinivanBehaviour)Team.Base!;
    XmasReader.XmasWave Wave => Config.Waves[Math.Min(Waves.CurrentWave, Config.Waves.Count - 1)];
    int WaveGifts => IsTestBattle ? Wave.Gifts : Math.Min(WeeklyEventManager.Instance.XmasGiftsLeft, Wave.Gifts);

    public override bool IsBuffAvailable(BuffManager.Type type) => type == BuffManager.Type.EnhancedTeam;

    /// <summary>True after a won wave. Before that, a dead enemy may rise again.</summary>
    public override bool WalksWithoutTarget => isWaveWon;
    public override bool ReturnsFromRoadEnd => true;

    public override bool IsControllable(UnitTeam team) => team == UnitTeam.Left;

    /// <summary>True for the rival's units, which come out of the dark.</summary>
    public override bool StepsOntoRoadFirst(UnitTeam team) => team == UnitTeam.Right;

    public override UnitTeam GetSpawnTeamForUnit(CreatureType spawnVisualType, UnitTeam corpseTeam) =>
        UnitsManager.IsAnyHumanPerson(spawnVisualType) ? corpseTeam : UnitTeam.Neutral;

    protected override void InitLeftTeam() => Battle.InitMinivan(Config.CarHealth, shield: 0);

    protected override IReadOnlyList<CommonEventCounter> CreateEventCounters()
    {
        giftCounter = new XmasEventCounter();
        return [giftCounter, new KillEventCounter()];
    }

    protected override void Init(TeamContent team)
    {
        team.WaterManager.Water.Resource = Config.StartingWater;
        team.WaterManager.Rage.Resource = Config.StartingRage;
        team.TeammateDied += RefundWater;
        Battle.UnitRegister.UnitWasAttacked += (_, _, _, _, _, _) => lastAttackTime = Clock.Fixed;
    }

    public override void BuildStage(BattleStage stage)
    {
        background = stage.Background;
        background.InitXmas();
    }

    /// <summary>Adds the frosted window through which the street is seen.</summary>
    public override void BuildHud(CanvasHudBattle hud)
    {
        base.BuildHud(hud);
        hud.ScreenMask.Sprite = Assets.GetSprite("xmas/stage_mask");
        hud.ScreenMask.Object.Active = true;
    }

    public override void Begin()
    {
        overlay = PlacementOverlayMenu.Add(Battle);

        var parameters = new WaveGameplayParameters(Side, Side, -Config.UnitMaxX, -Config.UnitMinX, AdditionalDelayBeforeFade: 0)
        {
            ItemsFirst = true,
        };
        Waves = new WaveGameplayController(Battle, parameters);
        Waves.WaveStarted += OnWaveStarted;
        Waves.WaveEnded += OnWaveEnded;
        Waves.NewWaveSetup += SetUpWave;
        Waves.CoNewWaveSetup = CoWaitForRival;
        Waves.Init(overlay, SpawnEnemies, CheckWaveEnd, Team);

        MeetFirstRival();
        SetUpWave();
    }

    void SetUpWave()
    {
        CreateEnemyVan();
        OwnVan.MoveFromBack(Waves.Parameters.UnitStepDuration);
        // first a look at the rival, whose van comes from the right
        Waves.MoveScroller(from: Waves.MaxScroll, to: 0, duration: 1);

        background?.RandomizeXmas();
        background?.XmasPrepareMask?.Active = true;
        AudioPlayer.Instance.FadeMusic(new(Duration: 1, AudioPlayer.Instance.MusicVolume, VolumeEnd: 0.5f));
        overlay.UpdateTexts(
            Texts.Format("weeklyEvent.xmas.prepareForStage", Waves.CurrentWave + 1, Config.Waves.Count),
            Texts.Format("weeklyEvent.xmas.battleRewards", WaveGifts, Wave.RageItems));

        string waterRule = Texts.Format("weeklyEvent.xmas.water", Config.StartingWater);
        string giftsRule = Texts.Format("weeklyEvent.xmas.rewardsDescription", WeeklyEventManager.Instance.XmasGiftsLeft);
        overlay.AddInfoButton($"{waterRule}\n{giftsRule}");
    }

    void OnWaveStarted()
    {
        lastAttackTime = Clock.Fixed;
        isWaveWon = false;
        background?.XmasPrepareMask?.Active = false;
        AudioPlayer.Instance.FadeIn(duration: 1);
        SendDeck();
    }

    /// <summary>Whether there has been no attack for so long that the wave is aborted and repeated.</summary>
    bool IsStuck => Clock.HasReached(lastAttackTime + Config.BattleEndDelay);

    /// <summary>
    /// Returns whether the wave is over, so that the next one can begin or this one be repeated. Ends the attempt if neither is possible.
    /// </summary>
    bool CheckWaveEnd(CheckWaveEndReason checkReason)
    {
        if (checkReason == CheckWaveEndReason.BattleStart)
            return false;

        bool isRivalBeaten = Waves.AreAllDead(UnitTeam.Right);
        if (isRivalBeaten)
            SendRivalAway();

        if (Waves.AreAllDead(UnitTeam.Left))
        {
            var peopleButtons = Waves.Buttons.Where(it => !it.IsItem).ToList();
            if (peopleButtons.TrueForAll(it => it.BlockedByWater))
                EndAttempt(peopleButtons.Count == 0 ? XmasEndReason.OutOfUnits : XmasEndReason.OutOfResources);

            // False if the attempt has just been ended.
            return Battle.IsInProgress;
        }

        // A zombie that will rise again isn't waited for: some do so five times.
        if (!isRivalBeaten || Waves.HasFighter(UnitTeam.Neutral))
            return IsStuck;

        isWaveWon = true;
        GiveWaveRewards();

        if (Waves.CurrentWave + 1 < Config.Waves.Count)
            return true;

        OwnVan.Minivan.WinEvent();
        EndAttempt(XmasEndReason.Win);
        return false;
    }

    void OnWaveEnded()
    {
        RequestRival();

        if (isWaveWon)
        {
            DriveOn();
        }
        else
        {
            WarningMessageManager.ShowMessage(Texts.Format("weeklyEvent.xmas.again", Waves.CurrentWave + 1), SecondsToDark);
            // The next wave is this one again.
            Waves.CurrentWave--;
            OwnVan.MoveBack(SecondsToDark);
            Waves.ScrollTo(-Waves.MaxScroll, SecondsToDark);
        }

        WaveGameplayController.TurnFromBusWay(Team, lookRight: true);
    }

    void DriveOn()
    {
        OwnVan.NeedsToFollowUnits = true;
        OwnVan.MoveForward();
        // takes as long as the drive of the van
        Waves.ScrollTo(250, OwnVan.Minivan.Speed);
    }

    float SecondsToDark => Waves.Parameters.DelayBeforeFade + Waves.Parameters.FadeDuration;

    void EndAttempt(XmasEndReason endReason)
    {
        reason = endReason;
        AudioPlayer.Instance.FadeMusic(new(Duration: 5, AudioPlayer.Instance.MusicVolume, VolumeEnd: 0.3f));
        DestroyOwnBase();
    }

    void RefundWater(CommonUnitBehaviour unit)
    {
        if (unit is not CommonHumanBehaviour || unit.SpawnInfo.OnSpawnCost is not { Resource: WaterManager.Resource.Water } cost)
            return;

        // A pair has one price, so the partner refunds nothing.
        bool isPartner = unit.VisualType == UnitsManager.GetTraits(unit.CreatureType).Partner;
        if (!Waves.Deck.Contains(unit.CreatureType) || isPartner)
            return;

        bool willRiseForPlayer = !unit.Disintegrated && CorpseManager.WillUnitResurrectToSameFaction(unit.SpawnInfo);
        if (willRiseForPlayer)
            return;

        int refundedWater = Team.WaterManager.AddResources(cost);
        Battle.BattleEffects.ShowEarned(unit.XYZ, BattleLoot.InBattleItemType.Water, refundedWater);
    }

    void GiveWaveRewards()
    {
        var prizes = new List<Action<SceneObject>>();
        int giftCount = WaveGifts;
        if (giftCount > 0)
        {
            giftCounter.AddGifts(giftCount);
            prizes.Add(container =>
                container.AddFittedImage(Assets.GetSprite("icons/" + giftCounter.IconName), TextAnchor.MiddleCenter, 0, 0, size: 34));
        }

        var items = UnitsManager.Instance.AvailableHumanItems.Select(it => it.UnitId).ToList();
        for (int i = 0; i < Wave.RageItems && items.Count > 0; i++)
        {
            var item = GetRandomItem();
            // A second roll makes generators rare.
            if (item == CreatureType.item_generator)
                item = GetRandomItem();

            Waves.CreateAdditionalButton(item);
            prizes.Add(container => Portrait.AddItem(container, item, TextAnchor.MiddleCenter, 0, -16));
        }

        if (Battle.HudOrNull != null)
            ShowPrizes(prizes);

        CreatureType GetRandomItem() => items[Battle.Dice.Next(0, items.Count)];
    }

    /// <summary>Shows a box, and the prizes jumping out of it.</summary>
    void ShowPrizes(List<Action<SceneObject>> prizes)
    {
        var box = overlay.Object.AddFittedImage(Assets.GetSprite("xmas/reward_box"), TextAnchor.MiddleCenter, 0, 24, size: 64).Object;
        box.Scale = Vector2.Zero;

        var show = new Sequence().Append(box.TweenScale(1, 0.4f).WithEase(Ease.OutBack));
        foreach (var (i, addPicture) in prizes.Index())
        {
            var prize = box.AddRect("prize", TextAnchor.MiddleCenter, 0, 0, 0, 0);
            addPicture(prize.Object);
            prize.Object.Scale = Vector2.Zero;

            var position = new Vector2(42 * (i - (prizes.Count - 1) / 2f), 56);
            show.Insert(0.6f + 0.2f * i, prize.Object.TweenScale(1, 0.3f))
                .Insert(0.6f + 0.2f * i, prize.TweenAnchoredPosition(position, 0.4f).WithEase(Ease.OutBack));
        }

        show.Insert(3, box.TweenScale(0, 0.3f).WithEase(Ease.InBack)).LinkedTo(box).OnComplete(box.Destroy);
    }
}
