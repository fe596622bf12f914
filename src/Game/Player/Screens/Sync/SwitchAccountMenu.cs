namespace Skelmoor;

/// <summary>Asks before a sync replaces the progress on this machine, and shows it beside the other one. It answers once.</summary>
[HighPriorityMenu]
public sealed class SwitchAccountMenu : WindowMenu
{
    public enum Mode { AccountSwitch, Conflict }

    public enum Result { Accepted, Rejected, Cancel }

    public enum Button { Yes, No }

    const float Width = 2 * SaveView.Width + 3 * Rim, Height = 270, Rim = 14, Top = 62;

    Caption caption = null!, nickText = null!;
    TextV2 question = null!;
    SaveView here = null!, there = null!;
    GreenButton buttonYes = null!, buttonNo = null!;
    Action<SwitchAccountMenu, Result>? callback;

    public Mode CurrentMode { get; private set; }

    static GameController? Battle => Game.Instance.Exists() ? Game.Instance.SceneController as GameController : null;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        question = window.AddSentence("", TextAnchor.UpperCenter, 0, -26, width: Width - 60);
        here = SaveView.Add(window, TextAnchor.UpperLeft, Rim, -Top);
        there = SaveView.Add(window, TextAnchor.UpperRight, -Rim, -Top);
        nickText = window.AddCaption("", 10, SaveView.Width, TextAnchor.UpperCenter, (SaveView.Width + Rim) / 2, -Top - SaveView.Height - 8, TextColorPalette.Note);
        buttonNo = window.AddGreenButton(Localize("gui.btn.no").ToCapitals(), TextAnchor.LowerLeft, Rim, Rim + 3, SaveView.Width, 46, 20);
        buttonYes = window.AddGreenButton(Localize("gui.btn.yes").ToCapitals(), TextAnchor.LowerRight, -Rim, Rim + 3, SaveView.Width, 46, 20);
        caption = window.AddTitle("", 250);
        ButtonClose = window.AddCloseButton();
        (buttonYes.Clicked, buttonNo.Clicked, ButtonClose.Clicked) = (Yes, No, No);
    }

    public void InitAccountSwitch(SaveData saveData, string? nick, Action<SwitchAccountMenu, Result> callback) =>
        CommonInit(Mode.AccountSwitch, saveData, nick, highlighted: null, callback);

    /// <param name="saveData">the second copy; "Yes" takes it</param>
    public void InitConflict(SaveData saveData, string? nick, Button highlightButton, Action<SwitchAccountMenu, Result> callback) =>
        CommonInit(Mode.Conflict, saveData, nick, highlightButton, callback);

    void CommonInit(Mode mode, SaveData saveData, string? nick, Button? highlighted, Action<SwitchAccountMenu, Result> decided)
    {
        Log.Line($"SwitchAccountMenu.CommonInit mode:{mode}");
        (CurrentMode, callback) = (mode, decided);
        bool isConflict = mode == Mode.Conflict;
        caption.Text = Localize(isConflict ? "menu.SwitchAccount.CaptionConflict" : "menu.SwitchAccount.Caption").ToCapitals();
        question.Text = Localize(isConflict ? "menu.SwitchAccount.ResolveConflict" : "menu.SwitchAccount.LoadProgress");
        (buttonNo.Object.Active, ButtonClose!.Object.Active) = (isConflict, !isConflict);
        Offer(buttonYes, highlighted == Button.Yes);
        Offer(buttonNo, highlighted == Button.No);
        here.LoadData(SaveView.Type.Local, SaveData.OfThisMachine());
        there.LoadData(SaveView.Type.Remote, saveData);
        nickText.Text = nick ?? "";
        Battle?.PauseBattle(MenuName);
    }

    static void Offer(GreenButton button, bool isHighlighted)
    {
        (button.IsGray, button.Interactable) = (false, true);
        button.Color = isHighlighted ? Colors.CommonEnum.Yellow : Colors.CommonEnum.Green;
        button.RequireGlow = isHighlighted;
    }

    public void Yes() => Decide(Result.Accepted);

    public void No() => Decide(Result.Rejected);

    public void Cancel() => Decide(Result.Cancel);

    public override void OnBackKeyPressed() => Cancel();

    /// <summary>While the answer is carried out.</summary>
    public void LockButtonsAndMenu()
    {
        foreach (var button in (GreenButton[])[buttonYes, buttonNo])
            (button.IsGray, button.Interactable) = (true, false);
        Lock();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Cancel();
    }

    void Decide(Result result)
    {
        if (callback is not { } decided)
            return;
        callback = null;
        Battle?.ResumeBattle(MenuName);
        decided(this, result);
    }
}
