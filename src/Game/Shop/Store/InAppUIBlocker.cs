using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Blocks the player's input while a store is busy.</summary>
public interface IBlocker
{
    event Action BlockRemovedManually;

    bool IsBlocked { get; set; }
}

/// <summary>
/// Blocks all input while a store is busy, and shows a message if it is slow. After a while the player can dismiss it; the payment
/// continues.
/// </summary>
public sealed class InAppUIBlocker : CommonMenu, IBlocker
{
    /// <summary>Seconds until a click can dismiss this screen, for developers and for players.</summary>
    const float MinWaitingTimeDev = 0.1f, MinWaitingTimeProd = 3;

    const float DotsAnimTime = 0.5f;
    const int MaxDots = 3;

    /// <summary>Seconds until the message appears.</summary>
    const float SecondsUntilVisible = 1.25f;

    readonly List<RoutineHandle> routines = [];
    SceneObject view = null!;
    TextV2 dots = null!;

    public event Action BlockRemovedManually = delegate { };

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.LeavePreviousBars;

    /// <summary>False, because a click can't speed up the store.</summary>
    public override bool CanFastForward => false;

    public override bool CanLeaveByTappingBar => false;

    public bool IsBlocked
    {
        get => IsShowing;
        set
        {
            if (value && !IsShowing)
                MenuManager.Instance.Present<InAppUIBlocker>();
            else if (!value && IsShowing)
                RaiseMenuClosed();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FullscreenCloseButtonClicked = OnCloseButtonClicked;
        view = Object.AddStretched("view").Object;
        view.AddFade().IsRaycastTarget = false;

        var title = view.AddBanner(Texts.GetUpper("store.pleasewait"), TextAnchor.MiddleCenter, 0, 0, size: 20);
        title.Object.Parent.Require<Image>().IsRaycastTarget = false;
        dots = view.AddBold(".", TextAnchor.MiddleCenter, 0, -18, size: 30, TextColorPalette.Title);
    }

    public override void Show()
    {
        base.Show();
        Lock();
        view.Active = false;
        Run(CoShowView());
        Run(CoAllowClickTimeout());
        Run(CoDots());
    }

    void Run(IEnumerator<float> routine) => routines.Add(this.RunRoutineOnSceneObject(routine, Segment.Realtime));

    public override void Hide()
    {
        base.Hide();
        Object.Active = false;
        RaiseHideFinished();
    }

    protected override void OnDisable()
    {
        // A routine that is still waiting would otherwise continue if the screen opened again in the meantime.
        routines.ForEach(routine => Timing.KillRoutines(routine));
        routines.Clear();
    }

    void OnCloseButtonClicked()
    {
        IsBlocked = false;
        BlockRemovedManually();
    }

    IEnumerator<float> CoShowView()
    {
        yield return Timing.WaitForSeconds(SecondsUntilVisible);
        view.Active = true;
    }

    /// <summary>Unlocks the screen after a while, so that a click can dismiss it.</summary>
    IEnumerator<float> CoAllowClickTimeout()
    {
        yield return Timing.WaitForSeconds(Game.IsProduction ? MinWaitingTimeProd : MinWaitingTimeDev);
        Unlock();
    }

    IEnumerator<float> CoDots()
    {
        for (int index = 0; ; index++)
        {
            dots.Text = new string('.', index % MaxDots + 1);
            yield return Timing.WaitForSeconds(DotsAnimTime);
        }
    }
}
