namespace Skelmoor;

/// <summary>
/// Alerts the player while enemies attack the bus. Its health and shield are shown beside the cards, and a click on them scrolls to the
/// bus. The driver comments on the damage. Once half the health is gone, the bar pulses like a heart.
/// </summary>
public sealed class BusAlarm : Component, IFrameHandler
{
    /// <summary>The position of the bar on the screen, over those of water and rage.</summary>
    const float X = 22, Y = 55, Height = 15;

    /// <summary>The bar's width. The second one is for a narrow window, in which the cards need the space.</summary>
    const float Width = 96, NarrowWidth = 74;

    /// <summary>Seconds for which the bar stays after a hit.</summary>
    const double AlarmSeconds = 5;

    const double MinSpeechSeconds = 3, SecondsBetweenBeats = 1;
    const float FadeSeconds = 0.2f;

    /// <summary>Left edge of the driver on the roof, in the battle.</summary>
    const float DriverWorldLeft = -306;

    /// <summary>
    /// Position of the tip of the driver's speech balloon in the battle. At the door it would hide the units that fight there.
    /// </summary>
    const float SpeechWorldX = -262, SpeechWorldY = 172;

    /// <summary>
    /// Width of the balloon over the roof, and how far it extends to the left of its tip. In a low window, a third line would reach the
    /// coins, and a balloon further to the left the pause button.
    /// </summary>
    const float RoofSpeechWidth = 160, RoofSpeechLeft = 17;

    /// <summary>Width of the balloon over the bar, where the cards begin on its right.</summary>
    const float BarSpeechWidth = 104;

    /// <summary>Maximum distance from the bus at which the driver says that enemies are there.</summary>
    const float NearDistance = 100;

    /// <summary>What the driver says when the health has fallen to this share, worst first. She says each once per attack.</summary>
    static readonly (float Share, string Words, bool IsAboutEnemies)[] warnings =
        [(0.25f, "last", false), (0.5f, "half", false), (1, "struck", true)];

    static readonly Color alarmColor = Color.FromHex("ff6a4b");

    readonly GameController battle = GameController.Instance;
    CanvasGroup group = null!;
    FillBar bar = null!;
    Image glow = null!;
    SceneObject arrow = null!;
    SceneObject? balloon;
    double alarmEnd, speechEnd, nextBeat;

    /// <summary>Health and shield in the last frame; null before the first.</summary>
    int? lastHealth;

    /// <summary>The index of the driver's last warning in this attack; the length of the list if there was none.</summary>
    int lastWarning = warnings.Length;

    public required CanvasHudBattle Hud { get; init; }

    public bool IsOn { get; private set; }

    /// <summary>Whether the driver's speech balloon is shown.</summary>
    public bool IsTalking => balloon != null;

    /// <summary>Whether the bus's own health bar is on screen.</summary>
    bool IsBusBarVisible => Hud.BattleCamera.ToScreen(new Vector2(BusBehaviour.BarWorldX, 0)).X > 0;

    public static BusAlarm Add(SceneObject panels, CanvasHudBattle hud) =>
        panels.AddRect("bus alarm", TextAnchor.LowerLeft, X, Y, Width, Height).Object.Add(new BusAlarm { Hud = hud });

