namespace Skelmoor.Debugging;

/// <summary>
/// A scrolling list of developers' buttons, switches and texts, filled from left to right. Texts are updated automatically. Widths are in
/// cells, four per line.
/// </summary>
public sealed class DebugRows : Component, IFrameHandler
{
    public const float DefaultWidth = 568;

    const int Columns = 4;
    const float Gap = 3, LineHeight = 13;

    /// <summary>The largest step of a held button. Larger ones could cause an overflow.</summary>
    const int MaxStep = 100_000;

    static readonly Color offColor = Color.FromHex("9aa4b4");

    readonly List<(TextV2 Label, Func<string> Text)> updatedTexts = [];
    readonly List<(Image Plate, Func<Color> Tint)> tints = [];
    ScrollRect scroll = null!;
    TextField? activeField;
    float column, top;

    public float Width { get; init; } = DefaultWidth;
    public float RowHeight { get; init; } = 27;
    public float FontSize { get; init; } = 10;

    /// <summary>All entries that can be pressed, by their initial captions.</summary>
    public List<(string Name, Action Press)> AddedButtons { get; } = [];

    float CellWidth => Width / Columns;
    SceneObject Content => scroll.Content.Object;

    protected override void OnCreate() => scroll = Object.AddVerticalList(new Padding(4));

    public void OnFrame()
    {
        foreach (var (label, text) in updatedTexts)
        {
            string newText = text();
            if (newText != label.Text)
                label.Text = newText;
        }

        foreach (var (plate, tint) in tints)
            plate.Color = tint();
    }

    public GreenButton Button(string text, Action onClick, Func<Color>? tint = null, float cells = 1) =>
        Button(() => text, onClick, tint, cells);

    public GreenButton Button(Func<string> text, Action onClick, Func<Color>? tint = null, float cells = 1)
    {
        var (x, y) = ReserveCells(cells);
        var button = Content.AddBlueButton(text(), TextAnchor.UpperLeft, x, y, cells * CellWidth - Gap, RowHeight, FontSize);
        button.Clicked = Press;

        if (tint != null)
            tints.Add((button.Object.Require<Image>(), tint));

        updatedTexts.Add((button.Text, text));
        AddedButtons.Add((text(), Press));
        return button;

        // pressing the button also confirms any typed text
        void Press()
        {
            activeField?.Confirm();
            onClick();
        }
    }

    public void Toggle(string text, Func<bool> isOn, Action<bool> set) =>
        Button(() => $"{text}: {(isOn() ? "ON" : "OFF")}", () => set(!isOn()), () => isOn() ? Color.White : offColor);

    /// <summary>Adds a button that sends a request, and is disabled until the answer arrives.</summary>
    /// <param name="send">must call the given action when the answer arrives</param>
    public void Request(string text, Action<Action> send)
    {
        GreenButton button = null!;
        button = Button(text, () =>
        {
            Disabler.SetUIElementInteractableOrGrayscale(button, false);

            send(() =>
            {
                if (button.Exists())
                    Disabler.SetUIElementInteractableOrGrayscale(button, true);
            });
        });
    }

    /// <summary>Adds a button that repeats while held, in steps that grow tenfold.</summary>
    public void RepeatingButton(string text, Action<int> step)
    {
        var button = Button(text, () => step(1));
        // replaced by the clicks of the RepeatButton
        button.Clicked = null;

        button.Object.Add<RepeatButton>().Clicked += count =>
        {
            int size = RepeatButton.GetRepeatMultiplier(count, multiplier: 10, everyRepeats: 20);
            step(Math.Min(size, MaxStep));
        };
    }

    public void Text(Func<string> text, float cells = 1)
    {
        var (x, y) = ReserveCells(cells);
        var container = Content.AddRect("reading", TextAnchor.UpperLeft, x, y, cells * CellWidth - Gap, RowHeight).Object;
        updatedTexts.Add((container.AddCaption(text(), TextAnchor.MiddleLeft, 5, 0, cells * CellWidth - 12, FontSize), text));
    }

    /// <summary>Adds a text field.</summary>
    /// <param name="set">called with the text when typing ends</param>
    public void InputField(Func<string> text, Action<string> set, float cells = 1)
    {
        var (x, y) = ReserveCells(cells);
        var plate = Content.AddRaisedPanel(TextAnchor.UpperLeft, x, y, cells * CellWidth - Gap, RowHeight);
        var label = plate.AddCaption(text(), TextAnchor.MiddleLeft, 7, 1, cells * CellWidth - 16, FontSize);
        var input = plate.Add(new TextField { Label = label, MaxLength = 200 });
        plate.Add<RaycastableGraphic>();
        plate.Add(new Button { Clicked = Press });

        // what is being typed isn't overwritten
        updatedTexts.Add((label, () => input.IsOpen ? label.Text : text()));

        void Press()
        {
            if (input.IsOpen)
                input.Confirm();
            else
                Edit();
        }

        void Edit()
        {
            activeField?.Confirm();

            // confirming may have replaced all entries
            if (!input.Object.ActiveInTree)
                return;

            activeField = input;
            input.Open(text(), result =>
            {
                if (result != null)
                    set(result);
            });
        }
    }

    /// <summary>Adds a text across the whole width, without wrapping.</summary>
    /// <param name="font">null uses the font for sentences</param>
    public void Lines(string text, BMFont? font = null)
    {
        NewLine();

        foreach (string line in text.Split('\n'))
        {
            var label = Content.AddSentence(line, TextAnchor.UpperLeft, 5, -top - LineHeight / 2);
            if (font != null)
            {
                label.Font = font;
                label.Object.Scale = Vector2.One;
            }

            top += font?.FontFile?.Common.LineHeight ?? LineHeight;
        }

        UpdateHeight();
    }

    public void NewLine()
    {
        if (column == 0)
            return;

        column = 0;
        top += RowHeight + Gap;
    }

    public void Clear()
    {
        Content.DestroyChildren();
        updatedTexts.Clear();
        tints.Clear();
        AddedButtons.Clear();
        column = 0;
        top = 0;
    }

    public void ScrollToTop() => scroll.VerticalNormalizedPosition = 1;

    public void ScrollToEnd() => scroll.VerticalNormalizedPosition = 0;

    /// <summary>Returns the position of the next entry.</summary>
    (float X, float Y) ReserveCells(float cells)
    {
        // fractions don't add up exactly
        if (column + cells > Columns + 0.01f)
            NewLine();

        (float X, float Y) position = (column * CellWidth, -top);
        column += cells;
        UpdateHeight();
        return position;
    }

    void UpdateHeight() => scroll.Content.SizeDelta = new Vector2(0, top + (column > 0 ? RowHeight + Gap : 0));
}
