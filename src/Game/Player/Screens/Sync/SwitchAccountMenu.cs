namespace Skelmoor;

/// <summary>
/// Asks whether the player goes on with the progress on this machine or with another one. It answers once, and its owner closes it. Without
/// a choice it comes again.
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
    /// Shows both progresses, and pauses a battle until the answer. The one that has come further has the brighter button.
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

    /// <summary>Answers that the player goes on with the other progress.</summary>
    public void Take() => Decide(Result.Accepted);

    /// <summary>Answers that the player goes on with the progress on this machine.</summary>
    public void Keep() => Decide(Result.Rejected);

    public void Cancel() => Decide(Result.Cancel);

    public override void OnBackKeyPressed() => Cancel();

    /// <summary>Greys the buttons out while the answer is carried out.</summary>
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
