namespace Skelmoor;

/// <summary>The button of a kind of buff, with the number that the player owns. It sparkles while the buff can be used.</summary>
public sealed class BuffButton : Component, IFrameHandler
{
    /// <summary>
    /// The conditions for sparkling. The button sparkles while all of them are met. "ActiveByTutorial" also covers cutscenes.
    /// </summary>
    public enum ActiveReason { None, ActiveByPanel, ActiveByTutorial, ActiveByTopMenus, ActiveByButtonEnabled }

    public const float Size = 32;

    /// <summary>How far a balloon overlaps the button.</summary>
    public const float BottomBalloonOffset = 2;

    const float FigureScale = 1.25f;

    readonly HashSet<ActiveReason> missingReasons = [];
    SceneObject buffCircle = null!;
    SceneObject picture = null!;
    SceneObject particles = null!;
    Image lightImage = null!;
    Animator animator = null!;
    TextV2 buffCount = null!;
    TextV2? keyLabel;
    CommonMenu? parentMenu;

    /// <summary>Raised when the player clicks a buff that he has.</summary>
    public event Action<BuffButton> BuffCalled = delegate { };

    public BuffManager.Type Type { get; private set; }
    public int Count { get; private set; }
    public CanvasGroup CanvasGroup { get; private set; } = null!;

    /// <summary>Adds a button with its centre at this position.</summary>
    public static BuffButton Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var rect = parent.AddRect("buff", anchor, x, y, Size, Size);
        rect.Pivot = new Vector2(0.5f);
        return rect.Object.Add<BuffButton>();
    }

    protected override void OnCreate()
    {
        CanvasGroup = Object.Add<CanvasGroup>();
        Object.Add<RaycastableGraphic>();
        Object.Add(new Button { Clicked = OnBuffButtonClicked });
        buffCircle = Object.AddFittedImage(Assets.GetSprite("ui/button-round"), TextAnchor.MiddleCenter, 0, -1, Size).Object;
        picture = Object.AddStretched("picture").Object;
        lightImage = picture.AddRays(light: null, TextAnchor.MiddleCenter, 0, 1, Size * 1.15f);

        var buffButton = picture.AddRect("figure", TextAnchor.MiddleCenter, 0, 1, 0, 0).Object;
        buffButton.Scale = new Vector2(FigureScale);
        animator = buffButton.Add(new Animator { Figure = Game.RewardResources.BuffsAnimator });
        buffButton.Add<FigureRenderer>();
        particles = picture.AddStretched("sparkles").Object;
        buffCount = Object.AddBold("", TextAnchor.LowerRight, 0, 5, size: 11);
    }

    /// <param name="parentMenu">the screen that the button belongs to; null in a battle</param>
    public void Init(BuffManager.Type type, int count, CommonMenu? parentMenu)
    {
        Type = type;
        this.parentMenu = parentMenu;
        UpdateCount(count);
        lightImage.Sprite = Game.LightsStorage.Get(type);
        // The first sparkle appears at once, so the colour must be known.
        var color = Color.Lerp(Colors.BuffColors[type], Color.White, 0.5f);
        particles.Add(new StarParticles { Size = 0.4f, IntervalSeconds = 0.45f, Color = color });
        animator.PlayByDefault(Animator.Hash(type.ToString()));
    }

    public void UpdateCount(int count)
    {
        Count = count;
        buffCount.Text = $"{count}";
    }

    /// <summary>Records whether this condition for sparkling is met.</summary>
    public void ToggleActiveReason(ActiveReason reason, bool state)
    {
        if (reason == ActiveReason.None)
            throw new ArgumentException("Invalid active reason: None");

        bool hasChanged = state ? missingReasons.Remove(reason) : missingReasons.Add(reason);
        if (hasChanged)
            particles.Active = missingReasons.Count == 0;
    }

    /// <summary>Shows only the picture, for a running buff that can't be clicked.</summary>
    public void SetAsActive()
    {
        buffCircle.Active = false;
        buffCount.Object.Active = false;
        CanvasGroup.BlocksRaycasts = false;
    }

    /// <summary>Shows which key starts the buff.</summary>
    public void ShowKey(string key)
    {
        keyLabel ??= picture.AddKeyLabel(key);
        keyLabel.Text = key;
    }

    public void SetScale(float scale) => picture.Scale = new Vector2(scale);

    public void OnFrame()
    {
        var top = MenuManager.Instance?.GetCurrentMenu(MenuManager.MenuPriority.Normal);
        // Only a screen that darkens the background covers the button.
        bool isCovered = top != parentMenu && top?.FadeImage != null;
        ToggleActiveReason(ActiveReason.ActiveByTopMenus, !isCovered);
    }

    void OnBuffButtonClicked()
    {
        if (Count > 0)
            BuffCalled(this);
    }
}
