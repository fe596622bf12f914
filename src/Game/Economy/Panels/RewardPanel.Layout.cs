namespace Skelmoor;

/// <summary>The counters are side by side around the panel's pivot, and determine its width.</summary>
public sealed partial class RewardPanel
{
    /// <summary>
    /// Large trays for a screen's main reward, a line of small icons for lists, and a line of larger ones with lights for prizes.
    /// </summary>
    public enum PanelStyle { Trays, Line, Lit }

    const float TrayGap = 10.5f, LineGap = 8;

    HorizontalLayout row = null!;
    SizeFitter fitter = null!;

    /// <summary>A panel with a line of small icons, for cards and lists.</summary>
    public static readonly Template Template = new("reward panel", it =>
    {
        it.Add<Rect>().AnchorTo(TextAnchor.MiddleCenter, 0, 0);
        it.Add(new RewardPanel { Style = PanelStyle.Line });
    });

    static RewardResources Pictures => Game.RewardResources;

    public PanelStyle Style { get; init; }

    /// <summary>The button that covers the counter of items and boxes, and explains them.</summary>
    public Toggle ToggleInfo => this[Resource.Boxes].View.Info!;

    /// <summary>Adds a panel with trays, on a raised background below a heading.</summary>
    public static RewardPanel AddWithHeading(SceneObject parent, string heading, TextAnchor anchor, float x, float y, float width)
    {
        var panel = parent.AddRaisedPanel(anchor, x, y, width, 88);
        panel.AddCaption(heading.ToLocalUpper(), TextAnchor.UpperCenter, 0, -11, width - 16, size: 10, TextColorPalette.Title);
        return panel.AddRect("rewards", TextAnchor.MiddleCenter, 0, -6, 0, 0).Object.Add<RewardPanel>();
    }

    static Sprite? GetSprite(Resource resource) => resource switch
    {
        Resource.Coins => FlyingMoney.GetIcon_Currency(InGameCurrencies.Coins),
        Resource.Prem => FlyingMoney.GetIcon_Currency(InGameCurrencies.Prem),
        Resource.Tickets => FlyingMoney.GetIcon_Currency(InGameCurrencies.Tickets),
        Resource.SeasonalEventCurrency => FlyingMoney.GetIcon_Currency(InGameCurrencies.Pumpkin),
        Resource.XP => Pictures.ExpIcon,
        Resource.Stamina => FlyingMoney.GetIcon_Stamina(),
        Resource.Buffs => Pictures.LootIconBuffs,
        Resource.Shop_Box1 => Pictures.GetShopBoxIcon(Shop.Box.Shop_Box1),
        Resource.LegBox => Pictures.GetShopBoxIcon(Shop.Box.LegBox),
        Resource.SeasonalEventBox => Pictures.GetShopBoxIcon(Shop.Box.HWBox),
        Resource.Boxes => Pictures.LootIconItems,
        Resource.Default => Assets.GetSprite("icons/menu_gift"),
        _ => throw new ArgumentOutOfRangeException(nameof(resource), resource, "has no picture"),
    };

    ResourceState[] Build()
    {
        float gap = Style == PanelStyle.Trays ? TrayGap : LineGap;
        row = Object.Add(new HorizontalLayout { Spacing = gap, ChildAlignment = TextAnchor.MiddleCenter });
        fitter = Object.Add(new SizeFitter { Width = SizeFit.Preferred, Height = SizeFit.Preferred });
        return [.. Enumerable.Range(0, (int)Resource.Count).Select(index => new ResourceState(this, AddCounter((Resource)index)))];
    }

    RewardCounter AddCounter(Resource resource)
    {
        int paletteIndex = resource == Resource.Coins ? Colors.CoinsPaletteIndex : Colors.SolidWhitePaletteIndex;
        var counter = new RewardCounter(Object, resource.ToString(), Style, paletteIndex);
        counter.ShowSprites(GetSprite(resource));

        if (resource is Resource.Coins or Resource.XP or Resource.Boxes)
            counter.AddSplash();
        if (resource == Resource.Boxes)
            counter.Info = AddInfoToggle(counter.Object);

        return counter;
    }

    /// <summary>Makes the whole counter a button. The icon in its corner is only a hint.</summary>
    Toggle AddInfoToggle(SceneObject items)
    {
        var area = items.AddStretched("info").Object;
        area.Add<RaycastableGraphic>();

        float scale = Style == PanelStyle.Trays ? 0.6f : 0.36f;
        area.AddIcon("ui/button-round", TextAnchor.UpperRight, -3, -3, scale).Object
            .AddIcon("ui/glyph-info", TextAnchor.MiddleCenter, 0, 2.4f * scale, scale);

        var toggle = area.Add(new Toggle { ValueChanged = _ => ToggleInfoClicked(ToggleInfo) });
        area.Add<OnClickSound>();
        area.Active = false;

        return toggle;
    }

    /// <summary>
    /// Shows items and paints on their counter, the best on top. A suitcase represents everything else, and mixed contents where only one
    /// picture fits.
    /// </summary>
    void ShowItemSprites(QuestReward reward)
    {
        List<Sprite?> pictures =
        [
            .. reward.Paints.Select(paint => Pictures.PaintIcons.GetSprite(PaintManager.SpriteName(paint))),
            .. reward.ItemsList.Distinct().Order().Select(item => Pictures.ItemIcons.GetSprite(item.Id)),
        ];

        int picturedCount = reward.Paints.Count + reward.Items.Values.Sum();
        if (pictures.Count == 0 || picturedCount < boxesToHandle)
            pictures.Add(GetSprite(Resource.Boxes));

        bool usesBoxIcon = Style != PanelStyle.Trays && pictures.Count > 1;
        this[Resource.Boxes].View.ShowSprites(usesBoxIcon ? [GetSprite(Resource.Boxes)] : pictures);
    }

    /// <summary>Shows the first person or skin, or a parcel for anything else without its own counter.</summary>
    void ShowPortrait(QuestReward reward) => this[Resource.Default].View.ShowPortrait(reward.UnitsAndSkins.FirstOrDefault());

    /// <summary>Shows the person's name when the face is tapped.</summary>
    public void ShowNameOnTap(QuestReward reward)
    {
        if (reward.UnitsAndSkins.Any())
            this[Resource.Default].View.Object.AddStretched("name").Object.Add<RaycastableGraphic>()
                .AddTooltip(() => string.Join('\n', reward.UnitsAndSkins.Select(UnitsManager.GetLocalizedName)));
    }

    /// <summary>Switches the layout on or off. While it is off, the counters and the panel's width don't change.</summary>
    void SetHorizontalGroupsEnabled(bool enabled)
    {
        // -1 lets the counters determine the width.
        Object.GetOrAdd<LayoutElement>().PreferredWidth = enabled ? -1 : Object.Rect.PreferredWidth;
        fitter.Enabled = enabled;
        row.Enabled = enabled;
    }
}
