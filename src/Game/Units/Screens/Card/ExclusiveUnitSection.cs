namespace Skelmoor;

/// <summary>The bottom of the card for a unit from an offer or an event, with a button that leads there.</summary>
public sealed class ExclusiveUnitSection : Component
{
    /// <summary>Where the unit comes from. Only seasonal events give units so far, so <see cref="Event"/> isn't used yet.</summary>
    public enum SectionType { None, ShopBundle, Event, SeasonalEvent }

    const string KeyPrefix = "gui.menu.upgrade.";
    const float TextLeft = 64, TextWidth = 136;

    Caption textExclusiveUnit = null!;
    TextV2 textExclusiveSmall = null!;
    Image icon = null!;

    public event Action<ExclusiveUnitSection> ButtonClicked = delegate { };

    public SectionType CurrentSectionType { get; private set; }

    protected override void OnCreate()
    {
        var button = Object.AddSquareButton("", "icons/menu_shop", TextAnchor.MiddleLeft, 10, 0);
        button.Clicked = () => ButtonClicked(this);
        icon = button.Icon;
        textExclusiveUnit = Object.AddCaption("", TextAnchor.UpperLeft, TextLeft, -17, TextWidth, size: 15, TextColorPalette.Title);
        textExclusiveSmall = Object.AddSentence("", TextAnchor.UpperLeft, TextLeft, -29, TextWidth, TextColorPalette.Note);
    }

    /// <param name="availableByCoins">whether the unit can also be hired</param>
    public void Refresh(SectionType sectionType, bool availableByCoins)
    {
        var (iconName, title, description) = sectionType switch
        {
            SectionType.ShopBundle =>
                ("menu_gift", "exclusiveUnit", "SmallExclusiveDescr.coins." + (availableByCoins ? "have" : "notHave")),
            SectionType.Event => ("menu_skull", "eventUnitTitle", "eventUnitDescr"),
            SectionType.SeasonalEvent => ("menu_shop", "eventUnitTitleHalloween", "eventUnitDescrHalloween"),
            _ => throw new ArgumentException("Unexpected section: " + sectionType),
        };

        CurrentSectionType = sectionType;
        icon.Sprite = Assets.GetSprite("icons/" + iconName);
        textExclusiveUnit.Text = Texts.GetUpper(KeyPrefix + title);
        textExclusiveSmall.Text = Texts.Get(KeyPrefix + description);
    }
}
