/*
 * Shows the consent question and the withdrawal screen as one window with two faces, chosen by the
 * mode passed to Init. While asking, the OK button follows the check box; in AlreadyAccepted the
 * box is disabled and a withdraw button takes the place of OK. That button presents
 * PrivacyWithdrawMenu, whose answers present PrivacyAcceptMenu again with a new mode. Init has to
 * run after Build, since it sets up the controls that Build creates.
 */
using static Skelmoor.MenuManager;

namespace Skelmoor;

/// <summary>Asks for the player's consent, or lets him withdraw it. The question can't be closed without agreeing.</summary>
public sealed class PrivacyAcceptMenu : WindowMenu
{
    /// <summary>What happens when the player agrees, or why the screen is open. LoadingScreen also hides the scene behind it.</summary>
    public enum Mode { LockMenuOnAccept, CloseMenuOnAccept, AlreadyAccepted, LoadingScreen }

    /// <summary>
    /// InnerWidth comes to 372, which is 400 less a margin of 14 on each side.
    /// </summary>
    const float Width = 400, Height = 232, Margin = 14, InnerWidth = Width - 2 * Margin;

    GreenButton buttonOk = null!;
    SceneObject withdrawSection = null!, loadingBackdrop = null!;
    Mode mode;

    public Toggle Toggle { get; private set; } = null!;

    protected override void Build(SceneObject content)
    {
        loadingBackdrop = content.AddFade().Object;

        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        window.AddTitle(Texts.GetUpper("privacy"));

        var paper = window.AddPaper(TextAnchor.UpperCenter, 0, -24, InnerWidth, 136);
        paper.AddSentence(Texts.Get("privacy.iConsent"), TextAnchor.UpperLeft, 12, -12, InnerWidth - 24, TextColorPalette.OnPaper);
        AddCheckBox(paper);
        paper.AddSentence(Texts.Get("privacy.boxAbove"), TextAnchor.LowerLeft, 12, 13, InnerWidth - 24, TextColorPalette.OnPaper);
        paper.AddBlueButton(Texts.GetUpper("privacy"), TextAnchor.MiddleRight, -12, -6, 90, 32, size: 12).Object.Add<PrivacyPolicyButton>();
        buttonOk = window.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerCenter, 0, 17, 150, 46, size: 20);
        buttonOk.Clicked = OnButtonClicked;
        AddWithdrawSection(window);

