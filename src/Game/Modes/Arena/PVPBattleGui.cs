using Skelmoor.Skedra;
using static Skelmoor.AudioPlayer;

namespace Skelmoor;

/// <summary>
/// The interface of an arena fight: both names, the state of the series, and the tag of a beaten rival. Units don't move until it has
/// announced the fight; before the first one it waits for the player.
/// </summary>
public sealed partial class PVPBattleGui : Component, IFrameHandler
{
    const float DimAlpha = 0.3f, SecondsBeforeResult = 1.5f;

    readonly GameController battle = GameController.Instance;
    PVPBattleSettings series = null!;

    /// <summary>Whether the series waits for the player to start its first fight.</summary>
    bool firstBattleBlocked;

    /// <summary>Whether the battle was paused in the previous frame.</summary>
    bool wasPaused;

    /// <summary>The wins before this fight. Stored, because the last win of a series is counted before its result is shown.</summary>
    int winsBefore;

    /// <summary>Raised when the player skips this rival.</summary>
    public event Action GivenUp = delegate { };

    bool IsRoomFight => series.CurrentMode == PVPBattleSettings.BattleMode.Room;

    static AudioPlayer Music => AudioPlayer.Instance;

    /// <summary>Adds the interface, drawn behind the pause button.</summary>
    public static PVPBattleGui Add(CanvasHudBattle hud, PVPBattleSettings series)
    {
        var container = hud.Canvas.AddStretched(nameof(PVPBattleGui)).Object;
        container.SiblingIndex = 0;
        return container.Add(new PVPBattleGui { series = series });
    }

    static string GetText(string key) => Texts.Get("gui.menu.pvp.battleGui." + key);

    protected override void OnCreate()
    {
        Build();
        // The player may still be clicking on the last screen, or to give up the last rival.
        Object.Add<MovementGuard>().OnMoved();
        ShowWins(series.WonBattles.Count);

        if (series.CurrentBattleNumber > 0)
        {
            tapToStartText.Object.Active = false;
            locker.Active = false;
            PlayPVPMusic();
            ShowSeries();
            Timing.CallDelayed(1, AnnounceAndStart, cancelWith: Object);
            return;
        }

        firstBattleBlocked = true;
        fade.Color = fade.Color.WithAlpha(1);
        fade.TweenAlpha(DimAlpha, 0.4f);
        Music.PlayMusic(MusicTrack.PVPStart, new FadeSettings(Duration: 1, VolumeStart: 0, VolumeEnd: 1));
    }

    protected override void OnDestroy() => Music.StopMusic();

    /// <summary>
    /// Starts the fight when the player presses Space or Enter, unless the interface has just appeared, or the same press, or the first of a
    /// quick double press, has just ended a pause.
    /// </summary>
    public void OnFrame()
    {
        bool isKeyForFight = !wasPaused && !battle.IsBattlePaused && MovementGuard.AcceptsClick(Object, Clock.PlayerTime);
        wasPaused = battle.IsBattlePaused;
        if (isKeyForFight && TwoFingerInputModule.IsEnterOrSpacePressed && !DoubleClickGuard.TryIgnore(target: null, position: null))
            OnTapToStart();
    }

    public void OnTapToStart()
    {
        if (!firstBattleBlocked)
            return;

        fade.Object.Active = false;
        tapToStartText.Object.Active = false;
        locker.Active = false;
        firstBattleBlocked = false;
        AnnounceAndStart();
        PlayPVPMusic();
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PVPStartGong());
        ShowSeries();
    }

    void ShowSeries()
    {
        seriesPanel.Active = IsRoomFight;
        buttonNextBattle.Object.Active = !series.IsLastBattle;
    }

    void ShowWins(int wins) => winsText.Text = Texts.FormatLabel(GetText("wins").ToLocalUpper(), wins);

    void AnnounceAndStart() => new Sequence()
        .Append(announcement.TweenScale(1, 0.2f).WithEase(Ease.OutBack))
        .AppendCallback(() => battle.Blocked = false)
        .AppendInterval(0.6f)
        .Append(announcement.TweenScale(0, 0.2f))
        .LinkedTo(Object);

    /// <summary>Plays the fight's music once, then returns to the track that plays before the first fight.</summary>
    void PlayPVPMusic()
    {
        Music.PlayMusic(MusicTrack.PVP);
        // Runs on the battle, because this object is inactive while the result is shown.
        battle.RunRoutineOnSceneObject(CoPlayNextTrack(), Segment.Realtime);

        static IEnumerator<float> CoPlayNextTrack()
        {
            yield return Timing.WaitForSeconds(PVPMusicDuration);
            // The music is quieter while the result is shown.
            Music.PlayMusic(MusicTrack.PVPStart, new FadeSettings(Duration: 5, VolumeStart: 0, Music.MusicVolume));
        }
    }

    void OnNextBattleClicked()
    {
        buttonNextBattle.Interactable = false;
        GivenUp();
    }

    public void ShowBattleResult(GameController.BattleStateEnum battleState, Action onComplete)
    {
        Music.FadeMusic(new FadeSettings(SecondsBeforeResult, Music.MusicVolume, VolumeEnd: 0.5f));
        buttonNextBattle.Object.Active = false;

        bool isWon = battleState == GameController.BattleStateEnum.LeftTeamWon;
        if (isWon)
            ShowWins(winsBefore + 1);
        else if (!series.IsLastBattle)
            AnnounceDefeat();

        var sequence = new Sequence().AppendInterval(SecondsBeforeResult).LinkedTo(Object).OnComplete(onComplete);
        bool hasWonTag = isWon && !series.CurrentEnemy.AlreadyDefeated;
        if (!hasWonTag)
            return;

        fade.Object.Active = true;
        fade.Color = fade.Color.WithAlpha(0);

        sequence.Append(fade.TweenAlpha(DimAlpha, 0.5f))
            .AppendCallback(ShowDogTag)
            .Append(dogTag.TweenAnchoredPosition(Vector2.Zero, 1).WithEase(Ease.OutElastic))
            .Join(dogTagIcon.TweenAlpha(0, 0.1f));
    }

    /// <summary>Announces a defeat that isn't followed by a result screen.</summary>
    void AnnounceDefeat()
    {
        fightText.Text = Texts.GetUpper("gui.menu.pvp.endBattle.Defeat");
        announcement.TweenScale(1, 0.2f).WithEase(Ease.OutBack);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBattleLose());
    }

    void ShowDogTag()
    {
        dogTag.Object.Active = true;
        FlyingMoneyExplosion.Show(dogTag.Object, dogTag.Object.WorldPosition);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PVPReward());
    }
}
