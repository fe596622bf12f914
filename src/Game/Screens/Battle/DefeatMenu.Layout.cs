namespace Skelmoor;

/// <summary>The broken bus, with the loot and advice above it, and the buttons below.</summary>
public sealed partial class DefeatMenu
{
    const float RevealSeconds = 0.2f, ProgressWidth = 456, BarWidth = 72;

    /// <summary>The x of a remark beside the health bar of the enemy's base.</summary>
    public const float RemarkX = BarWidth + 22;

    CanvasGroup picture = null!;
    CanvasGroup missionText = null!;
    CanvasGroup buttons = null!;
    CanvasGroup progressPanel = null!;
    Rect title = null!;

    /// <summary>The visible one of the two buttons that lead to the map.</summary>
    Button? mapButton;

    DefeatAdvice.Advice advice;
    string? missionTip;

    void Build()
    {
        advice = FindAdvice();
        missionTip = FindMissionTip();

        picture = AddHiddenGroup(Object, "picture");
        picture.Object.AddStretched("night").Object.Add<BrokenBus>();
        missionText = AddHiddenGroup(Object, "mission");

        var sheet = Object.AddRect("sheet", TextAnchor.MiddleCenter, 0, 0, Sheet.Size.X, Sheet.Size.Y).Object;
        sheet.Add<Sheet>();
        var titleText = sheet.AddBanner(
            Texts.GetUpper("gui.menu.defeat.title"), TextAnchor.UpperCenter, 0, -8, size: 24, width: 268, height: 42);
        title = titleText.Object.Parent.Rect;
        title.Object.Active = false;

        progressPanel = AddHiddenGroup(sheet, "trip");
        AddProgress(progressPanel.Object.AddWindow(TextAnchor.UpperCenter, 0, -218, ProgressWidth, 78));
        LostPartsPanel.AddIfAny(progressPanel.Object);

        buttons = AddHiddenGroup(sheet, "buttons");
        AddButtons(buttons.Object);
        AddLinkHint();
    }

    /// <summary>Adds the hint that matches the panel's advice, or else the next one in turn.</summary>
    void AddLinkHint()
    {
        const float x = -12, y = -44;
        if (TipsManager.IsLinkHintsAvailable && FindMatchingHint() is { } hint)
            LinkHint.Add(progressPanel.Object, hint, TextAnchor.UpperRight, x, y);
        else
            LinkHint.AddNext(progressPanel.Object, LinkHint.HintCategory.defeat, TextAnchor.UpperRight, x, y);
    }

    LinkHint.HintType? FindMatchingHint()
    {
        bool needsOtherDeck = missionTip != null || DefeatAdvice.IsAboutDeck(advice);
        if (GameController.Settings.PlayerDeck.Count == UnitsManager.MaxUnitsForBattle)
            return needsOtherDeck ? LinkHint.HintType.changeDeck : null;
        if (!DefeatAdvice.IsAboutDeck(advice))
            return null;

        // A player with free slots has all his cards in the deck already, so he must buy the one that he needs.
        return advice == DefeatAdvice.Advice.RoofRack ? LinkHint.HintType.buyItem : LinkHint.HintType.recruit;
    }

    void AddMission(MissionInfo mission)
    {
        missionText.Object.AddMissionName(mission, TextAnchor.UpperLeft, 8, -20, maxWidth: 124, size: 12);
        missionText.Object.AddComplexity(mission, TextAnchor.UpperLeft, 8, -33);
    }

    static CanvasGroup AddHiddenGroup(SceneObject parent, string name) =>
        parent.AddStretched(name).Object.Add(new CanvasGroup { Opacity = 0, Interactable = false });

    static void Reveal(CanvasGroup group)
    {
        group.Interactable = true;
        group.TweenOpacity(1, RevealSeconds);
    }

    void DropTitle()
    {
        float y = title.AnchoredPosition.Y;
        title.Object.Active = true;
        title.AnchoredPosition += new Vector2(0, title.Size.Y + 10);
        title.TweenAnchoredY(y, 0.4f).WithEase(Ease.OutBounce);
    }

    void AddProgress(SceneObject window)
    {
        const float foundWidth = 112, margin = 14;
        var foundLoot = battle.BattleLoot.CollectedLoot;
        if (!foundLoot.IsEmpty)
        {
            window.AddCaption(Texts.GetUpper("gui.menu.defeat.found"), TextAnchor.UpperLeft,
                16, -16, foundWidth - 8, size: 12, TextColorPalette.Title);

            var row = window.AddRect("found", TextAnchor.UpperLeft, 62, -41, 0, 0).Object;
            row.Rect.Pivot = new Vector2(0.5f);
            row.Scale = new Vector2(0.72f);
            row.Add<RewardPanel>().Set(foundLoot, showPlusSign: true);
        }

        float left = foundLoot.IsEmpty ? margin : foundWidth + margin;
        var tray = window.AddSunkenPanel(TextAnchor.UpperRight, -margin, -13, ProgressWidth - left - margin, 48);
        if (battle.RightTeam.Base is BarricadeBehaviour barricade)
            AddEnemyBase(tray, barricade, "left", "untouched");
        else if (battle.RightTeam.Base is BanditTruckBehaviour truck)
            AddEnemyBase(tray, truck, "truckLeft", "truckUntouched");
        else
            AddDuration(tray);
    }

