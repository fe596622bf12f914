namespace Skelmoor.Tests;

public sealed class CountdownTests : WatchedBattleTest
{
    Camera camera = null!;
    SceneObject canvas = null!;

    public CountdownTests() => LocalizationManager.Instance.LoadLanguage(Language.English, LocalizationManager.AssetLocation.Resources);

    /// <summary>Begins a battle with a canvas. The final wave, if any, comes after 184 seconds: 180 and its own pause.</summary>
    void BeginWithCanvas(string final = "")
    {
        Begin(final: final);
        AddCanvas();
    }

    void AddCanvas()
    {
        camera = new SceneObject("camera").Add<Camera>();
        canvas = new SceneObject("hud");
        canvas.Add(new Canvas { Camera = camera });
    }

    static void Win() => AttackManager.DoAttack(Battle.HumanBase, Battle.ZombieBase, 100_000, DamageType.Melee, dmgDirX: 1);

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void The_last_fifth_before_the_final_wave_is_counted_down_and_its_effects_come_with_the_wave(int stepsPerFrame)
    {
        BeginWithCanvas("4 z_dog");

        var timer = FinalWaveUI.Add(canvas, camera);
        var banner = timer.Countdown;
        int effectsTick = 0, waveTick = 0;
        Battle.UnitRegister.RightUnitAdded += unit =>
        {
            if (unit.CreatureType == CreatureType.z_dog)
                waveTick = Battle.Tick;
        };

        Battle.FixedStepEvent += () =>
        {
            if (!Battle.WasFinalWave)
                effectsTick = Battle.Tick;
        };

        // half of the 184 seconds
        Seconds(92);
        Assert.Equal((1, 0.5f), (timer.ApproachGroup.Opacity, MathF.Round(timer.ApproachBar.Value, 2)));
        Seconds(55.9f);
        Assert.Equal(0, banner.Group.Opacity);
        Seconds(0.6f);
        Assert.Equal((1, "00:36", 0), (banner.Group.Opacity, banner.Time, timer.ApproachGroup.Opacity));

        // until a second after the wave
        Frames(37 * 60 / stepsPerFrame, stepsPerFrame);

        Assert.InRange(effectsTick, waveTick - 1, waveTick + 1);
        Assert.Equal((0, 1), (banner.Group.Opacity, camera.OverlayIntensity));
        Assert.Equal(10, Effects.EffectsParent.GetInChildren<Crow>().Count);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("4 z_dog", true)]
    public void No_countdown_shows_without_a_final_wave_or_after_a_win(string final, bool wins)
    {
        BeginWithCanvas(final);

        var timer = FinalWaveUI.Add(canvas, camera);
        var banner = timer.Countdown;
        Seconds(183);

        if (wins)
            Win();

        Seconds(2);
        Assert.Equal(0, banner.Group.Opacity);
        Assert.Equal(0, timer.ApproachGroup.Opacity);
        Assert.False(Battle.WasFinalWave);
    }

    [Fact]
    public void A_mode_without_a_final_wave_has_no_countdown()
    {
        GameController.Settings.SetWeeklyEvent(GameController.Mode.CornFarm);
        GameController.Settings.Deck = [CreatureType.h_naked];
        BeginWithSettings();
        AddCanvas();
        Assert.False(FinalWaveUI.Add(canvas, camera).Object.Active);
    }

    [Fact]
    public void The_final_strikes_countdown_restarts_with_each_call_and_disappears_with_its_time_or_the_battle()
    {
        BeginWithCanvas();

        var strike = FinalStrikeUI.Add(canvas);
        Assert.False(strike.Object.Active);

        strike.ShowTimer(TimeSpan.FromSeconds(1));
        strike.ShowTimer(TimeSpan.FromSeconds(4));
        Seconds(1.5f);
        Assert.True(strike.Object.Active);
        Assert.Equal("2s", strike.Countdown.Time);
        Seconds(2.6f);
        Assert.False(strike.Object.Active);

        strike.ShowTimer(TimeSpan.FromSeconds(90));
        Win();
        Seconds(0.5f);
        Assert.False(strike.Object.Active);
    }
}
