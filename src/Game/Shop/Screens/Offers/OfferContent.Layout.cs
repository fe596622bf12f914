namespace Skelmoor;

/// <summary>The people on the left, in the colours of their bundle; the text, the extras and the price on the right.</summary>
public sealed partial class OfferContent
{
    public const float Height = 200;

    const float ColumnWidth = 226, Gap = 8, FooterHeight = 36, ExtraSize = 40;

    static readonly Dictionary<Content, (string Wall, string Light)> colors = new()
    {
        [Content.None] = ("0a5c8f", "d6ecf5"),
        [Content.Starter] = ("2b3478", "ffe9a8"),
        [Content.Swat] = ("8a3a1c", "ffc46b"),
        [Content.Circus] = ("96204f", "ffd9a0"),
        [Content.Specops] = ("2f8fb5", "f2fbff"),
        [Content.Heist] = ("4a2a73", "e2c4ff"),
        [Content.Agent] = ("27694f", "e4ffd0"),
    };

    SceneObject stage = null!;

    // Where a purchase flies from: the pictures of the paint, the boxes and the items.
    SceneObject paintsStart = null!;
    Image milPacksStart = null!, legBoxesStart = null!, itemsStart = null!;

    RewardPanel currencyReward = null!;
    ShopBundleTimer timer = null!;
    ButtonBuyProduct buttonBuy = null!;

    /// <summary>Adds a poster, which is empty until a bundle is set.</summary>
    public static OfferContent Add(SceneObject parent, float width)
    {
        var container = parent.AddRect("offer", TextAnchor.MiddleCenter, 0, 0, width, Height).Object;
        container.Add<RaycastableGraphic>();

        var offer = container.Add<OfferContent>();
        container.Add(new Button { Clicked = offer.CloseBalloons, IsSkippedByKeys = true });
        return offer;
    }

    void Build(Product product)
    {
        Object.DestroyChildren();
        AddPeople(product, Object.Rect.SizeDelta.X - ColumnWidth - Gap);

        var column = Object.AddRect("column", TextAnchor.UpperRight, 0, 0, ColumnWidth, Height).Object;
        if (CurrentContent != Content.None)
            AddTexts(column);

        AddExtras(column.AddSunkenPanel(TextAnchor.LowerCenter, 0, 68, ColumnWidth, ExtraSize + 6), product.Reward);
        timer = column.AddCaption("", TextAnchor.LowerCenter, 0, 57, ColumnWidth, size: 11).Object.Add<ShopBundleTimer>();
        buttonBuy = ButtonBuyProduct.Add(column, TextAnchor.LowerCenter, 0, 0, ColumnWidth, 47, size: 24);
    }

    void AddTexts(SceneObject column)
    {
        column.AddCaption(
            GetText("topTitle").ToLocalUpper(), TextAnchor.UpperCenter, 0, -8, ColumnWidth, size: 10, TextColorPalette.Better);
        column.AddCaption(
            GetText("title").ToLocalUpper(), TextAnchor.UpperCenter, 0, -26, ColumnWidth - 8, size: 21, TextColorPalette.Title);
        column.AddSentence(GetText("descr"), TextAnchor.UpperCenter, 0, -41, ColumnWidth - 12).Alignment = TextAnchor.UpperCenter;

        string GetText(string part) => Texts.Get($"gui.menu.shop.content.{part}.{CurrentContent}");
    }

    void AddPeople(Product product, float width)
    {
        var panel = Object.AddSunkenPanel(TextAnchor.UpperLeft, 0, 0, width, Height);
        AddStage(panel, width);

        var units = product.Reward.Units;
        var sharedAbilities = units.Count > 1 ? UnitAbilitiesManager.Instance.GetAbilitiesForBundle(product) : [];
        float unitWidth = width / Math.Max(1, units.Count);
        foreach (var (index, unit) in units.Index())
        {
            var unitArea = panel.AddRect(unit.ToString(), TextAnchor.UpperLeft, index * unitWidth, 0, unitWidth, Height).Object;
            AddPerson(unitArea, unit, unitWidth);
            var own = UnitAbilitiesManager.Instance.GetAbilitiesForUnit(UnitsManager.GetTemplate(unit)).Except(sharedAbilities);
            AddAbilities(unitArea, own, TextAnchor.LowerLeft, 47, 4);
        }

        float firstAbilityX = -(sharedAbilities.Length - 1) * UnitAbilitiesPanel.Spacing / 2;
        AddAbilities(panel, sharedAbilities, TextAnchor.UpperCenter, firstAbilityX, -6);
        AddSynergy(panel, units);

        if (units.TrueForAll(UnitBadge.IsGolden))
            panel.AddCaption(Texts.Get("gui.menu.shop.content.autoUpgrade"), TextAnchor.LowerCenter,
                0, FooterHeight + 7, width - 16, 10, TextColorPalette.Title);
    }

    void AddStage(SceneObject panel, float width)
    {
        stage = panel.AddStretched("stage", new Padding(2.5f, 2.5f, 2.5f, FooterHeight)).Object;
        stage.Add(new ImageWithoutTexture { Color = Color.FromHex(colors[CurrentContent].Wall), IsRaycastTarget = false });

        var light = stage.AddStretched("light").Object;
        light.Add<ClipRect>();
        light.AddLight(Color.FromHex(colors[CurrentContent].Light), TextAnchor.MiddleCenter, 0, -10, 3.6f);
        light.AddRect("ground", TextAnchor.LowerCenter, 0, -10, width, 48).Object
            .Add(new ImageColorCircle { Color = Color.FromHex("140f1a73"), IsRaycastTarget = false });
    }