    /// <summary>Shows the remaining health of the enemy's base.</summary>
    /// <param name="remainingKey">the text key with a placeholder for the percentage</param>
    /// <param name="untouchedKey">the text key for an undamaged base</param>
    void AddEnemyBase(SceneObject tray, CommonBaseBehaviour enemyBase, string remainingKey, string untouchedKey)
    {
        float healthFraction = enemyBase.HealthPoints.CurrentInPercent / 100;
        string text = Texts.Format("gui.menu.defeat." + remainingKey, (int)MathF.Ceiling(healthFraction * 100)).ToLocalUpper();
        tray.AddCaption(text, TextAnchor.UpperLeft, 12, -14, tray.Rect.Size.X - 24, size: 15);
        tray.AddHealthBar("zombie", TextAnchor.LowerLeft, 12, 10, BarWidth, 9).Value = healthFraction;
        AddAdvice(tray, RemarkX, healthFraction < 1 ? "advice" : untouchedKey);
    }

    DefeatAdvice.Advice FindAdvice()
    {
        if (GameController.Settings.MissionOrNull is not { } mission || HasHiredNobody)
            return DefeatAdvice.Advice.None;

        var deck = GameController.Settings.PlayerDeck;
        var alternatives = DefeatAdvice.FindAlternatives(deck);
        double aloneFraction = battle.MoraleV2Manager?.AloneFraction ?? 0;
        return DefeatAdvice.Choose(mission, deck, alternatives, aloneFraction, UnitsManager.GetPersonOrItemLevel);
    }

    /// <summary>Whether the player could hire units, but didn't.</summary>
    bool HasHiredNobody => battle.HasHiring && !battle.HireDesk.HasHired;

    /// <summary>Returns the text key of a tip specific to this mission, or null. It takes precedence over general advice.</summary>
    string? FindMissionTip()
    {
        if (GameController.Settings.MissionOrNull is not { } mission || HasHiredNobody || advice == DefeatAdvice.Advice.Company)
            return null;

        return TipsManager.Instance.GetTipId(TipsManager.GetContext(mission), mission);
    }

    /// <param name="defaultKey">the text if there is no advice</param>
    void AddAdvice(SceneObject tray, float x, string defaultKey)
    {
        string key = defaultKey;
        if (HasHiredNobody)
            key = "nobody";
        else if (advice != DefeatAdvice.Advice.None)
            key = $"wish.{advice}";

        string generalAdvice = "gui.menu.defeat." + key;
        AddRemark(tray, x, missionTip ?? generalAdvice);
    }

    public static void AddRemark(SceneObject tray, float x, string key) =>
        tray.AddPlainCaption(Texts.Get(key), TextAnchor.LowerLeft, x, 14.5f, tray.Rect.Size.X - x - 12, TextColorPalette.Note);

    /// <summary>Shows how long the player held out. Used if there is no enemy base to show his progress.</summary>
    void AddDuration(SceneObject tray)
    {
        string time = TimeUtils.GetDurationText(TimeSpan.FromSeconds(battle.BattleDuration));
        string text = Texts.Format("gui.menu.defeat.heldOut", time).ToLocalUpper();
        tray.AddCaption(text, TextAnchor.UpperLeft, 12, -14, tray.Rect.Size.X - 24, size: 15);
        AddAdvice(tray, 12, "heldOutNote");
    }

    /// <summary>Shows the mission's enemies. They stand on a line, because a panel behind them would look like a third button.</summary>
    static void AddCrowd(SceneObject container, MissionInfo mission)
    {
        const float headingHeight = 13;
        var size = container.Rect.Size;
        string text = Texts.GetUpper("gui.menu.entrybattle.waiting");
        container.AddCaption(text, TextAnchor.UpperCenter, 0, -headingHeight / 2, size.X, size: 11, TextColorPalette.Title);
        container.AddRect("faces", TextAnchor.LowerCenter, 0, 0, size.X, size.Y - headingHeight).Object.Add<EnemyPreview>().Show(mission);
        container.AddRect("kerb", TextAnchor.LowerCenter, 0, -1.5f, size.X, 1.5f).Object
            .Add(new ImageWithoutTexture { Color = Color.FromHex("8f7768"), IsRaycastTarget = false });
    }

    /// <summary>Adds the buttons. If there is no retry, the large button leads to the map, and Enter presses it.</summary>
    void AddButtons(SceneObject row)
    {
        const float x = 119, y = -303, width = 218, height = 50;
        string mapText = Texts.GetUpper("gui.btn.map");
        var largeMapButton = row.AddGreenButton(mapText, TextAnchor.UpperCenter, 0, y, 164, height);
        var smallMapButton = row.AddBlueButton(mapText, TextAnchor.UpperCenter, -182, -306, 92, 44);
        largeMapButton.Clicked = OnButtonMapClicked;
        smallMapButton.Clicked = OnButtonMapClicked;

        // A player who retries from here doesn't see the enemies in the mission's window.
        var crowd = row.AddRect("crowd", TextAnchor.UpperCenter, -63, y, 134, height).Object;
        if (GameController.Settings.MissionOrNull is { } mission)
            AddCrowd(crowd, mission);

        var fuelRetryButton = row.AddGreenButton(Retry.FuelCaption, TextAnchor.UpperCenter, x, y, width, height);
        fuelRetryButton.RequireGlow = true;

        var advertRetryButton = row.AddAdvertButton(Retry.AdvertCaption, TextAnchor.UpperCenter, x, y, width, height, size: 17);

        retryButtonsController = new(
            fuelRetryButton.Object.Add<RetryStaminaButton>(), advertRetryButton.Object.Add<RetryVideoButton>(), this);
        retryButtonsController.ButtonsUpdated += retryButton =>
        {
            largeMapButton.Object.Active = retryButton == null;
            crowd.Active = retryButton != null;
            smallMapButton.Object.Active = retryButton != null;
            mapButton = retryButton == null ? largeMapButton : smallMapButton;

            if (MenuManager.Instance.CurrentMenu == this)
                EventSystem.Select(retryButton ?? largeMapButton.Object);
        };
    }
}