        // The mode is read at the moment of the click, because Init sets it only after Build.
        // While consent is being asked for, the click does nothing.
        FullscreenCloseButtonClicked = () =>
        {
            if (mode == Mode.AlreadyAccepted)
                RaiseMenuClosed();
        };
    }

    void AddCheckBox(SceneObject paper)
    {
        var row = paper.AddRect("consent", TextAnchor.MiddleLeft, 12, -6, 220, 30).Object;
        row.Add<RaycastableGraphic>();

        var box = row.AddSunkenPanel(TextAnchor.MiddleLeft, 0, 0, 28, 28);
        row.AddPaperHeading(Texts.Get("privacy.iAccept"), TextAnchor.MiddleLeft, 36, 0, maxWidth: 180);
        Toggle = row.Add(
            new Toggle { Checkmark = box.AddIcon("ui/glyph-check", TextAnchor.MiddleCenter, 0, 0), ValueChanged = OnToggleValueChanged });
        row.Add<OnClickSound>();
    }

    void AddWithdrawSection(SceneObject window)
    {
        // Sits at the same spot as buttonOk, so Init makes just one of the two active.
        withdrawSection = window.AddRect("withdraw", TextAnchor.LowerCenter, 0, 17, InnerWidth, 46).Object;
        withdrawSection.AddBold(Texts.Get("privacy.withdrawConsent"), TextAnchor.MiddleLeft, 6, 2, size: 12);
        withdrawSection.AddRedButton(Texts.GetUpper("privacy.withdraw"), TextAnchor.MiddleRight, 0, 0, 130, 42).Clicked =
            () => Instance.Present<PrivacyWithdrawMenu>(options: PresentMenuOptions.HideTopMenu);
    }

    public void Init(Mode newMode)
    {
        mode = newMode;
        bool isAsking = mode != Mode.AlreadyAccepted;
        // Any state but NeedAccept shows the box ticked. The change raises no event, so Init ends
        // by calling the handler itself, which brings the OK button into line with the box.
        Toggle.SetIsOnWithoutNotify(PrivacyManager.Instance.PrivacyState != PrivacyManager.State.NeedAccept);
        Disabler.SetUIElementInteractableOrGrayscale(Toggle, isAsking);
        buttonOk.Object.Active = isAsking;
        withdrawSection.Active = !isAsking;
        loadingBackdrop.Active = mode == Mode.LoadingScreen;
        OnToggleValueChanged(Toggle.IsOn);
    }

    void OnToggleValueChanged(bool isChecked) => Disabler.SetUIElementInteractableOrGrayscale(buttonOk, isChecked);

    void OnButtonClicked()
    {
        PrivacyManager.Instance.Accept();

        // Consent is stored by now in either case. LockMenuOnAccept keeps the window open and
        // locks it; the other modes close it.
        if (mode == Mode.LockMenuOnAccept)
            Lock();
        else
            RaiseMenuClosed();
    }

    /// <summary>
    /// The back key does nothing in any mode. In AlreadyAccepted the screen is left through the
    /// fullscreen close button instead.
    /// </summary>
    public override void OnBackKeyPressed() { }
}

/// <summary>Confirms that the player wants to withdraw his consent. Either answer returns to the previous screen.</summary>
public sealed class PrivacyWithdrawMenu : WindowMenu
{
    const float Width = 380, Height = 196, Margin = 14, ButtonWidth = 120;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        window.AddTitle(Texts.GetUpper("privacy.withdrawConsent"));

        string text =
            string.Join("\n\n", Texts.Get("privacy.youGiven"), Texts.Get("privacy.withdrawNote"), Texts.Get("privacy.areYouSure"));
        window.AddPaper(TextAnchor.UpperCenter, 0, -24, Width - 2 * Margin, 102)
            .AddSentence(text, TextAnchor.MiddleCenter, 0, 1, Width - 4 * Margin, TextColorPalette.OnPaper);
        window.AddBlueButton(
            Texts.GetUpper("gui.btn.no"), TextAnchor.LowerCenter, -66, 17, ButtonWidth, 46, size: 20).Clicked = OnBackKeyPressed;
        window.AddRedButton(Texts.GetUpper("gui.btn.yes"), TextAnchor.LowerCenter, 66, 17, ButtonWidth, 46, size: 20).Clicked = Withdraw;
        FullscreenCloseButtonClicked = OnBackKeyPressed;
    }

    /// <summary>
    /// Also serves the No button and the fullscreen close button. Consent is left as it was, so the
    /// previous screen returns with its withdraw button.
    /// </summary>
    public override void OnBackKeyPressed() => GoBack(PrivacyAcceptMenu.Mode.AlreadyAccepted);

    static void Withdraw()
    {
        // Has to come before GoBack, because Init reads PrivacyState to set the check box.
        PrivacyManager.Instance.WithdrawConsent();
        // The previous screen returns as a question, and agreeing to it again closes it.
        GoBack(PrivacyAcceptMenu.Mode.CloseMenuOnAccept);
    }

    /// <summary>
    /// Passes the mode through Init, so the screen is set up afresh and keeps nothing of the mode
    /// it had before.
    /// </summary>
    static void GoBack(PrivacyAcceptMenu.Mode mode) =>
        Instance.Present<PrivacyAcceptMenu>(menu => menu.Init(mode), PresentMenuOptions.HideTopMenu);
}
