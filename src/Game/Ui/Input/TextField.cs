namespace Skelmoor;

/// <summary>A single-line text field. While open it has the keyboard: Enter confirms, Escape cancels.</summary>
public sealed class TextField : Component, IFrame
{
    const string Cursor = "|", ChosenColor = "6cc3e8";
    const double BlinksPerSecond = 2.5;

    Action<string?>? onClosed;
    string text = "";
    bool isAllChosen;

    public required TextV2 Label { get; init; }
    public required int MaxLength { get; init; }

    public bool IsOpen => onClosed != null;

    /// <summary>Lets the player edit this text.</summary>
    /// <param name="onClosed">receives the text, or null if cancelled, and updates the label</param>
    public void Open(string startText, Action<string?> onClosed)
    {
        text = startText;
        this.onClosed = onClosed;
        isAllChosen = false;
        Input.ClaimKeys(withLetters: true);
    }

    public void Confirm() => Close(text.Trim());

    void Close(string? result)
    {
        if (onClosed is not { } tell)
            return;
        onClosed = null;
        Input.FreeKeys();
        tell(result);
    }

    protected override void OnDisable() => Close(null);

    public void OnFrame()
    {
        if (!IsOpen)
            return;
        foreach (char letter in Input.Letters)
            Type(letter);
        bool showsCursor = (int)(Clock.Unscaled * BlinksPerSecond) % 2 == 0;
        if (isAllChosen)
            Label.Text = $"<c={ChosenColor}>{text}</c>";
        else
            Label.Text = showsCursor ? text + Cursor : text;
        if (Input.IsClaimedPress(Key.Escape))
            Close(null);
        else if (Input.IsClaimedPress(Key.Enter) || Input.IsClaimedPress(Key.PadEnter))
            Confirm();
    }

    void Type(char letter)
    {
        if (letter == Input.ChooseAll)
        {
            isAllChosen = text != "";
            return;
        }
        // Angle brackets would be parsed as colour tags.
        bool isWritten = !char.IsControl(letter) && !char.IsSurrogate(letter) && letter is not ('<' or '>');
        if (isAllChosen && (isWritten || letter == Input.TakeBack))
        {
            text = "";
            isAllChosen = false;
        }
        else if (letter == Input.TakeBack)
        {
            text = text[..Math.Max(0, text.Length - 1)];
        }
        if (isWritten && text.Length < MaxLength)
            text += letter;
    }
}
