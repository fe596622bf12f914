namespace Skelmoor;

/// <summary>A bar for timers and counters: a fill with a stripe of light, a caption, and a clock that can hop.</summary>
public sealed class ProgressBar : Component
{
    const float Border = 2.25f;

    /// <summary>Below this the fill is hidden.</summary>
    const float MinVisibleProgress = 0.0001f;

    const float FaintBorderAlpha = 0.6f, FaintBackgroundAlpha = 0.1f;

    /// <summary>The bar itself, as a button with which developers skip the wait.</summary>
    Button speedButton = null!;

    Caption progressText = null!;

    /// <summary>Clips the fill to the completed share.</summary>
    Rect barMaskRect = null!;

    GreenGlow glow = null!;
    Image imageBorder = null!, imageBackground = null!, imageForeground = null!;
    JumpingAnimation? clockJumping;
    float progress;
    bool isTransparentBackground;

    /// <summary>Raised when a developer taps the bar to skip the wait.</summary>
    public event Action CheatButtonClicked = delegate { };

    /// <summary>The clock at the left end of the bar.</summary>
    public Image ImageClock { get; private set; } = null!;

    /// <summary>The filled share, from 0 to 1; not checked.</summary>
    public float Progress
    {
        get => progress;
        set
        {
            if (progress == value)
                return;

            progress = value;
            UpdateFill();
        }
    }

    public string Text
    {
        set => progressText.Text = value;
    }

    public Colors.CommonEnum Color
    {
        set
        {
            imageForeground.Color = value switch
            {
                Colors.CommonEnum.Yellow => Colors.ProgressBarYellow,
                Colors.CommonEnum.Green => Colors.ProgressBarGreen,
                _ => throw new ArgumentException("Unexpected color: " + value),
            };

            glow.Color = value;
        }
    }

    public float Width
    {
        set
        {
            var size = Object.Rect.Size with { X = value };
            Object.Rect.Size = size;
            imageForeground.Rect.SizeDelta = size - new Vector2(2 * Border);
            // The clock on the left is as wide as the bar is high. Leave the same space on the right.
            progressText.AvailableWidth = value - 2 * size.Y;
            glow.RefreshWidth();
        }
    }

    /// <summary>Whether the background behind the bar shows through.</summary>
    public bool IsTransparentBackground
    {
        get => isTransparentBackground;
        set
        {
            if (isTransparentBackground == value)
                return;

            isTransparentBackground = value;
            imageBorder.Color = imageBorder.Color.WithAlpha(value ? FaintBorderAlpha : 1);
            imageBackground.Color = imageBackground.Color.WithAlpha(value ? FaintBackgroundAlpha : 1);
        }
    }

    /// <summary>Sets whether the clock hops.</summary>
    public bool ClockJumping
    {
        set
        {
            clockJumping ??= ImageClock.Object.Add<JumpingAnimation>();
            clockJumping.Enabled = value;
        }
    }

    /// <summary>Adds a green, empty bar.</summary>
    public static ProgressBar Add(SceneObject parent, TextAnchor anchor, float x, float y, float width, float height = 17)
    {
        var border = parent.AddImage("ui/bar-frame", anchor, x, y, width, height);
        var root = border.Object;
        var inside = root.AddStretched("inside", new Padding(Border)).Object;
        var mask = inside.AddStretched("done").Object;
        mask.Add<ClipRect>();

        var fill = mask.AddImage("ui/bar-fill", TextAnchor.MiddleLeft, 0, 0);
        var shine = GreenButtonResources.TemplateGlow.Create(fill.Object);
        // Keeps the light off the round ends.
        shine.Rect.Stretch(new Padding(Border, 0, Border, 0));
        shine.Rect.Pivot = new Vector2(0, 0.5f);

        var bar = root.Add(new ProgressBar
        {
            imageBorder = border,
            imageBackground = inside.Add(new Image { Sprite = Assets.GetSprite("ui/bar-fill"), Color = Engine.Color.FromHex("2a2136") }),
            imageForeground = fill,
            barMaskRect = mask.Rect,
            glow = shine.Require<GreenGlow>(),
            progressText = root.AddCaption("", TextAnchor.MiddleCenter, 0, 0, width, size: 10),
            ImageClock = root.AddIcon("icons/icon_preparetime", TextAnchor.MiddleLeft, 1, 0.5f, scale: 1.4f),
            speedButton = root.Add<Button>(),
            // Last, because this colours the fill and the glow.
            Color = Colors.CommonEnum.Green,
        });
        bar.Width = width;
        return bar;
    }

    protected override void OnCreate()
    {
        if (!Game.IsProduction)
            speedButton.Clicked = () => CheatButtonClicked();

        UpdateFill();
    }

    void UpdateFill()
    {
        barMaskRect.Object.Active = progress >= MinVisibleProgress;
        barMaskRect.AnchorMax = barMaskRect.AnchorMax with { X = progress };
    }
}