    static void AddSynergy(SceneObject panel, List<CreatureType> units)
    {
        // Units without a set may only come first: after one with a set, all must belong to the same.
        var sets = units.Select(unit => UnitSetManager.Instance.GetUnitSet(new SkinnedCreature(unit, Skin: 0)))
            .SkipWhile(it => it == UnitSet.None).Distinct().ToList();
        if (sets.Count == 0)
            return;

        if (sets.Count > 1)
            Log.Warning("OfferContent.InitShopBundle. Different unit sets in one bundle");

        SynergyIcon.Add(panel, TextAnchor.UpperRight, -20, -20, size: 26)
            .TryToSetup(sets[0], message: Texts.Get("unitset." + sets[0]), useRotatingLight: true);
    }

    static void AddPerson(SceneObject unitArea, CreatureType unit, float width)
    {
        var body = unitArea.AddStretched("body", new Padding(0, 0, 0, FooterHeight)).Object;
        body.Add<RaycastableGraphic>();
        body.Add(new Button { Clicked = () => OpenCard(unit) });

        var creature = new SkinnedCreature(unit, Skin: 0);
        UnitAnimatedImage.Add(body, TextAnchor.LowerCenter, -6, 29, 2.3f).SetUnit(creature);
        body.AddCaption(UnitsManager.GetLocalizedName(creature).ToLocalUpper(), TextAnchor.LowerCenter, 0, 20, width - 12, 11);
        CostMana.Add(unitArea, TextAnchor.LowerLeft, 25, FooterHeight / 2).Init(UnitsManager.Instance.GetTemplateUnitCost(unit));
    }

    void AddAbilities(SceneObject parent, IEnumerable<UnitAbilitiesManager.Ability> abilities, TextAnchor anchor, float x, float y)
    {
        var balloonParent = Object.GetInParents<CommonMenu>()?.Object ?? Object;
        foreach (var (index, ability) in abilities.Index())
        {
            var button = UnitAbilityButton.Add(parent, anchor, x + index * UnitAbilitiesPanel.Spacing, y);
            button.RequestCloseBalloons += CloseBalloons;
            button.Setup(ability, balloonParent);
            currentAbilityButtons.Add(button);
        }
    }

    /// <summary>Shows a row with everything but the people, or a text about their abilities if there is nothing else.</summary>
    void AddExtras(SceneObject tray, QuestReward reward)
    {
        var row = tray.AddStretched("extras").Object;
        row.Add(new HorizontalLayout { Spacing = 6, ChildAlignment = TextAnchor.MiddleCenter });
        currencyReward = AddCurrencies(row, reward.ExtractCurrencies());
        milPacksStart = AddBoxes(row, Shop.Box.Shop_Box1, reward);
        legBoxesStart = AddBoxes(row, Shop.Box.LegBox, reward);
        itemsStart = AddCountedExtra(row, Game.RewardResources.LootIconItems, reward.RandomItems.Sum(it => it.Count));

        // Paints fly from the last one's picture, or from the tray if there are none.
        paintsStart = tray;
        foreach (var paint in reward.Paints)
            paintsStart = AddPaint(row, paint);

        if (!row.Children.Any(extra => extra.Active))
            tray.AddCaption(Texts.Get("gui.menu.shop.content.abilityDescr"), TextAnchor.MiddleCenter,
                0, 0, ColumnWidth - 16, size: 11, TextColorPalette.Note);
    }

    static RewardPanel AddCurrencies(SceneObject row, QuestReward currencies)
    {
        var container = row.AddRect("currencies", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        var panel = container.Add(new RewardPanel { Style = RewardPanel.PanelStyle.Line });
        panel.Set(currencies, showPlusSign: true);
        container.Active = !currencies.IsEmpty;
        return panel;
    }

    static Image AddBoxes(SceneObject row, Shop.Box box, QuestReward reward) =>
        AddCountedExtra(row, Game.RewardResources.GetShopBoxIcon(box), reward.Packs.GetValueOrDefault(box));

    static SceneObject AddPaint(SceneObject row, PaintManager.Paint paint)
    {
        var sprite = Game.RewardResources.PaintIcons.GetSprite(PaintManager.SpriteName(paint));
        return AddExtra(row, sprite, Texts.Get("gui.menu.shop.content.skinText"), isShown: true).Object;
    }

    static Image AddCountedExtra(SceneObject row, Sprite? sprite, int count) => AddExtra(row, sprite, $"x{count}", isShown: count > 0);

    static Image AddExtra(SceneObject row, Sprite? sprite, string text, bool isShown)
    {
        var container = row.AddRect("extra", TextAnchor.MiddleCenter, 0, 0, ExtraSize + 60, ExtraSize).Object;
        container.Active = isShown;
        container.AddCaption(text, TextAnchor.MiddleLeft, ExtraSize + 4, 0, maxWidth: 56, size: 13);
        return container.AddFittedImage(sprite, TextAnchor.MiddleLeft, ExtraSize / 2, 0, ExtraSize - 2);
    }
}
