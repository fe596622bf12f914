/*
 * Shows two saves side by side and passes the index of the chosen card to a callback. An Init
 * method stores the callback, fills the cards and preselects the save that compares higher. The
 * player then confirms twice: AskToConfirm opens the final question, and Resolve sends the answer.
 * Hiding or destroying the menu sends Neither if no answer has gone out yet. Build has to run
 * before the Init methods, because it creates the two cards that they fill.
 */
namespace Skelmoor;

/// <summary>Lets the player choose between two profiles, and asks for confirmation. Reports only one result.</summary>
[HighPriorityMenu]
public sealed class ConflictSaveMenu : WindowMenu
{
    /// <summary>
    /// Cast from a card's index, so the order must stay first card, second card, canceled.
    /// </summary>
    public enum ConflictResult { UseLocal, UseRemote, Canceled }

    public enum FacebookTransferResult { UseFacebook, UseGameCenter, Canceled }

    /// <summary>The values of both result types: the first card, the second, neither.</summary>
    const int First = 0, Second = 1, Neither = 2;

    const string KeyPrefix = "gui.conflictmenu.";
    const float Width = 2 * SaveView.Width + 3 * Margin, Height = 260, Margin = 14, Top = 24;

    readonly List<(SaveView View, Toggle Toggle, SaveView.Type Type)> cards = [];
    TextV2 confirmText = null!;
    Graphic redBackground = null!;
    GreenButton buttonConfirm = null!, buttonYes = null!, buttonNo = null!;
    /// <summary>
    /// Set from Init until the answer goes out, and null otherwise.
    /// </summary>
    Action<int>? callback;

    public bool CanResolve => callback != null;

    int SelectedIndex
    {
        get
        {
            // FindIndex gives -1 when no card is on, which becomes Neither (2) and so matches
            // Canceled.
            int index = cards.FindIndex(card => card.Toggle.IsOn);
            return index < 0 ? Neither : index;
        }
    }

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        // Equal saves preselect no card, so the group has to permit an empty selection.
        var group = window.Add(new ToggleGroup { AllowsNone = true });
        AddCard(SaveView.Add(window, TextAnchor.UpperLeft, Margin, -Top), group);
        AddCard(SaveView.Add(window, TextAnchor.UpperRight, -Margin, -Top), group);

        var tray = window.AddSunkenPanel(TextAnchor.LowerCenter, 0, Margin + 3, Width - 2 * Margin, 72);
        redBackground = tray.AddStretched("alarm", new Padding(2)).Object.Add(new ImageWithoutTexture { Color = Color.FromHex("8f2323") });
        confirmText = tray.AddSentence("", TextAnchor.MiddleLeft, 12, 0, SaveView.Width - 12);

        buttonConfirm = tray.AddGreenButton(Texts.GetUpper(KeyPrefix + "btnconfirm"), TextAnchor.MiddleRight, -10, 0, 180, 46, size: 20);
        buttonNo = tray.AddBlueButton(Texts.GetUpper("gui.btn.no"), TextAnchor.MiddleRight, -103, 0, 87, 46, size: 20);
        buttonYes = tray.AddGreenButton(Texts.GetUpper("gui.btn.yes"), TextAnchor.MiddleRight, -10, 0, 87, 46, size: 20);
        buttonConfirm.Clicked = AskToConfirm;
        buttonNo.Clicked = () => ShowQuestion(isLastQuestion: false);
        buttonYes.Clicked = Resolve;
        window.AddTitle(Texts.GetUpper(KeyPrefix + "title"), width: 250);
    }

    void AddCard(SaveView view, ToggleGroup group)
    {
        view.Object.Add<RaycastableGraphic>();
        var toggle = view.Object.Add(new Toggle { Group = group, ValueChanged = _ => Refresh() });
        // ShowProfile sets the type.
        cards.Add((view, toggle, default));
    }

    public void InitConflict(SaveData local, SaveData remote, Action<ConflictResult> callback) =>
        Init((SaveView.Type.Local, local), (SaveView.Type.Remote, remote), choice => callback((ConflictResult)choice));

    public void InitFacebookTransfer(SaveData facebook, SaveData gameCenter, Action<FacebookTransferResult> callback) =>
        Init((SaveView.Type.Facebook, facebook), (SaveView.Type.Gamecenter, gameCenter), choice =>
            callback((FacebookTransferResult)choice));

    void Init((SaveView.Type Type, SaveData Data) first, (SaveView.Type Type, SaveData Data) second, Action<int> onDecided)
    {
        callback = onDecided;
        int comparison = first.Data.CompareTo(second.Data);
        // A positive comparison selects the first card, a negative one the second, and 0 neither.
        ShowProfile(First, first.Type, first.Data, isSelected: comparison > 0);
        ShowProfile(Second, second.Type, second.Data, isSelected: comparison < 0);
        ShowQuestion(isLastQuestion: false);
    }

    void ShowProfile(int index, SaveView.Type type, SaveData data, bool isSelected)
    {
        // The list holds value tuples, so changing the type means storing a whole new element.
        cards[index] = cards[index] with { Type = type };
        cards[index].View.LoadData(type, data);
        // Skips Refresh here, since the other card may not be loaded yet; ShowQuestion refreshes
        // once both are.
        cards[index].Toggle.SetIsOnWithoutNotify(isSelected);
    }

    void ShowQuestion(bool isLastQuestion)
    {
        redBackground.Enabled = isLastQuestion;
        buttonNo.Object.Active = isLastQuestion;
        buttonYes.Object.Active = isLastQuestion;
        buttonConfirm.Object.Active = !isLastQuestion;
        // Locks the cards during the final question, so that Resolve reads the choice the player
        // was asked about.
        cards.ForEach(card => card.Toggle.Interactable = !isLastQuestion);
        Refresh();

        // Comes after Refresh, which would overwrite this text.
        if (isLastQuestion)
            confirmText.Text = Texts.Get(KeyPrefix + "finalconfirm");
    }

    void Refresh()
    {
        int selectedIndex = SelectedIndex;
        buttonConfirm.IsGray = selectedIndex == Neither;

        string textKey = "confirmnoselect";
        // For Type.Remote the full key becomes gui.conflictmenu.confirmselectremote.
        if (selectedIndex != Neither)
            textKey = "confirmselect" + cards[selectedIndex].Type.ToString().ToLowerInvariant();

        confirmText.Text = Texts.Get(KeyPrefix + textKey);
        // With no selection both cards look normal; otherwise only the chosen one does.
        foreach (var (index, card) in cards.Index())
            card.View.SetDisableStyle(selectedIndex == Neither || selectedIndex == index);
    }

    void AskToConfirm()
    {
        if (SelectedIndex == Neither)
            WarningMessageManager.ShowMessage(Texts.Get(KeyPrefix + "btnconfirmwarn"), showTime: 0.5f);
        else
            ShowQuestion(isLastQuestion: true);
    }

    void Resolve()
    {
        // Answers before closing, because a close that hides the menu calls Cancel, which would
        // then report Neither first.
        Answer(SelectedIndex);
        RaiseMenuClosed();
    }

    public void Cancel() => Answer(Neither);

    public override void Hide()
    {
        Cancel();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Cancel();
    }

    void Answer(int choice)
    {
        var onDecided = callback;
        // Cleared before the call, so a callback that hides the menu gets no second answer, and
        // one that calls Init again keeps its new callback.
        callback = null;
        onDecided?.Invoke(choice);
    }
}