    protected override void OnCreate()
    {
        group = Object.Add(new CanvasGroup { Opacity = 0, BlocksRaycasts = false });

        glow = Object.AddImage("ui/glow", TextAnchor.MiddleCenter, 0, 0, 1.6f * Width, 6 * Height);
        glow.Color = Color.Clear;
        // The glow is far wider than it looks, and would block clicks on loot in front of the bus.
        glow.IsRaycastTarget = false;

        bar = Object.AddBar("go", "", TextAnchor.MiddleCenter, 0, 0, Width, Height).WithIcon("icons/menu_garage", scale: 0.8f);
        arrow = Object.AddIcon("ui/glyph-arrow", TextAnchor.MiddleRight, 12, 0.5f, scale: 1.1f).Object;
        arrow.Angle = 180;
        bar.Object.Add(new Button { Clicked = ScrollToBus });

        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    void Fit()
    {
        bar.Width = ScreenUtils.GetHUDWidth() < WaterBar.NarrowHudWidth ? NarrowWidth : Width;
        Object.Rect.SizeDelta = Object.Rect.SizeDelta with { X = bar.Width };
    }

    // The bus is at the left end of the road.
    void ScrollToBus() => Hud.Scroll.X = -Hud.Scroll.HalfElasticZoneSize;

    public void OnFrame()
    {
        if (battle.LeftTeam.Base is not BusBehaviour { HealthPoints: { } points })
            return;

        // A bus that has just been destroyed needs no warning.
        if (points.Total < lastHealth && !points.IsEmpty)
            RaiseAlarm(points.CurrentInFraction);

        lastHealth = points.Total;

        bool isOn = Clock.Scaled < alarmEnd && !points.IsEmpty;
        if (isOn != IsOn)
            Show(isOn);
        if (balloon != null && Clock.Scaled > speechEnd)
            HideSpeech();

        if (!isOn)
            return;

        bar.Value = points.CurrentInFraction;
        bar.Label.Text = points.ShieldCurrent > 0 ? $"{points.Current} + {points.ShieldCurrent}" : $"{points.Current}";
        arrow.Active = !IsBusBarVisible;

        if (points.CurrentInFraction <= 0.5f && Clock.Scaled > nextBeat)
            Beat();
    }

    /// <summary>Whether an enemy is close to the bus. Some also damage it from far away.</summary>
    bool IsEnemyNear => battle.UnitRegister.GetUnitsForOtherTeam(UnitTeam.Left)
        .Any(unit => unit.XZ.X < BusBehaviour.BusRight + NearDistance);

    bool IsRoofVisible => Hud.BattleCamera.ToScreen(new Vector2(DriverWorldLeft, 0)).X > 0;

    void RaiseAlarm(float share)
    {
        alarmEnd = Clock.Scaled + AlarmSeconds;

        int warning = Array.FindIndex(warnings, it => share <= it.Share);
        bool isWorseThanLast = warning < lastWarning;
        bool isApplicable = !warnings[warning].IsAboutEnemies || IsEnemyNear;
        if (!isWorseThanLast || !isApplicable)
            return;

        lastWarning = warning;
        HideSpeech();

        string words = Texts.Get("gui.battle.bus." + warnings[warning].Words);
        speechEnd = Clock.Scaled + Math.Max(MinSpeechSeconds, ReadingTime.GetSeconds(words));

        // If the driver's roof is out of view, her words appear over the bar.
        balloon = IsRoofVisible ? AddRoofBalloon(words) : AddBarBalloon(words);
        // The words mustn't block clicks on loot, either.
        balloon.Add(new CanvasGroup { BlocksRaycasts = false });
    }

    SceneObject AddBarBalloon(string words)
    {
        var container = Object.AddRect("words", TextAnchor.UpperCenter, 0, 4, 0, 0).Object;
        container.AddBalloon(words, Corners.CornerType.Bottom, BarSpeechWidth);
        return container;
    }

    SceneObject AddRoofBalloon(string words)
    {
        var container = new SceneObject("words", battle.BattleEffects.EffectsParent);
        container.Add(new Canvas { IsWorldSpace = true, Order = BattleEffects.BalloonsOrder });
        container.Rect.SizeDelta = Vector2.Zero;
        container.Position = new Vector3(SpeechWorldX, SpeechWorldY, 0);

        var parts = Balloons.Build(container.AddRect("balloon", TextAnchor.MiddleCenter, 0, 0, RoofSpeechWidth, 0).Object);
        parts.Text.Text = words;
        parts.Corners.Init(Corners.CornerType.Bottom, parts.Layout, changeAnchor: true);

        // The bubble of a short text is narrower, but begins at the same place.
        parts.Layout.ChildAlignment = TextAnchor.LowerLeft;
        var offset = new Vector2(RoofSpeechWidth / 2 - RoofSpeechLeft, 0);
        parts.Layout.Rect.AnchoredPosition = offset;
        parts.Corners.SetAnchoredOffset(-offset);
        return container;
    }

    void HideSpeech()
    {
        balloon?.Destroy();
        balloon = null;
    }

    void Show(bool isOn)
    {
        IsOn = isOn;
        group.BlocksRaycasts = isOn;
        group.TweenOpacity(isOn ? 1 : 0, FadeSeconds);

        if (!isOn)
            lastWarning = warnings.Length;
    }

    void Beat()
    {
        nextBeat = Clock.Scaled + SecondsBetweenBeats;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayHeartbeat());
        CountdownBanner.AnimateHeartbeat(strength => glow.Color = alarmColor.WithAlpha(0.7f * strength)).LinkedTo(Object);
    }
}
