namespace Skelmoor;

/// <summary>What lies over the whole picture: the fade behind a screen, the way out beside it, and the lock in front of it.</summary>
public abstract partial class CommonMenu
{
    const string CloseButtonName = "FullscreenCloseButton", LockerName = "Locker";

    Button? fullscreenCloseButton;
    Button? locker;
    Motion? fadingOut;

    /// <summary>Darkens what lies behind the screen; none leaves that to the screen.</summary>
    protected internal virtual Image? FadeImage => null;

    public BlurFade? BlurFade { get; private set; }

    /// <summary>The one on which it lies.</summary>
    public Canvas? Canvas => Object.ParentOrNull?.Canvas;

    /// <summary>A screen that isn't drawn goes on all the same. One that a blurred picture covers saves the work.</summary>
    public bool IsRendering
    {
        get => Object.Get<Canvas>() is not { Enabled: false };
        set => Object.GetOrAdd<Canvas>().Enabled = value;
    }

    /// <summary>Nothing in it can be touched.</summary>
    public bool Locked => locker is { Object.Active: true };

    /// <summary>A tap beside the content.</summary>
    protected Action FullscreenCloseButtonClicked
    {
        set
        {
            fullscreenCloseButton ??= AddCloseButton();
            fullscreenCloseButton.Clicked = value;
        }
    }

    /// <summary>For a screen that Escape leaves by one of its buttons; none is a tap beside the content.</summary>
    protected void LeaveBy(Button? button = null)
    {
        if (!Locked)
            (button ?? fullscreenCloseButton)?.Press();
    }

    public void Lock()
    {
        locker ??= CreateFullscreenButton(LockerName, isLock: true);
        locker.Object.Sibling = int.MaxValue;
        locker.Object.Active = true;
    }

    public void Unlock() => locker?.Object.Active = false;

    public virtual void ShowFade()
    {
        if (FadeImage is not { } fade)
            return;
        // It may be wanted again while it goes.
        TweenUtils.KillAndNull(ref fadingOut);
        fade.Object.Active = true;
        if (!MenuManager.Instance.CanBlur)
        {
            BlurFade?.ShowPlain();
            return;
        }
        // The screen itself isn't behind the screen.
        bool wasRendering = IsRendering;
        if (wasRendering)
            IsRendering = false;
        BlurFade?.RenderBlur();
        if (wasRendering)
            IsRendering = true;
    }

    public virtual void HideFade() => fadingOut = FadeImage?.TweenAlpha(0, ShowTime).On(TweenClock.Unscaled);

    Button AddCloseButton()
    {
        var button = CreateFullscreenButton(CloseButtonName, isLock: false);
        button.Object.Add<OnClickSound>();
        button.Object.Sibling = FadeImage is { } fade ? fade.Object.Sibling + 1 : 0;
        return button;
    }

    Button CreateFullscreenButton(string name, bool isLock)
    {
        var place = CommonUITemplates.Empty.Make(Object);
        place.Name = name;
        place.Rect.Stretch();
        place.Add(new RaycastableGraphic { IsLock = isLock });
        return place.Add<Button>();
    }
}
