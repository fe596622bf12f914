/*
 * Builds a scrolling window with one entry for each item of the feed that NewsManager holds. Show
 * empties the list and fills it at once if the news are there; otherwise it subscribes to
 * DownloadFinished, starts a load and lets ProcessNews run when that ends. ProcessNews stacks the
 * entries from the top down, and each entry gets its picture through a routine of its own. The
 * lists newsEntries and textures record what the menu has created, so that ClearNews can destroy
 * and release it.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Lists the entries of the news feed, which is loaded once per run.</summary>
public sealed class NewsMenu : WindowMenu
{
    const float Width = 520, Height = 296, Margin = 14, Top = 22, Gap = 6;

    /// <summary>The size of a picture, in pixels. Larger ones are cropped to the middle, and smaller ones aren't used.</summary>
    static readonly (int Width, int Height) requiredImageSize = (442, 116);

    readonly List<NewsEntry> newsEntries = [];
    /// <summary>
    /// Pictures that the menu has to release itself, because the retriever leaves that to its
    /// caller. CropCenter adds them.
    /// </summary>
    readonly List<Texture> textures = [];
    ScrollRect contentScrollRect = null!;
    WaitingIndicator waitingIndicator = null!;

    static NewsManager Manager => NewsManager.Instance;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -10, Width, Height);
        var tray = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -Top, Width - 2 * Margin, Height - Top - Margin - 2);
        contentScrollRect = tray.AddVerticalList(new Padding(2));
        contentScrollRect.AddScrollbar();
        contentScrollRect.ValueChanged = _ => ClosePreviousDescriptionBalloon();
        waitingIndicator = WaitingIndicator.Add(tray);
        window.AddTitle(Texts.GetUpper("gui.menu.news.title"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    public override void Show()
    {
        base.Show();
        ClearNews();
        waitingIndicator.Show();

        if (Manager.News != null)
        {
            ProcessNews();
            return;
        }

        // Not loaded yet, or the last download has failed.
        Manager.DownloadFinished += ProcessNews;
        // Comes after subscribing, so that the end of the load can't be missed. If a load is
        // already running, this call only logs a warning, and the subscription still catches its
        // end.
        Manager.StartLoadingNews();
    }

    public override void Hide()
    {
        base.Hide();
        Manager.DownloadFinished -= ProcessNews;
        ClosePreviousDescriptionBalloon();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // The static NewsManager would otherwise go on calling ProcessNews on a disabled menu.
        Manager.DownloadFinished -= ProcessNews;
        ClearNews();
    }

    void ClearNews()
    {
        // Entries go first, as their sprites draw from the textures released below.
        newsEntries.ForEach(entry => entry.Object.Destroy());
        newsEntries.Clear();
        textures.ForEach(texture => texture.Release());
        textures.Clear();
    }

    void ProcessNews()
    {
        // One Show fills the list no more than once. If Show has called this directly, there is no
        // handler to remove, which does no harm.
        Manager.DownloadFinished -= ProcessNews;

        // Without any news the screen keeps its waiting state.
        if (Manager.News is not { Count: > 0 } feed)
            return;

        // The next free distance from the top. Two entries of height 100 start at 6 and 112, and
        // the content becomes 218 high, with a gap below the last one.
        float y = Gap;
        foreach (var news in feed)
            y += AddNews(news, y).Object.Rect.Size.Y + Gap;

        contentScrollRect.Content.SizeDelta = new Vector2(0, y);
        waitingIndicator.Hide();
        NewIndicatorsManager.Instance.Deactivate(NewIndicatorsManager.KeyNews);
    }

    /// <param name="y">distance from the top of the list</param>
    NewsEntry AddNews(SerializedNews news, float y)
    {
        var entry = NewsEntry.Add(contentScrollRect.Content.Object, Gap, -y);
        newsEntries.Add(entry);
        entry.Init(news.Title ?? "", news.Date, news.Status ?? "");
        entry.InfoToggle.SetupRoundButton(news.Info ?? "", Object);
        entry.InfoToggle.RequestCloseBalloons += ClosePreviousDescriptionBalloon;
        entry.AnyButtonClicked += ClosePreviousDescriptionBalloon;

        // A video is either the first button with a video's address, or takes the place of the picture.
        string? video = null, imageUrl = news.ImageUrl;
        foreach (var button in news.Buttons?.OfType<SerializedLinkButton>() ?? [])
        {
            // Only the first button with a video becomes the overlay; a further one is added as an
            // ordinary button.
            if (video == null && NewsManager.TryGetVideoId(button.Url, out _))
                video = button.Url;
            else
                entry.AddButton(button);
        }

        if (NewsManager.TryGetVideoId(imageUrl, out string? id))
        {
            video = imageUrl;
            imageUrl = NewsManager.HQThumbnailLink(id);
        }

        if (video != null)
            entry.EnableVideoOverlay(video);

        entry.RunRoutineOnSceneObject(LoadImage(entry, imageUrl));
        return entry;
    }

    IEnumerator<float> LoadImage(NewsEntry entry, string? address)
    {
        // An entry without an address takes the same path as a failed download: a warning, then
        // ShowImage with null.
        var retriever = address == null ? null : Manager.GetTextureRetriever(address);
        if (retriever != null)
            yield return Timing.WaitFor(retriever.Retrieve(useCache: true));

        var texture = retriever?.Result;
        if (texture == null)
            Log.Warning("NewsMenu - Retrieved texture is null for " + address);

        entry.ShowImage(texture == null ? null : CropCenter(texture));
    }

    Sprite? CropCenter(Texture texture)
    {
        // Recorded before the size check, so that a rejected picture is released too.
        textures.Add(texture);

        var (width, height) = requiredImageSize;
        if (texture.Width < width || texture.Height < height)
        {
            Log.Warning("NewsMenu - Retrieved texture is too small, url: " + texture.Name);
            return null;
        }

        // Half of the surplus is cut off on each side: for a picture of 480 x 360 the area starts
        // at 19, 122.
        var middle = ((texture.Width - width) / 2, (texture.Height - height) / 2, width, height);
        return new Sprite
        {
            Name = texture.Name,
            Texture = texture,
            TextureArea = middle,
            Size = new Vector2(width, height),
            Pivot = default,
        };
    }

    void ClosePreviousDescriptionBalloon() => newsEntries.ForEach(entry => entry.InfoToggle.CloseBalloonInfoMessage());
}
