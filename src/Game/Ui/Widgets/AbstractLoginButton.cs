/*
 * Connects the login and logout buttons when the object is created, or destroys the object where
 * the service isn't supported. Derived classes must assign the elements before this OnCreate runs,
 * because null ones are skipped silently. They choose what is visible through SetState, which
 * shows the element of one state and runs the dots routine only during Dots.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A sign-in button, a sign-out button, and dots while the state is unknown. Derived classes provide the service and the elements.
/// </summary>
public abstract class AbstractLoginButton : Component
{
    public enum LoginButtonState { Login, Logout, Dots }

    const float SecondsPerDot = 0.333f;
    const int MaxDots = 3;

    int dotsNum;
    RoutineHandle? coDots;

    protected Button? ButtonLogin { get; set; }
    protected Button? ButtonLogout { get; set; }
    protected TextV2? TextLogin { get; set; }
    protected TextV2? TextLogout { get; set; }
    protected TextV2? TextDots { get; set; }

    protected abstract bool IsSupported { get; }
    protected virtual string LoginKey => "gui.btn.fblogin";
    protected virtual string LogoutKey => "gui.btn.fblogout";

    protected abstract void OnLoginButtonClicked();

    protected abstract void OnLogoutButtonClicked();

    protected override void OnCreate()
    {
        if (!IsSupported)
        {
            Object.Destroy();
            return;
        }

        ButtonLogin?.Clicked = OnLoginButtonClicked;
        ButtonLogout?.Clicked = OnLogoutButtonClicked;
        TextLogin?.Text = Texts.Get(LoginKey);
        TextLogout?.Text = Texts.Get(LogoutKey);
    }

    /// <summary>
    /// Clearing the handle lets a later SetState(Dots) start the routine again; enabling the object
    /// alone doesn't.
    /// </summary>
    protected override void OnDisable() => Timing.KillAndNull(ref coDots);

    protected void SetState(LoginButtonState newState)
    {
        ButtonLogin?.Object.Active = newState == LoginButtonState.Login;
        ButtonLogout?.Object.Active = newState == LoginButtonState.Logout;
        TextDots?.Object.Active = newState == LoginButtonState.Dots;

        // Repeated calls with Dots keep the running routine, so the animation doesn't start over.
        if (newState == LoginButtonState.Dots && TextDots != null)
            coDots ??= TextDots.RunRoutineOnSceneObject(CoDots(TextDots), Segment.Realtime);
        else
            Timing.KillAndNull(ref coDots);
    }

    IEnumerator<float> CoDots(TextV2 dots)
    {
        while (true)
        {
            // Runs 1, 2, 3, 1: after three dots, 3 % 3 + 1 gives 1, so the text is never empty.
            dotsNum = dotsNum % MaxDots + 1;
            dots.Text = new string('.', dotsNum);
            yield return Timing.WaitForSeconds(SecondsPerDot);
        }
    }
}
