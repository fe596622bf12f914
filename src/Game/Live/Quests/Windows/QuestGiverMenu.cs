/*
 * Lays out the frame that derived windows fill. They call base.Build first, since it creates the
 * controls that the other methods use, and can then add their own to Paper and ButtonsArea.
 * SetContent can be called again whenever the figure or text changes, and ReserveSpaceBelowText
 * whenever the paper needs room for something else.
 */
namespace Skelmoor;

/// <summary>A small window with a character on the left, the text on a sheet of paper on the right, and buttons below.</summary>
public abstract class QuestGiverMenu : WindowMenu
{
    protected const float ColumnWidth = 232, ButtonHeight = 48;

    const float Width = 404, Height = 226, Margin = 14, Top = 22, GiverWidth = 136, PaperHeight = 130;

    SceneObject giver = null!;
    Caption title = null!;
    TextV2 textDescription = null!;
    Vector2 defaultScale;

    protected SceneObject Paper { get; private set; } = null!;
    protected SceneObject ButtonsArea { get; private set; } = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -10, Width, Height);
        var stage = window.AddRaisedPanel(TextAnchor.UpperLeft, Margin, -Top, GiverWidth, Height - Top - Margin - 3)
            .AddStretched("stage", new Padding(3, 3, 3, 5)).Object;
        stage.Add<ClipRect>();
        stage.AddLight(Color.FromHex("ffe0a0"), TextAnchor.MiddleCenter, 0, 0, scale: 2.2f);
        giver = stage.AddRect("giver", TextAnchor.LowerCenter, -4, 14, 0, 0).Object;
        giver.Scale = new Vector2(2.6f);

        Paper = window.AddPaper(TextAnchor.UpperRight, -Margin, -Top, ColumnWidth, PaperHeight);
        textDescription = Paper.AddSentence("", TextAnchor.MiddleCenter, 0, 0, ColumnWidth - 28, TextColorPalette.OnPaper);
        // Kept so that repeated calls of ReserveSpaceBelowText scale from the same base instead of
        // multiplying up. It must be set before the first call below.
        defaultScale = textDescription.Object.Scale;
        ReserveSpaceBelowText(0);

        ButtonsArea = window.AddRect("buttons", TextAnchor.LowerRight, -Margin, Margin + 3, ColumnWidth, ButtonHeight).Object;
        title = window.AddTitle("", width: 200);
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    protected void SetContent(string figureName, string titleKey, string text)
    {
        title.Text = Texts.GetUpper(titleKey);
        textDescription.Text = text;
        // Removes the previous figure, which would otherwise stay beside the new one on a second
        // call.
        giver.DestroyChildren();

        var body = new SceneObject(figureName, giver);
        body.Add(new Animator { Figure = Figures.Get(figureName) });
        body.Add<FigureRenderer>();
    }

    /// <summary>Reserves room on the paper below the text. With 0 the text is larger.</summary>
    protected void ReserveSpaceBelowText(float height)
    {
        // The width is divided by the scale so that the text keeps its visible width: 232 - 28 =
        // 204, and 204 / 1.25 = 163.2 for the larger text. A height of 44 moves the centred text
        // up by 22.
        float textScale = height == 0 ? 1.25f : 1;
        textDescription.Object.Scale = defaultScale * textScale;
        textDescription.Rect.SizeDelta = new Vector2((ColumnWidth - 28) / textScale, 0);
        textDescription.Rect.AnchoredPosition = new Vector2(0, height / 2);
    }
}
