using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Plays the cutscene that introduces a set, in place of the map.</summary>
public sealed class CutsceneMenu : CommonMenu
{
    public const string CutsceneNamePrefix = "PresentSet";

    const float TextSkipCutsceneVisibleTime = 3, StartEndCutsceneFadeTime = 1;

    public static IEnumerable<TimedText> TimedTexts => [new(CutsceneSkipController.PromptKey, TextSkipCutsceneVisibleTime)];

    Image image = null!;
    CutsceneSkipController skipController = null!;

    /// <summary>The picture that the cutscene's camera draws; null unless a cutscene is playing.</summary>
    RenderTarget? target;

    Cutscene? cutscene;
    RoutineHandle? fadeRoutine;
    int setId;

    /// <summary>Whether the final fade to black has begun, at the end of the cutscene or because the player skips it.</summary>
    bool isFading;

    static MapController Map => MapController.Instance;

    /// <summary>The flying rewards above all screens; null while the scene is being destroyed.</summary>
    static CanvasGroup? FlyingMoneyGroup => MenuManager.Instance?.FlyingMoney.Object.GetOrAdd<CanvasGroup>();

    /// <summary>The colour overlay, as in the set's first mission.</summary>
    Color OverlayColor
    {
        get
        {
            int firstMissionId = TilesStorage.Instance.GetMissions(setId).Min();
            return MissionsStorage.Instance.GetMission(firstMissionId)?.CameraOverlayColor ?? Color.Clear;
        }
    }

    /// <summary>Plays a new set's cutscene, then shows its map.</summary>
    /// <returns>false if the set has no cutscene, or isn't new to the player</returns>
    public static bool TryPlayIntro(int setId, Action onClosed)
    {
        if (!SetManager.Instance.SetHasCutscene(setId) || !SetManager.Instance.IsNewSet(setId))
            return false;
        if (Map.MenuManager.Present<CutsceneMenu>(menu => menu.Init(setId)) is not { } presentedMenu)
            return false;

        presentedMenu.MenuClosed += OnIntroClosed;
        return true;

        void OnIntroClosed(CommonMenu menu, CloseOptions options)
        {
            menu.MenuClosed -= OnIntroClosed;
            Map.MenuManager.HideAllMenus();

            if (SetManager.Instance.ActiveSet != setId)
                Map.ChangeSet(setId, Map.StartMapLoadingEffect);

            onClosed();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        image = Object.AddStretched("picture").Object.Add<Image>();
        image.Object.Active = false;
        skipController = CutsceneSkipController.AddTo(image.Object);
        skipController.PromptSeconds = TextSkipCutsceneVisibleTime;
        skipController.SkipButtonClicked += Skip;
    }

    public void Init(int setId)
    {
        this.setId = setId;
        isFading = false;
    }

    public override void Show()
    {
        base.Show();
        Map.FadeController.ShowFade(Begin, affectSounds: true, affectAmbient: true, StartEndCutsceneFadeTime);
    }

    /// <summary>Does nothing, because the skip control handles the key.</summary>
    public override void OnBackKeyPressed() { }

    void Begin()
    {
        // the screen may have closed while the map was fading out
        if (!IsShowing)
            return;

        cutscene = Map.CutsceneManager.Play(new CutsceneManager.CutsceneId(CutsceneNamePrefix + setId), isMain: true);
        if (cutscene == null)
        {
            RaiseMenuClosed();
            return;
        }

        cutscene.Stopped += Close;
        FitPictureToScreen();
        Screen.Resized += FitPictureToScreen;
        Map.CutsceneCamera.Object.GetOrAdd<ScreenColorOverlay>().OverlayColor = OverlayColor;
        Map.MainCamera.Enabled = false;
        image.Object.Active = true;
        // rewards that came with the set still fly to the bars, but invisibly
        FlyingMoneyGroup?.Opacity = 0;

        FpsManager.Instance.PushHighFps(nameof(CutsceneMenu));
        fadeRoutine = this.RunRoutineOnSceneObject(CoFadeBeforeEnd(cutscene.Director));
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.BattleIntro);
        Map.FadeController.HideFade(onFadeComplete: null, affectSounds: true, affectAmbient: true, StartEndCutsceneFadeTime);
    }

    void FitPictureToScreen()
    {
        target?.Release();
        target = new RenderTarget("cutscene", Screen.Width, Screen.Height);
        Map.CutsceneCamera.Target = target;
        image.Sprite = target.Sprite;
    }

    IEnumerator<float> CoFadeBeforeEnd(Director director)
    {
        while (director.Duration - director.Time > StartEndCutsceneFadeTime)
            yield return Timing.WaitForFrame;

        FadeToBlack(then: null);
    }

    void Skip() => FadeToBlack(JumpToEnd);

    void FadeToBlack(Action? then)
    {
        if (isFading)
            return;

        isFading = true;
        skipController.SkipTextGO.Active = false;
        Map.FadeController.ShowFade(then, affectSounds: true, affectAmbient: true, StartEndCutsceneFadeTime);
    }

    void JumpToEnd()
    {
        if (cutscene?.Director is not { } director)
            return;

        // shows the last picture without any sound, and then raises Stopped, which closes this screen
        director.Pause();
        director.Time = director.Duration;
        director.Evaluate();
        director.Stop();
    }

    void Close(Cutscene stoppedCutscene) => RaiseMenuClosed();

    public override void Hide()
    {
        base.Hide();
        Timing.KillAndNull(ref fadeRoutine);

        if (cutscene != null)
        {
            cutscene.Stopped -= Close;
            Map.CutsceneManager.DestroyCutscene(cutscene);
            cutscene = null;
        }

        HidePicture();
        Map.MainCamera.Enabled = true;
        AudioPlayer.Instance.EnsurePlaying(AudioPlayer.MusicTrack.Menu);
        Map.FadeController.HideFade(Finish, affectSounds: true, affectAmbient: true, StartEndCutsceneFadeTime);
    }

    void HidePicture()
    {
        if (target == null)
            return;

        Screen.Resized -= FitPictureToScreen;
        image.Object.Active = false;
        FlyingMoneyGroup?.Opacity = 1;
        target.Release();
        target = null;
        FpsManager.Instance.PopFps(nameof(CutsceneMenu));
    }

    void Finish()
    {
        Object.Active = false;
        RaiseHideFinished();
    }

    protected override void OnDestroy() => HidePicture();
}
