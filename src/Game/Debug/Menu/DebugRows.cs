/*
 * Lays out controls in a scrolling grid of four columns. Take hands out the next free cells and
 * grows the content, and the row methods build their control there. Buttons and read-outs leave a
 * label and a text function in readings, which OnFrame polls, so captions need no change events.
 * OnCreate has to run before a row is added, because it makes the scroll view.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Fills a scrolling sheet with a developer's buttons, switches and read-outs, from left to right. What they say follows the game.</summary>
public sealed class DebugRows : Component, IFrame
{
    public const float Width = 568;

    const int Columns = 4;
    const float Gap = 3, Height = 27, CellWidth = Width / Columns;

    readonly List<(TextV2 Label, Func<string> Text)> readings = [];
    ScrollRect scroll = null!;
    int cell;

    /// <summary>By their first captions.</summary>
    public List<(string Name, Action Press)> Entries { get; } = [];

    SceneObject Content => scroll.Content!.Object;

    protected override void OnCreate() => scroll = Object.AddColumnView(new Padding(4));

    public void OnFrame()
    {
        // The text functions run every frame and must not add or clear rows, since changing the
        // list during this loop throws.
        foreach (var (label, text) in readings)
        {
            if (text() is var now && now != label.Text)
                label.Text = now;
        }
    }

    public GreenButton Button(string text, Action onClick) => Button(() => text, onClick);

    public GreenButton Button(Func<string> text, Action onClick)
    {
        var (x, y) = Take(1);
        var button = Content.AddBlueButton(text(), TextAnchor.UpperLeft, x, y, CellWidth - Gap, Height, 10);
        button.Clicked = onClick;
        readings.Add((button.Text!, text));
        Entries.Add((text(), onClick));
        return button;
    }

    public void Toggle(string text, Func<bool> isOn, Action<bool> set) => Button(() => $"{text}: {(isOn() ? "ON" : "OFF")}", () => set(!isOn()));

    /// <summary>Held down it repeats, with steps that grow tenfold.</summary>
    public void Repeat(string text, Action<int> step)
    {
        var button = Button(text, () => step(1));
        // RepeatButton already fires on the press itself, so a tap would step twice. The entry in
        // Entries keeps its single step.
        button.Clicked = null;
        // Counts 0 to 19 step by 1, 20 to 39 by 10, and from 100 on by the cap of 100,000.
        button.Object.Add<RepeatButton>().Clicked += count => step(Math.Min(RepeatButton.GetRepeatMultiplier(count, 10, 20), 100_000));
    }

    public void Text(Func<string> text, int cells = 1)
    {
        var (x, y) = Take(cells);
        var place = Content.AddRect("reading", TextAnchor.UpperLeft, x, y, cells * CellWidth - Gap, Height).Object;
        readings.Add((place.AddCaption(text(), 10, cells * CellWidth - 12, TextAnchor.MiddleLeft, 5, 0), text));
    }

    /// <param name="typed">gets the text when the typing ends</param>
    public void Input(Func<string> text, Action<string> typed, int cells = 1)
    {
        var (x, y) = Take(cells);
        var plate = Content.AddRaisedPanel(TextAnchor.UpperLeft, x, y, cells * CellWidth - Gap, Height);
        var label = plate.AddCaption(text(), 10, cells * CellWidth - 16, TextAnchor.MiddleLeft, 7, 1);
        var input = plate.Add(new TextField { Label = label, MaxLength = 200 });
        plate.Add<RaycastableGraphic>();
        plate.Add(new Button { Clicked = () => (input.IsOpen ? input.Confirm : (Action)Edit)() });

        // A null result changes nothing. The label is read back afterwards, so it shows the value
        // in force, not what was typed.
        void Edit() => input.Open(text(), result =>
        {
            if (result != null)
                typed(result);
            label.Text = text();
        });
    }

    /// <summary>
    /// From cell 5 this adds 3 and reaches 8; at 8 the outer remainder makes it add 0, so repeated
    /// calls leave no empty row.
    /// </summary>
    public void NewLine() => cell += (Columns - cell % Columns) % Columns;

    public void Clear()
    {
        Content.DestroyChildren();
        // Otherwise OnFrame would go on writing to labels that were just destroyed.
        readings.Clear();
        Entries.Clear();
        cell = 0;
    }

    (float X, float Y) Take(int cells)
    {
        // Two cells at cell 3 don't fit (3 + 2 > 4), so they start at cell 4: row 1, column 0, y =
        // -30.
        if (cell % Columns + cells > Columns)
            NewLine();
        var (row, column) = Math.DivRem(cell, Columns);
        cell += cells;
        scroll.Content!.SizeDelta = new Vector2(0, (row + 1) * (Height + Gap));
        return (column * CellWidth, -row * (Height + Gap));
    }
}

/// <summary>Clicks at once when pressed, and again and again while held.</summary>
public sealed class RepeatButton : Component
{
    const float InitialDelay = 0.3f, RepeatDelay = 0.05f;

    RoutineHandle? coRaiseEvents;

    /// <summary>With how many came before it in this press.</summary>
    public event Action<int> Clicked = delegate { };

    /// <summary>
    /// Limited while still a double, because 10 to the 10th no longer fits an int. Zero
    /// everyRepeats gives 1.
    /// </summary>
    public static int GetRepeatMultiplier(int repeatCount, int multiplier, int everyRepeats) =>
        (int)Math.Min(int.MaxValue, Math.Pow(multiplier, everyRepeats == 0 ? 0 : repeatCount / everyRepeats));

    protected override void OnCreate()
    {
        var pointer = Object.GetOrAdd<PointerEvents>();
        pointer.PointerDown += _ => coRaiseEvents ??= this.RunRoutineOnSceneObject(CoRaiseEvents(), Segment.Realtime);
        pointer.PointerUp += _ => Timing.KillAndNull(ref coRaiseEvents);
    }

    /// <summary>
    /// A routine left in the field would make ??= ignore the next press.
    /// </summary>
    protected override void OnDisable() => Timing.KillAndNull(ref coRaiseEvents);

    IEnumerator<float> CoRaiseEvents()
    {
        // Count 1 follows after 0.3 s, later ones every 0.05 s, so count 20 comes after about 1.25
        // s.
        for (int count = 0; ; count++)
        {
            Clicked(count);
            yield return Timing.WaitForSeconds(count == 0 ? InitialDelay : RepeatDelay);
        }
    }
}
