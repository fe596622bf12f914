namespace Skelmoor;

/// <summary>A single-line text field. While open it has the keyboard: Enter confirms, Escape cancels.</summary>
public sealed class TextField : Component, IFrameHandler
{
    const string Cursor = "|";
    const double BlinksPerSecond = 2.5;

    static readonly Color selectionColor = Color.FromHex("6cc3e8");

    Action<string?>? onClosed;
    string text = "";
    bool isAllSelected;

    public required TextV2 Label { get; init; }
    public required int MaxLength { get; init; }

    public bool IsOpen => onClosed != null;

    /// <summary>Lets the player edit this text.</summary>
    /// <param name="onClosed">receives the text, or null if cancelled, and updates the label</param>
    public void Open(string startText, Action<string?> onClosed)
    {
        text = startText;
        this.onClosed = onClosed;
        isAllSelected = false;
        Input.CaptureKeys(allowTyping: true);
    }

    public void Confirm() => Close(text.Trim());

    void Close(string? result)
    {
        if (onClosed is not { } notify)
            return;

        onClosed = null;
        Label.UpdateColors();
        Input.StopCapturingKeys();
        notify(result);
    }

    protected override void OnDisable() => Close(result: null);

    public void OnFrame()
    {
        if (!IsOpen)
            return;

        foreach (char character in Input.Characters)
            Type(character);

        bool showsCursor = !isAllSelected && (int)(Clock.Unscaled * BlinksPerSecond) % 2 == 0;
        Label.Text = showsCursor ? text + Cursor : text;
        if (isAllSelected)
            Label.Color = selectionColor;
        else
            Label.UpdateColors();

        if (Input.IsCapturedPress(Key.Escape))
            Close(result: null);
        else if (Input.IsCapturedPress(Key.Enter) || Input.IsCapturedPress(Key.PadEnter))
            Confirm();
    }

    void Type(char character)
    {
        if (character == Input.SelectAll)
        {
            isAllSelected = text != "";
            return;
        }

        // Angle brackets would be parsed as colour tags.
        bool isAngleBracket = character is '<' or '>';
        bool isAccepted = !char.IsControl(character) && !char.IsSurrogate(character) && !isAngleBracket;
        if (isAllSelected && (isAccepted || character == Input.Backspace))
        {
            text = "";
            isAllSelected = false;
        }
        else if (character == Input.Backspace)
        {
            text = text[..Math.Max(0, text.Length - 1)];
        }

        if (isAccepted && text.Length < MaxLength)
            text += character;
    }
}
