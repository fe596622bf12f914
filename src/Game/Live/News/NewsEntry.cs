namespace Skelmoor;

/// <summary>One news entry: its picture on the left, its text on the right, its links below.</summary>
public sealed class NewsEntry : Component
{
    const float Width = 470, Height = 82, Margin = 7, PictureWidth = 251, PictureHeight = 66;
    const float TextX = PictureWidth + 2 * Margin + 2, TextWidth = Width - TextX - Margin;
    const float ButtonWidth = 110, ButtonHeight = 30;

    Caption newsTitleText = null!;
    TextV2 newsDateText = null!, newsStatusText = null!;
    Image newsImage = null!;
    GreenButton playButton = null!;
    WaitingIndicator waitingIndicator = null!;
    int buttonCount;

    /// <summary>Raised when one of the entry's links is about to open.</summary>
    public event Action AnyButtonClicked = delegate { };

    public InfoToggle InfoToggle { get; private set; } = null!;

    /// <summary>The entry's picture; null until one has been loaded.</summary>
    public Sprite? NewsImage => newsImage.Sprite;

    public static NewsEntry Add(SceneObject list, float x, float y) =>
        list.AddPaper(TextAnchor.UpperLeft, x, y, Width, Height).Add<NewsEntry>();

    protected override void OnCreate()
    {
        var frame = Object.AddSunkenPanel(TextAnchor.UpperLeft, Margin - 2, 2 - Margin, PictureWidth + 4, PictureHeight + 4);
        frame.AddIcon("icons/menu_quests", TextAnchor.MiddleCenter, 0, 0);
        newsImage = frame.AddStretched("picture", new Padding(2)).Object.Add(new Image { Color = Color.Clear });
        playButton = frame.AddNextButton(TextAnchor.MiddleCenter, 0, 0);
        playButton.Object.Active = false;
        waitingIndicator = WaitingIndicator.Add(frame);
        waitingIndicator.Show();

        newsTitleText = Object.AddPaperHeading("", TextAnchor.UpperLeft, TextX, -16, TextWidth);
        newsStatusText = Object.AddSentence("", TextAnchor.UpperLeft, TextX, -27, TextWidth, TextColorPalette.OnPaper);
        newsDateText = Object.AddSentence("", TextAnchor.UpperLeft, TextX, 18 - Height, paletteIndex: TextColorPalette.OnPaper);
        InfoToggle = InfoToggle.AddRoundButton(Object, TextAnchor.UpperRight, -Margin, 33 - Height, Corners.CornerType.Right);
    }

    public void Init(string title, DateTime date, string statusText)
    {
        newsTitleText.Text = title.ToLocalUpper();
        newsDateText.Text = date.ToString("MMMM dd", LocalizationManager.Instance.Culture);
        newsStatusText.Text = statusText;
    }

    /// <summary>Adds a button for a link. The paper grows with each row of four buttons.</summary>
    public void AddButton(SerializedLinkButton link)
    {
        const int buttonsPerRow = 4;
        var (row, column) = Math.DivRem(buttonCount, buttonsPerRow);
        buttonCount++;

        float top = Height + row * (ButtonHeight + 4);
        Object.Rect.SizeDelta = new Vector2(Width, top + ButtonHeight + Margin);

        float left = Margin + column * (ButtonWidth + 4);
        var button = Object.AddBlueButton(link.Caption ?? "", TextAnchor.UpperLeft, left, -top, ButtonWidth, ButtonHeight, size: 12);
        button.Clicked = () => Open(link.Url ?? "");
    }

    public void EnableVideoOverlay(string url)
    {
        playButton.Object.Active = true;
        playButton.Clicked = () => Open(url);
    }

    void Open(string url)
    {
        AnyButtonClicked();
        NewsManager.HandleLinkClick(url);
    }

    /// <param name="picture">null if it couldn't be loaded; the video isn't offered then, either</param>
    public void ShowImage(Sprite? picture)
    {
        waitingIndicator.Hide();

        if (picture == null)
        {
            playButton.Object.Active = false;
            return;
        }

        newsImage.Sprite = picture;
        newsImage.Color = Color.White;
    }
}
