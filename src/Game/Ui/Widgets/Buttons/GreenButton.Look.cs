using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>A button's colour, greying and glow.</summary>
public partial class GreenButton
{
    MaterialGroupReplacer? replacer;
    CostNameplate? costNameplate;
    GreenGlow? glow;
    bool requireGlow = true;
    bool isGray;

    /// <summary>Shows what a click costs. The button doesn't glow while the player can't afford it.</summary>
    public CostNameplate? CostNameplate
    {
        get => costNameplate;
        set
        {
            if (costNameplate != null)
                costNameplate.HasEnoughCurrencyChanged -= OnHasEnoughCurrencyChanged;

            costNameplate = value;

            // OnEnable subscribes later.
            if (!IsActiveInScene)
                return;

            Subscribe();
            UpdateGlow();
        }
    }

    /// <summary>Whether this object is a button with a price.</summary>
    public static bool HasPrice([NotNullWhen(true)] SceneObject? target) => target?.Get<GreenButton>() is { IsPriced: true };

    /// <summary>Returns the currency of the price on this object; null if there is no price, or if it is in fuel or money.</summary>
    public static InGameCurrencies? GetCurrency(SceneObject? target) => target?.Get<GreenButton>()?.CostNameplate?.Currency;

    /// <summary>Whether a click pays, or agrees to pay.</summary>
    public bool IsPriced
    {
        get => field || IsAdvert || costNameplate != null;
        set;
    }

    /// <summary>Whether a click shows an advert, whose price is time.</summary>
    public bool IsAdvert { get; set; }

    public GreenGlow? Glow
    {
        get => glow;
        init => glow = value;
    }

    /// <summary>Whether the button looks locked. It may still react to clicks, for example to explain why.</summary>
    public bool IsGray
    {
        get => isGray;
        set
        {
            isGray = value;
            SetGrayReplacer(value);
            UpdateGlow();
        }
    }

    /// <summary>Whether the button should glow. The glow is created on first use.</summary>
    public bool RequireGlow
    {
        set
        {
            requireGlow = value;
            if (requireGlow && glow == null)
                CreateGlow();

            UpdateGlow();
        }
    }

    public Colors.CommonEnum Color
    {
        get
        {
            bool isYellow = Image?.Sprite is { } sprite && sprite == GreenButtonResources.SpriteYellowButton;
            return isYellow ? Colors.CommonEnum.Yellow : Colors.CommonEnum.Green;
        }
        set => SetButtonColor(value);
    }

    /// <summary>Makes the button yellow, or green for any other colour.</summary>
    public void SetButtonColor(Colors.CommonEnum value)
    {
        if (value == Colors.CommonEnum.Yellow)
            SetSprites(GreenButtonResources.SpriteYellowButton, GreenButtonResources.SpriteYellowButtonDown);
        else
            SetSprites(GreenButtonResources.SpriteGreenButton, GreenButtonResources.SpriteGreenButtonDown);
    }

    public void SetSprites(Sprite? normal, Sprite? pressed)
    {
        if (Image != null)
            Image.Sprite = normal;

        Sprites = new StateSprites(normal, pressed, normal, normal);
    }

    /// <summary>Greys the button with everything on it, or restores it.</summary>
    public void SetGrayReplacer(bool enable)
    {
        if (replacer == null && enable)
        {
            replacer = Object.GetOrAdd<MaterialGroupReplacer>();
            replacer.Material = Materials.UILocked;
            replacer.MaterialTextV2 = Materials.UITextV2Locked;
        }

        if (replacer != null)
            replacer.Enabled = enable;
    }

    /// <summary>Creates the hidden glow, in front of the face and behind the content, which is a child like the glow.</summary>
    public void CreateGlow()
    {
        var glowObject = GreenButtonResources.TemplateGlow.Create();
        glowObject.Active = false;
        glow = glowObject.Require<GreenGlow>();
        glow.Color = Color;
        glowObject.SetParent(Object, keepWorld: false);
        glowObject.SiblingIndex = 0;
    }

    /// <summary>Shows the glow if the button is worth pressing now.</summary>
    public void UpdateGlow()
    {
        if (glow == null)
            return;

        bool canPay = costNameplate is null or { HasEnoughCurrency: true };
        glow.Object.Active = requireGlow && canPay && !isGray && !ContentDown;
    }

    void OnHasEnoughCurrencyChanged(bool hasEnough) => UpdateGlow();

    void Subscribe()
    {
        if (costNameplate != null)
            costNameplate.HasEnoughCurrencyChanged += OnHasEnoughCurrencyChanged;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Subscribe();
        UpdateGlow();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (costNameplate != null)
            costNameplate.HasEnoughCurrencyChanged -= OnHasEnoughCurrencyChanged;

        // A hidden button doesn't receive the release.
        if (!ManualControl)
            MoveContentUp();

        TweenUtils.KillAndNull(ref riseTween, complete: true);
    }
}
