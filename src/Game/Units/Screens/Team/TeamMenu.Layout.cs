namespace Skelmoor;

/// <summary>The layout: the deck at the top, and all other units in a scrolling list below.</summary>
public sealed partial class TeamMenu
{
    const float Width = 568, Height = 318, Border = 14;

    TeamMenuPanelDefenders defenders = null!;
    TeamMenuPanelCollection collection = null!;

    /// <summary>Replaces the collection in use mode, while the player chooses a place in the deck for a unit.</summary>
    TeamMenuPanelUnitToUse unitToUse = null!;
    Caption itemsCount = null!;
    ActiveSynergiesPanel synergies = null!;
    TextV2 noSynergies = null!;

    public GreenButton SynergyInfoButton { get; private set; } = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -14, Width, Height);
        var deck = window.AddRaisedPanel(TextAnchor.UpperCenter, 0, -18, Width - 2 * Border, 102);
        defenders = deck.Add(new TeamMenuPanelDefenders { UnitButtonClicked = OnDeckClicked });

        var items = deck.AddBlueButton("", TextAnchor.UpperRight, -8, -8, 42, 34).WithIcon("icons/unit_type_item", scale: 1.15f);
        items.Clicked = () => ShowItemList(items.Object);
        // White, the default, because red numbers mark something new.
        itemsCount = items.Face.AddCaption("", TextAnchor.LowerRight, -4, 9, maxWidth: 20, size: 10);

        AddSynergies(deck);

        var tray = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -126, Width - 2 * Border, Height - 142);
        collection = tray.AddStretched("collection").Object.Add(new TeamMenuPanelCollection
        {
            UnitButtonClicked = OnCollectionClicked,
            TileDragged = OnCollectionDragged,
        });

        unitToUse = tray.AddStretched("unit to use").Object.Add(
            new TeamMenuPanelUnitToUse { UnitIconDropped = OnUnitIconDropped, Cancelled = LeaveUseMode });

        window.AddTitle(Texts.GetUpper("gui.menu.team.caption"), width: 96);
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    void AddSynergies(SceneObject deck)
    {
        const float left = 374, textWidth = 108;
        deck.AddCaption(
            Texts.GetUpper("gui.menu.team.synergies"), TextAnchor.UpperLeft, left, -9, textWidth, size: 10, TextColorPalette.Heading);
        synergies = ActiveSynergiesPanel.Add(deck, TextAnchor.UpperLeft, left, -36);
        noSynergies =
            deck.AddSentence(Texts.Get("gui.menu.team.noSynergies"), TextAnchor.UpperLeft, left, -28, textWidth, TextColorPalette.Note);
        SynergyInfoButton = deck.AddBlueButton("", TextAnchor.UpperRight, -8, -47, 42, 34).WithIcon("ui/glyph-info");
        SynergyInfoButton.Clicked = ShowSynergies;
    }
}
