using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>In the season's section: the season's box, and a banner with the unit that may be in it.</summary>
public sealed class SeasonalEventShopContentController : Component
{
    const string BoxProduct = "HalloweenCase";
    const float CardWidth = 124;

    public required ShopMenuSection Section { get; init; }

    public static void AddTo(ShopMenuSection section) =>
        section.AddContent(QuestRewardCard.Height).Add(new SeasonalEventShopContentController { Section = section });

    protected override void OnEnable() => this.RunRoutineOnSceneObject(CoCountDown());

    IEnumerator<float> CoCountDown()
    {
        var events = WeeklyEventManager.Instance;
        while (true)
        {
            Section.SetTopRightText(events.IsSeasonalEventTime
                ? Texts.WithTime("gui.menu.pvp.main.roomView.endIn", DateTime.UnixEpoch.AddSeconds(events.HideSeasonalEventDate) - ConfigAndDateLoader.TrustedDate)
                : Texts.Get("gui.menu.shop.content.timer.lastChance"));
            yield return Timing.WaitForSeconds(1);
        }
    }

    protected override void OnCreate()
    {
        var texts = LocalizationManager.Instance;
        var unit = new SkinnedCreature(Shop.SeasonalUnit, 0);
        var banner = Object.AddImage("shop/card-purple", TextAnchor.UpperLeft, 0, 0, ShopMenuSection.ContentWidth - CardWidth - 8, QuestRewardCard.Height).Object;
        banner.AddCaption(texts.Get("gui.menu.shop.content.topTitle.Halloween").ToCapitals(), 12, 300, TextAnchor.UpperCenter, 0, -12.5f);
        banner.AddLight(Color.FromHex("ff8f32"), TextAnchor.LowerLeft, 80, 62, 1.1f);
        UnitAnimatedImage.Add(banner, TextAnchor.LowerLeft, 80, 14, 1.9f).SetUnit(unit);
        banner.AddCaption(UnitsManager.GetLocalizedName(unit).ToCapitals(), 20, 210, TextAnchor.UpperLeft, 160, -62, TextColorPalette.Title);
        banner.AddSentence(texts.Get("gui.menu.shop.content.descr.Halloween"), TextAnchor.UpperLeft, 160, -78, width: 200);
        var box = ProductsManager.Instance.GetProduct(ProductId.ProductCategory.OneShopBox, BoxProduct);
        QuestRewardCard.Add(Object, TextAnchor.UpperRight, 0, 0, CardWidth, box);
        InfoToggle.AddRound(banner, TextAnchor.UpperRight, -6, -28).SetupRound(texts.Get("shop.productInfo.HWBox"), banner);
    }
}
