namespace Skelmoor;

/// <summary>Makes a bar clickable: its icon bounces, and a click opens the screen that sells the resource.</summary>
public sealed class BarButton : Component
{
    const float BounceScale = 1.5f, BounceSeconds = 0.1f;

    MenuManager.Bar barType;
    Image imageToScale = null!;

    /// <summary>A copy that bounces instead of the icon, which is already animated when something lands on it.</summary>
    Image? scalingImage;

    Tweener? tweenImageScale;

    /// <summary>Makes the bar clickable, unless it already is.</summary>
    public static void Add(SceneObject bar, MenuManager.Bar barType, Image icon)
    {
        if (bar.Get<BarButton>() == null)
            bar.Add<BarButton>().Init(barType, icon);
    }

    protected override void OnCreate()
    {
        if (MenuManager.Instance is null)
            throw new InvalidOperationException("MenuManager must be assigned before BarButton is created");
    }

    public void Init(MenuManager.Bar barType, Image imageToScale)
    {
        this.barType = barType;
        this.imageToScale = imageToScale;
        Object.GetOrAdd<RaycastableGraphic>();
        Object.GetOrAdd<Button>().Clicked += OnClicked;
        Object.GetOrAdd<OnClickSound>();
    }

    void OnClicked()
    {
        var menu = MenuManager.Instance.CurrentMenu;
        if (menu != null && !menu.CanLeaveByTappingBar)
            return;

        Bounce();

        switch (barType)
        {
            case MenuManager.Bar.FuelBar:
                // The bar is also visible over this screen.
                if (menu is not BuyFuelMenu)
                    MenuManager.Instance.Present<BuyFuelMenu>();
                break;
            default:
                MenuManager.Instance.CurrencyBarClicked(MenuManager.BarTypeToCurrencyType(barType));
                break;
        }
    }

    void Bounce()
    {
        TweenUtils.KillAndNull(ref tweenImageScale);
        scalingImage ??= CopyIcon();
        var copy = scalingImage.Object;
        copy.Active = true;
        copy.Scale = Vector2.One;
        imageToScale.Enabled = false;

        tweenImageScale = copy.TweenScale(BounceScale, BounceSeconds).WithEase(Ease.OutCirc).WithYoyo(loops: 2).OnComplete(() =>
        {
            copy.Active = false;
            imageToScale.Enabled = true;
        });
    }

    Image CopyIcon()
    {
        var copy = CommonUITemplates.Image.Create(imageToScale.Object).Require<Image>();
        copy.Object.Name = imageToScale.Object.Name + "_scale";
        copy.Sprite = imageToScale.Sprite;
        copy.Rect.Stretch();
        return copy;
    }
}
