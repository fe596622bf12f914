namespace Skelmoor;

/// <summary>
/// The blind that counts down to the last wave: it comes when a fifth of the time is left. When the wave breaks loose the road shakes,
/// crows flee and the light turns brown.
/// </summary>
public sealed partial class FinalWaveUI : Component, IFrame
{
    const float TimePercentUntilAppear = 80;
    const int LastSeconds = 10, CrowsCount = 10;
    const float FadeSeconds = 0.3f, EndFadeSeconds = 0.5f, OverlaySeconds = 1, ShakeSeconds = 6;

    static readonly Color finalWaveOverlayColor = new(127 / 255f, 101 / 255f, 73 / 255f);

    readonly GameController gameController = GameController.Instance;
    bool isShown;
    bool isOver;
    int shownSeconds = -1;

    public required Camera BattleCamera { get; init; }

    protected override void OnCreate()
    {
        Build();
        gameController.BattleEnded += OnBattleEnded;
    }

    protected override void OnDestroy() => gameController.BattleEnded -= OnBattleEnded;

    public void OnFrame()
    {
        if (isOver || gameController.ZombieSpawner is not { IsSpawning: true } spawner)
            return;
        double elapsed = Clock.Fixed - spawner.StartTime;
        int total = spawner.SecondsFromStartToFinalWave;
        if (elapsed < total * TimePercentUntilAppear / 100.0)
            return;
        if (!isShown)
        {
            isShown = true;
            group.TweenOpacity(1, FadeSeconds);
        }
        UpdateUI(elapsed, total);
        if (elapsed >= total)
            Begin();
    }

    void UpdateUI(double elapsed, int total)
    {
        int left = Math.Max(0, (int)(total - elapsed + 0.5));
        if (left == shownSeconds)
            return;
        shownSeconds = left;
        ShowTime(left);
    }

    /// <summary>The last wave is here.</summary>
    void Begin()
    {
        isOver = true;
        ShowBreakingLoose();
        gameController.BattleEffects.Shaker?.ShakeOnGroundHit(ShakeSeconds, 1);
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.FinalWave());
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.FinalWave);
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.PlayFinalWaveStart());
        SpawnCrows();
        if (GameController.Settings.Mission?.WeatherType != MissionInfo.WeatherTypes.Sandstorm)
            ShowFinalWaveOverlay();
        gameController.InitFinalWave();
        Events.Instance.RaiseFinalWaveBegin();
    }

    /// <summary>Beyond the right edge of the picture, some of them high up.</summary>
    void SpawnCrows()
    {
        var seen = BattleCamera.Seen;
        for (int i = 0; i < CrowsCount; i++)
        {
            float x = seen.Right + 20 + Random.Shared.Next(50);
            Crow.Make(gameController.BattleEffects.EffectsParent, new Vector3(x, seen.Middle.Y + Random.Shared.Next(-20, 140), 0));
        }
    }

    void ShowFinalWaveOverlay()
    {
        var overlay = BattleCamera.Object.Get<ScreenColorOverlay>()
            ?? BattleCamera.Object.Add(new ScreenColorOverlay { OverlayColor = finalWaveOverlayColor with { A = 0 } });
        Motion.To(() => overlay.OverlayColor, value => overlay.OverlayColor = value, finalWaveOverlayColor, OverlaySeconds)
            .TiedTo(overlay.Object);
    }

    void OnBattleEnded()
    {
        isOver = true;
        group.TweenOpacity(0, EndFadeSeconds).OnComplete(() => Object.Active = false);
    }
}
