namespace Skelmoor;

/// <summary>
/// Asks whether to continue with the progress on this machine or another one. Reports only one result; the owner closes the menu. Without
/// a choice it opens again later.
/// </summary>
[HighPriorityMenu]
public sealed class SwitchAccountMenu : WindowMenu
{
    public enum Result { Accepted, Rejected, Cancel }

    const string Keys = "menu.SwitchAccount.";
    const float Width = 2 * SaveView.Width + 3 * Rim, Height = 286, Rim = 14, Top = 66;

    SaveView here = null!, there = null!;
    GreenButton buttonKeep = null!, buttonTake = null!;
    Action<SwitchAccountMenu, Result>? callback;

    static GameController? Battle => Game.Instance.Exists() ? Game.Instance.SceneController as GameController : null;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        window.AddSentence(Texts.Get(Keys + "ResolveConflict"), TextAnchor.UpperCenter, 0, -26, width: Width - 50);
        here = SaveView.Add(window, TextAnchor.UpperLeft, Rim, -Top);
        there = SaveView.Add(window, TextAnchor.UpperRight, -Rim, -Top);
        buttonKeep = window.AddGreenButton(Texts.Capitals(Keys + "KeepLocal"), TextAnchor.LowerLeft, Rim, Rim + 3, SaveView.Width, 46, 14);
        buttonTake =
            window.AddGreenButton(Texts.Capitals(Keys + "KeepRemote"), TextAnchor.LowerRight, -Rim, Rim + 3, SaveView.Width, 46, 14);
        window.AddTitle(Texts.Capitals(Keys + "CaptionConflict"), 250);
        buttonKeep.Clicked = Keep;
        buttonTake.Clicked = Take;
    }

    /// <summary>
    /// Shows both profiles, and pauses the battle until the player answers. The more advanced one has the brighter button.
    /// </summary>
    public void InitConflict(SaveData own, SaveData other, Action<SwitchAccountMenu, Result> decided)
    {
        callback = decided;
        bool isOwnAhead = own.CompareTo(other) >= 0;
        Offer(buttonKeep, isOwnAhead);
        Offer(buttonTake, !isOwnAhead);
        here.LoadData(SaveView.Type.Local, own);
        there.LoadData(SaveView.Type.Remote, other);
        Battle?.PauseBattle(MenuName);
    }

    static void Offer(GreenButton button, bool isHighlighted)
    {
        button.Color = isHighlighted ? Colors.CommonEnum.Yellow : Colors.CommonEnum.Green;
        button.RequireGlow = isHighlighted;
    }

    /// <summary>Continues with the other profile.</summary>
    public void Take() => Decide(Result.Accepted);

    /// <summary>Continues with the profile on this machine.</summary>
    public void Keep() => Decide(Result.Rejected);

    public void Cancel() => Decide(Result.Cancel);

    public override void OnBackKeyPressed() => Cancel();

    /// <summary>Greys out the buttons while the choice is being applied.</summary>
    public void LockButtonsAndMenu()
    {
        foreach (var button in (GreenButton[])[buttonKeep, buttonTake])
        {
            button.IsGray = true;
            button.Interactable = false;
        }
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
