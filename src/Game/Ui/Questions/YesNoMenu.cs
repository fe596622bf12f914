/*
 * Builds a small question window with yes, no and close buttons, and lets a driver figure appear
 * and disappear with it. Build creates the controls and connects each button to an abstract
 * handler, which a derived class fills in. Show, Focus and Hide use those controls, so Build must
 * have run before them.
 */
namespace Skelmoor;

/// <summary>A question asked by the driver. Derived classes define the text and the answers' effects.</summary>
public abstract class YesNoMenu : WindowMenu
{
    const float Width = 356, Height = 164;
    const float ButtonWidth = 102, ButtonHeight = 46;

    Character character = null!;
    Button buttonYes = null!;

    protected Button ButtonNo { get; private set; } = null!;
    protected Caption Title { get; private set; } = null!;
    protected TextV2 Description { get; private set; } = null!;

    /// <summary>
    /// Called at the end of Build, when Title and Description exist but are still empty.
    /// </summary>
    protected abstract void SetTexts();

    /// <summary>Called after the close button has closed the window.</summary>
    protected abstract void OnClickClose();

    /// <summary>
    /// The button does nothing else when clicked, so closing the window is up to this method.
    /// </summary>
    protected abstract void OnClickNo();

    protected abstract void OnClickYes();

    protected sealed override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, Width, Height);
        character = AddDriver(window.AddSunkenPanel(TextAnchor.UpperLeft, 14, -24, 106, 124));

        // As wide as both buttons and the gap of 8 between them: 2 * 102 + 8 = 212, from 14 to 226
        // left of the window's right edge.
        var paper = window.AddPaper(TextAnchor.UpperRight, -14, -24, 2 * ButtonWidth + 8, 68);
        Description = paper.AddSentence("", TextAnchor.MiddleCenter, 0, 1, 2 * ButtonWidth - 20, TextColorPalette.OnPaper);
        Title = window.AddTitle("", width: 190);
        ButtonClose = window.AddCloseButton();
        // Added with += to keep handlers that the button already has; they run first.
        ButtonClose.Clicked += OnClickClose;

        string no = Texts.GetUpper("gui.btn.no"), yes = Texts.GetUpper("gui.btn.yes");
        ButtonNo = window.AddBlueButton(no, TextAnchor.LowerRight, -22 - ButtonWidth, 16, ButtonWidth, ButtonHeight, size: 20);
        ButtonNo.Clicked = OnClickNo;
        buttonYes = window.AddGreenButton(yes, TextAnchor.LowerRight, -14, 16, ButtonWidth, ButtonHeight, size: 20);
        buttonYes.Clicked = OnClickYes;
        SetTexts();
    }

    /// <summary>Adds the driver, as if seen through her cab's window.</summary>
    static Character AddDriver(SceneObject panel)
    {
        var cab = panel.AddStretched("cab", new Padding(2)).Object;
        // Cuts the figure off at the cab's edges, since it is enlarged 2.7 times and starts 34
        // below the bottom.
        cab.Add<ClipRect>();
        cab.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleCenter, 0, 4, scale: 1.6f);

        var driver = cab.AddStretched("driver").Object;
        driver.Active = false;

        var figure = driver.AddRect("figure", TextAnchor.LowerCenter, -3, -34, 0, 0).Object;
        figure.Scale = new Vector2(2.7f);
        figure.Add(new Animator { Figure = Figures.Get("driver") });
        figure.Add<FigureRenderer>();

        return driver.Add(new Character { FigureObject = figure });
    }

    public override void Show()
    {
        base.Show();
        // The driver may still be sliding out after the last question.
        character.StopTweens(complete: true);
        character.BeginAppearing();
    }

    /// <summary>Selects the yes button, so that Enter presses it.</summary>
    public override void Focus() => EventSystem.Select(buttonYes.Object);

    public override void Hide()
    {
        base.Hide();
        character.BeginDisappearing();
    }
}
