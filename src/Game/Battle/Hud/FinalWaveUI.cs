using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Shows how close the last wave is. A bar fills from the first second on, and is replaced by a countdown for the last fifth of the time.
/// When the wave begins, the road shakes, crows flee and the light turns brown.
/// </summary>
public sealed partial class FinalWaveUI : Component
{
    const int TimePercentUntilAppear = 80;
    const int CrowCount = 10;
    const float FadeSeconds = 0.3f, EndFadeSeconds = 0.5f, OverlaySeconds = 1, ShakeSeconds = 6;

    static readonly Color finalWaveOverlayColor = new(127 / 255f, 101 / 255f, 73 / 255f);

    readonly GameController gameController = GameController.Instance;
    RoutineHandle? countdownRoutine, approachRoutine;
    Tween? tweenerFade;
    bool isShownFinalWaveOverlay;

    public required Camera BattleCamera { get; init; }

    protected override void OnCreate()
    {
        Build();

        if (!gameController.BattleMode.CountsDownToFinalWave)
        {
            Object.Active = false;
            return;
        }

        countdownRoutine = this.RunRoutineOnSceneObject(CoCountDown(), Segment.FixedStep);
        approachRoutine = this.RunRoutineOnSceneObject(CoFillApproachBar(), Segment.FixedStep);
        gameController.BattleEnded += OnBattleEnded;
    }

    protected override void OnDestroy() => gameController.BattleEnded -= OnBattleEnded;

    bool HaveWavesBegun => gameController.RightTeam.Spawner is ZombieSpawner { IsSpawning: true };

    /// <summary>Counts each second from the spawner's start, so that the wave and its staging stay in sync.</summary>
    IEnumerator<float> CoCountDown()
    {
        while (!HaveWavesBegun)
            yield return Timing.WaitForFrame;

        double startTime = gameController.ZombieSpawner.StartTime;
        // Without a final wave this is so long that the countdown never begins.
        int total = gameController.ZombieSpawner.SecondsFromStartToFinalWave;
        int first = (int)Math.Ceiling((double)total * TimePercentUntilAppear / 100);
        for (int elapsed = first; elapsed <= total; elapsed++)
        {
            while (!Clock.HasReached(startTime + elapsed))
                yield return Timing.WaitForFrame;

            if (elapsed == first)
                FadeCountdown(1, FadeSeconds);

            UpdateUI(elapsed, total);
        }

        BeginFinalWave();
    }

    IEnumerator<float> CoFillApproachBar()
    {
        while (!HaveWavesBegun)
            yield return Timing.WaitForFrame;

        int total = gameController.ZombieSpawner.SecondsFromStartToFinalWave;
        bool hasFinalWave = total != int.MaxValue;
        if (!hasFinalWave)
            yield break;

        ApproachGroup.TweenOpacity(1, FadeSeconds);

        while (ApproachBar.Value < TimePercentUntilAppear / 100f)
        {
            ApproachBar.Value = (float)((Clock.Fixed - gameController.ZombieSpawner.StartTime) / total);
            yield return Timing.WaitForFrame;
        }

        ApproachGroup.TweenOpacity(0, FadeSeconds);
    }

    /// <summary>Updates the countdown.</summary>
    /// <param name="elapsed">seconds since the waves began</param>
    /// <param name="total">seconds from then until the last wave</param>
    public void UpdateUI(double elapsed, int total)
    {
        int roundedSecondsLeft = (int)(total - elapsed + 0.5);
        ShowTime(Math.Max(0, roundedSecondsLeft));
    }

    Tween FadeCountdown(float opacity, float seconds)
    {
        tweenerFade?.Kill();
        tweenerFade = Countdown.Group.TweenOpacity(opacity, seconds).WithEase(opacity > 0 ? Ease.OutQuad : Ease.InQuad);
        return tweenerFade;
    }

    /// <summary>Shows that the last wave has begun, and notifies the rest of the game.</summary>
    void BeginFinalWave()
    {
        Countdown.LightUp();
        FadeCountdown(0, FadeSeconds);
        ShowBanner();
        gameController.BattleEffects.Shaker?.ShakeOnGroundHit(ShakeSeconds, multiplier: 1);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.FinalWave());
        AudioPlayer.Instance.EnsurePlaying(AudioPlayer.MusicTrack.FinalWave);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayFinalWaveStart());
        SpawnCrows();

        // A sandstorm already colours the light.
        if (!SandEffect.Active)
            ShowFinalWaveOverlay();

        gameController.InitFinalWave();
        Events.Instance.RaiseFinalWaveBegin();
    }

    /// <summary>Adds crows beyond the right edge of the screen, some of them high up.</summary>
    public void SpawnCrows()
    {
        var view = BattleCamera.ViewBounds;
        for (int i = 0; i < CrowCount; i++)
        {
            float x = view.Right + 20 + GameRandom.Shared.Next(50);
            Crow.Create(gameController.BattleEffects.EffectsParent, new Vector3(x, view.Center.Y + GameRandom.Shared.Next(-20, 140), 0));
        }
    }

    /// <summary>Turns the light brown. Only the first call counts.</summary>
    public void ShowFinalWaveOverlay()
    {
        if (isShownFinalWaveOverlay)
            return;

        isShownFinalWaveOverlay = true;
        ScreenColorOverlay.GetOrAdd(BattleCamera).TweenColor(finalWaveOverlayColor, OverlaySeconds).LinkedTo(BattleCamera.Object);
    }

    void OnBattleEnded()
    {
        Timing.KillAndNull(ref countdownRoutine);
        Timing.KillAndNull(ref approachRoutine);
        ApproachGroup.TweenOpacity(0, EndFadeSeconds);
        FadeCountdown(0, EndFadeSeconds).OnComplete(() => Object.Active = false);
    }
}
