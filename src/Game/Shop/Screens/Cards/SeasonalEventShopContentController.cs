using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The season's section: the seasonal unit, the number of boxes until the player is certain to get it, and cards for the box and the
/// seasonal currency.
/// </summary>
public sealed class SeasonalEventShopContentController : Component
{
    const string BoxShortId = "HalloweenCase";
    const float Height = 226, CardWidth = 126, Gap = 8;

    /// <summary>The border between the unit on the left and the cards on the right, measured from the left edge.</summary>
    const float Middle = ShopMenuSection.ContentWidth - 2 * (CardWidth + Gap) - 4;

    TextV2 description = null!;
    FillBar progressBar = null!;
    QuestRewardCard currencyCard = null!;

    public required ShopMenuSection Section { get; init; }

    public static Product BoxProduct => ProductsManager.Instance.GetProduct(ProductId.ProductCategory.OneShopBox, BoxShortId);

    public static void AddTo(ShopMenuSection section) =>
        section.AddContent(Height).Add(new SeasonalEventShopContentController { Section = section });

    protected override void OnEnable()
    {
        this.RunRoutineOnSceneObject(CoCountDown());
        Shop.Instance.AssistantPacksCountChanged += ShowProgress;
        UnitsManager.Instance.UnitLockingChanged += OnUnitLockingChanged;
        ShowProgress();
    }

    protected override void OnDisable()
    {
        Shop.Instance.AssistantPacksCountChanged -= ShowProgress;
        UnitsManager.Instance.UnitLockingChanged -= OnUnitLockingChanged;
    }

    // The unit from a box is given after the event for the opened box.
    void OnUnitLockingChanged(CreatureType unit) => ShowProgress();

    IEnumerator<float> CoCountDown()
    {
        var events = WeeklyEventManager.Instance;
        while (true)
        {
            var timeLeft = DateTime.UnixEpoch.AddSeconds(events.HideSeasonalEventDate) - ConfigAndDateLoader.BestKnownDate;
            Section.SetTopRightText(events.IsSeasonalEventTime
                ? Texts.FormatDuration("gui.menu.pvp.main.roomView.endIn", timeLeft)
                : Texts.Get("gui.menu.shop.content.timer.lastChance"));
            // The currency is useless after the season, which may end while the shop is open.
            currencyCard.Object.Active = events.IsSeasonalEventTime;
            yield return Timing.WaitForSeconds(1);
        }
    }

    protected override void OnCreate()
    {
        Object.Add(new Image { Sprite = Assets.GetSprite("shop/card-purple") });
        var scene = Object.AddStretched("scene", new Padding(2, 4, 2, 6)).Object;
        scene.Add(new Image { Sprite = Assets.GetSprite("shop/turnip-field"), IsRaycastTarget = false });
        AddUnit(scene);
        AddCards();
    }

    void AddUnit(SceneObject scene)
    {
        var unit = new SkinnedCreature(Shop.SeasonalUnit, Skin: 0);
        UnitAnimatedImage.Add(scene, TextAnchor.LowerLeft, 124, feetY: 29, scale: 2.5f).SetUnit(unit);

        // The centre of the right part, measured from the centre of the whole.
        const float right = Middle / 2;
        scene.AddCaption(UnitsManager.GetLocalizedName(unit).ToLocalUpper(), TextAnchor.UpperCenter,
            right, -18, maxWidth: 250, size: 20, TextColorPalette.Title);
        description = scene.AddSentence("", TextAnchor.UpperCenter, right, -32, width: 256);

        progressBar = scene.AddBar("xp", "", TextAnchor.LowerLeft, 54, 7, 140, 16);
        progressBar.Object.AddFittedImage(Game.RewardResources.GetShopBoxIcon(Shop.Box.HWBox), TextAnchor.MiddleLeft, 0, 3, size: 26);
    }

    void AddCards()
    {
        var pumpkinPack = ProductsManager.Instance.GetProducts(ProductId.ProductCategory.Pumpkin).Single();
        var boxCard = QuestRewardCard.Add(Object, TextAnchor.LowerRight, -2 * Gap - CardWidth, 14, CardWidth, BoxProduct);
        var boxInfo = InfoToggle.AddRoundButton(boxCard.Object, TextAnchor.UpperRight, -4, -26);
        boxInfo.SetupRoundButton(Texts.Get("shop.productInfo.HWBox"), Object);
        Section.Object.Add<PointerEvents>().PointerDown += _ => boxInfo.CloseBalloonInfoMessage();

        currencyCard = QuestRewardCard.Add(Object, TextAnchor.LowerRight, -Gap, 14, CardWidth, pumpkinPack);
        // The shop makes this card jump if the player lacks the currency.
        Section.RegisterCard(currencyCard);
    }

    /// <summary>Shows how many boxes have been opened towards the seasonal unit, unless the player already has it.</summary>
    void ShowProgress()
    {
        bool isOwned = RewardServices.Instance.HasUnit(Shop.SeasonalUnit);
        description.Text = Texts.Get(isOwned ? "gui.menu.shop.content.owned.Halloween" : "gui.menu.shop.content.descr.Halloween");
        progressBar.Object.Active = !isOwned;

        int openedBoxes = Math.Min(Shop.Instance.SeasonalEventBoxOpenedCount, Shop.BoxesForSeasonalUnit);
        progressBar.Label.Text = $"{openedBoxes}/{Shop.BoxesForSeasonalUnit}";
        progressBar.Value = (float)openedBoxes / Shop.BoxesForSeasonalUnit;
    }
}
