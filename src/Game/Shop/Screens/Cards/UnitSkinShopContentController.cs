using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The skin on offer, worn by its unit in a matching scene. The unit demonstrates its actions.</summary>
public sealed class UnitSkinShopContentController : Component
{
    const float Height = 150, StageWidth = 200, MainActionPause = 5;

    Image background = null!;
    Caption title = null!;
    ButtonBuyProduct buttonBuy = null!;
    UnitAnimatedImage skinPresentation = null!;
    SynergyIcon synergyIcon = null!;
    RoutineHandle? coUpdatePresentation;

    public event Action UnitSkinProvided = delegate { };

    static DiscountSkinService Service => DiscountsManager.Instance.SkinService;

    public static UnitSkinShopContentController AddTo(ShopMenuSection section) =>
        section.AddContent(Height).Add<UnitSkinShopContentController>();

    protected override void OnCreate()
    {
        const float left = StageWidth + 24;
        Object.Add(new Image { Sprite = Assets.GetSprite("shop/card-purple") });
        background = Object.AddStretched("background", new Padding(2, 4, 2, 6)).Object.Add(new Image { IsRaycastTarget = false });

        var stage = Object.AddRect("stage", TextAnchor.UpperLeft, 6, -6, StageWidth, Height - 14).Object;
        stage.Add<ClipRect>();
        skinPresentation = UnitAnimatedImage.Add(stage, TextAnchor.LowerCenter, 0, feetY: 8, scale: 2.2f);
        skinPresentation.NeedSounds = false;

        synergyIcon = SynergyIcon.Add(Object, TextAnchor.UpperLeft, 26, -26, size: 24);
        title = Object.AddCaption("", TextAnchor.UpperLeft, left, -42, maxWidth: 280, size: 20, TextColorPalette.Title);
        Object.AddSentence(Texts.Get("shopitem.skin.description.exclusiveskin"), TextAnchor.UpperLeft, left, -58, width: 280);
        buttonBuy = ButtonBuyProduct.Add(Object, TextAnchor.LowerRight, -12, 14, 150, 46, size: 20);
    }

    public void OnFocus()
    {
        if (!IsActiveInScene || Service.CurrentProduct is not { } product)
            return;

        // An offer that has run out stays until the shop closes, even if the next one has begun.
        if (coUpdatePresentation == null)
            Setup(product);

        Timing.KillAndNull(ref coUpdatePresentation);
        coUpdatePresentation = this.RunRoutineOnSceneObject(CoUpdatePresentation());
        skinPresentation.PlayGreeting();
    }

    void Setup(Product product)
    {
        if (product.Reward.UnitSkins.Sum(it => it.Value.Count) > 1)
            Log.Warning("ProductsManager - Skin packs with more than one skin are currently not supported");

        var unit = GetSkin(product);
        background.Sprite = Assets.GetSprite("skinoffers/" + product.ShortId);
        // Starts reading the picture, so that its first frame doesn't wait. Without a window, it is never drawn.
        if (Window.IsOpen)
            background.Sprite?.Texture.Prepare();

        title.Text = UnitsManager.GetLocalizedName(unit).ToLocalUpper();
        // A click does nothing if the player has received the skin in the meantime.
        buttonBuy.Init(product, preHandler: button => !RewardServices.Instance.HasSkin(GetSkin(button.Product!)));
        skinPresentation.SetUnit(unit);

        var set = UnitSetManager.Instance.GetUnitSet(unit);
        string setName = set == UnitSet.None ? "" : Texts.Get("unitset." + set);
        synergyIcon.TryToSetup(set, isActive: false, setName, Corners.CornerType.Bottom, useRotatingLight: true);
    }

    static SkinnedCreature GetSkin(Product product)
    {
        var (type, skins) = product.Reward.UnitSkins.First();
        return new SkinnedCreature(type, skins.First());
    }

    IEnumerator<float> CoUpdatePresentation()
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(MainActionPause);
            skinPresentation.PlayMainAction();
        }
    }

    protected override void OnEnable() => ProductsManager.Instance.ProductProvided += OnProductProvided;

    protected override void OnDisable()
    {
        ProductsManager.Instance.ProductProvided -= OnProductProvided;
        Timing.KillAndNull(ref coUpdatePresentation);
    }

    void OnProductProvided(Product product)
    {
        if (product != buttonBuy.Product)
            return;

        Game.FlyingRewardAnimator.AnimateReward(product.Reward, getPositions: null);
        if (product == Service.CurrentProduct)
            DiscountsManager.Instance.ProcessDiscounts(Discount.ProcessReasons.SkinBought);

        UnitSkinProvided();
    }
}
