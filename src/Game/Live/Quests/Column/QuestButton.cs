namespace Skelmoor;

/// <summary>
/// An entry of the quest column. Slides in from the left, and shakes and opens a balloon when there is something to collect.
/// </summary>
public sealed class QuestButton : Component
{
    public const float Size = 42;

    const float OffscreenX = -75, BalloonSeconds = 2.1f, BalloonCloseSeconds = 0.3f;

    static readonly (float Offset, float Seconds)[] shake = [(8, 0.05f), (-7, 0.1f), (4, 0.1f), (-2, 0.1f), (1, 0.1f), (0, 0.1f)];

    public static IEnumerable<TimedText> TimedTexts => QuestOffer.All.Select(offer => offer.BalloonKey).Distinct()
        .Select(key => new TimedText(key, BalloonSeconds - BalloonMessage.FadeSeconds));

    Rect content = null!;
    GreenButton button = null!;
    SceneObject imageNew = null!;
    BalloonMessage? balloon;

    /// <summary>Whether the entry has told the player that there is something to collect.</summary>
    bool isShownCompleted;

    /// <summary>Whether the player has opened a request since he entered the map.</summary>
    bool isRequestSeen;

    /// <summary>The colour of the button; null until it is first set.</summary>
    string? buttonColor;

    public required QuestOffer Offer { get; init; }

    /// <summary>Whether the entry still has to tell the player that there is something to collect.</summary>
    public bool NeedAnimateAsCompleted => !isShownCompleted && Offer.IsCompleted();

    public bool HasRedMark => imageNew.ActiveInTree;

    /// <summary>Whether the entry still has to slide in. Until then, only its place in the column is reserved.</summary>
    public bool IsWaiting
    {
        get => !content.Object.Active;
        set => content.Object.Active = !value;
    }

    public MovementGuard MovementGuard { get; private set; } = null!;

    public static QuestButton Add(SceneObject column, QuestOffer offer) =>
        column.AddRect("QuestButton_" + offer.Type, TextAnchor.UpperLeft, 0, 0, Size, Size).Object.Add(new QuestButton { Offer = offer });

    protected override void OnCreate()
    {
        MovementGuard = Object.Add<MovementGuard>();
        content = Object.AddStretched("content");
        button = content.Object.AddGreenButton("", TextAnchor.MiddleCenter, 0, 0, Size, Size);
        button.Face.AddFittedImage(Assets.GetSprite(Offer.Icon), TextAnchor.MiddleCenter, 0, 0, size: 26);
        button.Clicked = OnSpecialQuestButtonClicked;

        if (Offer.Timer != Discount.ServiceType.None)
        {
            button.Face.AddCaption("", TextAnchor.LowerCenter, 0, -1, Size, size: 9).Object
                .Add<ShopBundleTimer>().Init(productId: null, timeOnly: true, showLastChanceWhenZero: false, Offer.Timer);
        }

        imageNew = content.Object.AddNewMark(TextAnchor.UpperRight, -3, -4).Object;
        Refresh();
    }

    void OnSpecialQuestButtonClicked()
    {
        if (!Offer.IsOffered())
            return;

        balloon?.Close();
        isRequestSeen = Offer.IsRequest;
        Offer.Quest()?.RemoveNewState();
        Offer.Open();
    }

    public void Refresh()
    {
        isShownCompleted &= Offer.IsCompleted();
        imageNew.Active = isShownCompleted && !isRequestSeen || Offer.IsNew();

        string newColor = isShownCompleted && !Offer.IsRequest ? "yellow" : Offer.Face;
        if (buttonColor != newColor)
            button.SetSprites(Assets.GetSprite("ui/button-" + newColor), Assets.GetSprite($"ui/button-{newColor}-pressed"));

        buttonColor = newColor;
    }

    Tweener MoveTo(float x, float seconds) => content.TweenAnchoredPosition(new Vector2(x, 0), seconds);

    public Sequence Appear()
    {
        IsWaiting = false;
        content.AnchoredPosition = new Vector2(OffscreenX, 0);
        MovementGuard.OnMoved();
        return new Sequence().Append(MoveTo(15, 0.2f)).Append(MoveTo(-2, 0.1f)).Append(MoveTo(0, 0.1f))
            .AppendInterval(0.6f).LinkedTo(Object);
    }

    public Sequence Disappear()
    {
        balloon?.Close();
        // From the second column it is farther to the screen's edge.
        float target = OffscreenX - Object.Rect.AnchoredPosition.X;
        return new Sequence().Append(MoveTo(target, 0.2f)).LinkedTo(Object);
    }

    public Sequence AnimateAsCompleted()
    {
        var sequence = new Sequence();
        foreach (var (offset, seconds) in shake)
            sequence.Append(MoveTo(offset, seconds).WithEase(Ease.Linear));

        return sequence.AppendCallback(() => isShownCompleted = true).AppendInterval(0.3f).AppendCallback(ShowBalloon)
            .AppendInterval(BalloonSeconds).AppendCallback(() => balloon?.Close(BalloonCloseSeconds))
            .AppendInterval(BalloonCloseSeconds).LinkedTo(Object);
    }

    void ShowBalloon()
    {
        balloon = null;
        if (!isShownCompleted)
            return;

        balloon = BalloonMessageManager.SpawnBalloon(
            Texts.Get(Offer.BalloonKey), Object, Object.Parent, Corners.CornerType.Left, closeOnClick: true,
            overlap: -2, closeOnScroll: false);
        balloon.Closed += () => balloon = null;

        // In a low window with two columns there may be no room. Then there is only the mark on the button.
        if (balloon.HasNoFreePlace)
            balloon.Close(duration: 0);
    }
}
