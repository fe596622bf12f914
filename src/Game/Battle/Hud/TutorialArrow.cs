namespace Skelmoor;

/// <summary>Bounces over the card that a tutorial wants the player to press.</summary>
public sealed class TutorialArrow : Component
{
    const float Height = 40;

    public required UnitsPanel Cards { get; init; }

    /// <summary>The unit whose card the arrow points at; null while it is hidden.</summary>
    public CreatureType? Target { get; private set; }

    public static TutorialArrow Add(UnitsPanel cards)
    {
        var container = cards.Object.AddRect("tutorial arrow", TextAnchor.UpperCenter, 0, Height, 0, 0).Object;
        var arrowIcon = new SceneObject("bounce", container);
        var sign = arrowIcon.AddIcon("ui/glyph-arrow", TextAnchor.MiddleCenter, 0, 0, scale: 2.6f);
        sign.Color = Color.FromHex("ffe0a0");
        sign.Object.Angle = -90;
        container.Add(new Arrow { ArrowIcon = arrowIcon });
        container.Active = false;

        return container.Add(new TutorialArrow { Cards = cards });
    }

    /// <param name="unit">null hides the arrow</param>
    public void PlaceArrowAtUnit(CreatureType? unit)
    {
        var card = unit == null ? null : Cards.FindButton(unit.Value);
        Target = card?.UnitId;
        Object.Active = card != null;

        if (card != null && Object.Parent != card.Object)
            Object.SetParent(card.Object, keepWorld: false);
    }
}
