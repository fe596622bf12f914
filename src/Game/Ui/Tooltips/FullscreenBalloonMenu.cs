using static Skelmoor.Corners;

namespace Skelmoor;

/// <summary>A screen with nothing but a balloon, so that a tap anywhere or the back key closes it.</summary>
public sealed class FullscreenBalloonMenu : CommonMenu
{
    BalloonMessage? balloon;
    bool isIndependentUpdate;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.LeavePreviousBars;

    protected override void OnCreate()
    {
        base.OnCreate();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    /// <inheritdoc cref="BalloonMessageManager.SpawnBalloon(string, SceneObject, SceneObject, CornerType, bool, float, bool, bool)"/>
    public void Init(
        string message, SceneObject positionSource, CornerType cornerType, float overlap = BalloonMessage.DefaultOverlap,
        bool closeOnScroll = false, bool isIndependentUpdate = false)
    {
        this.isIndependentUpdate = isIndependentUpdate;
        balloon = BalloonMessageManager.SpawnBalloon(
            message, positionSource, Object, cornerType, closeOnClick: true, overlap, closeOnScroll, isIndependentUpdate);
        balloon.Closed += RaiseMenuClosed;
    }

    public override void Hide()
    {
        if (balloon.Exists())
        {
            balloon.Closed -= RaiseMenuClosed;
            // The screen closes immediately, so the balloon is moved out of it to fade.
            balloon.Object.SetParent(Object.Parent);
            balloon.Close(BalloonMessage.FadeSeconds, isIndependentUpdate);
        }

        balloon = null;
        base.Hide();
        Object.Active = false;
        RaiseHideFinished();
    }
}
