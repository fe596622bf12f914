namespace Skelmoor;

/// <summary>
/// Asks whether to continue with the progress on this machine or another one. Reports only one result; the owner closes the menu. Without
/// a choice it opens again later.
/// </summary>
[HighPriorityMenu]
public sealed class SwitchAccountMenu : WindowMenu
{
    public enum Result { Accepted, Rejected, Cancel }

    const string KeyPrefix = "menu.SwitchAccount.";
    const float Width = 2 * SaveView.Width + 3 * Margin, Height = 286, Margin = 14, Top = 66;

    SaveView localView = null!, remoteView = null!;
    GreenButton buttonKeepLocal = null!, buttonUseRemote = null!;
    Action<SwitchAccountMenu, Result>? callback;

    static GameController? Battle => Game.Instance.Exists() ? Game.Instance.SceneController as GameController : null;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        window.AddSentence(Texts.Get(KeyPrefix + "ResolveConflict"), TextAnchor.UpperCenter, 0, -26, Width - 50);
        localView = SaveView.Add(window, TextAnchor.UpperLeft, Margin, -Top);
        remoteView = SaveView.Add(window, TextAnchor.UpperRight, -Margin, -Top);
        buttonKeepLocal = window.AddGreenButton(
            Texts.GetUpper(KeyPrefix + "KeepLocal"), TextAnchor.LowerLeft, Margin, Margin + 3, SaveView.Width, 46, size: 14);
        buttonUseRemote = window.AddGreenButton(
            Texts.GetUpper(KeyPrefix + "KeepRemote"), TextAnchor.LowerRight, -Margin, Margin + 3, SaveView.Width, 46, size: 14);
        window.AddTitle(Texts.GetUpper(KeyPrefix + "CaptionConflict"), width: 250);
        buttonKeepLocal.Clicked = KeepLocal;
        buttonUseRemote.Clicked = UseRemote;
        // The player pays with the other profile.
        buttonKeepLocal.IsPriced = true;
        buttonUseRemote.IsPriced = true;
    }

    /// <summary>
    /// Shows both profiles, and pauses the battle until the player answers. The more advanced one has the brighter button.
    /// </summary>
    public void InitConflict(SaveData own, SaveData other, Action<SwitchAccountMenu, Result> onDecided)
    {
        callback = onDecided;
        bool isOwnAhead = own.CompareTo(other) >= 0;
        Offer(buttonKeepLocal, isOwnAhead);
        Offer(buttonUseRemote, !isOwnAhead);
        localView.LoadData(SaveView.Type.Local, own);
        remoteView.LoadData(SaveView.Type.Remote, other);
        Battle?.PauseBattle(MenuName);
        // The player may still be clicking on the map, and the buttons are large.
        PressSeries.RequirePauseOn(this);
    }

    static void Offer(GreenButton button, bool isHighlighted)
    {
        button.Color = isHighlighted ? Colors.CommonEnum.Yellow : Colors.CommonEnum.Green;
        button.RequireGlow = isHighlighted;
    }

    /// <summary>Continues with the other profile.</summary>
    public void UseRemote() => Decide(Result.Accepted);

    /// <summary>Continues with the profile on this machine.</summary>
    public void KeepLocal() => Decide(Result.Rejected);

    public void Cancel() => Decide(Result.Cancel);

    public override void OnBackKeyPressed() => Cancel();

    /// <summary>Greys out the buttons while the choice is being applied.</summary>
    public void LockButtonsAndMenu()
    {
        foreach (var button in (GreenButton[])[buttonKeepLocal, buttonUseRemote])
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
        if (callback is not { } onDecided)
            return;

        callback = null;
        Battle?.ResumeBattle(MenuName);
        onDecided(this, result);
    }
}
