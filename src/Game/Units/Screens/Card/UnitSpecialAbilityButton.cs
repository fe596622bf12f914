namespace Skelmoor;

/// <summary>
/// The rosette of a person's special power: under lock until it is bought, and blank for whoever has none. It tells about the power when it
/// is tapped.
/// </summary>
public sealed class UnitSpecialAbilityButton : InfoToggle
{
    public static UnitSpecialAbilityButton Add(SceneObject parent, TextAnchor side, float x, float y, float size) =>
        parent.AddImage("abilities/power", side, x, y, size, size).Object.Add<UnitSpecialAbilityButton>();

    /// <summary>Between the card and the edge of the screen, below the button to the next card.</summary>
    protected override int? MostWidth => 112;

    public Vector3 Middle => new FlyingMoney.AnimPosition(Object.Require<Image>()).WorldPos;

    public void Refresh(CreatureType unitId, SceneObject balloonParent, bool isUnlocked)
    {
        var powers = SpecialPowerManager.Instance;
        string description = powers.IsSpecialPowerAvailable(unitId)
            ? powers.GetSpecialPowerDescription(unitId)
            : Texts.Get("unit.specialPower.description.ComingSoon");
        string picture = isUnlocked ? "abilities/power"
            : powers.IsSpecialPowerAvailable(unitId) ? "abilities/power-locked" : "abilities/power-none";
        Setup(picture, "abilities/Special", description, balloonParent);
    }

    /// <summary>Its picture flies away, and it is gone at once.</summary>
    public void AnimateItem(Vector3 destPos, Action completeCallback)
    {
        MenuManager.Instance.FlyingMoney.AnimateOneItem(new(Middle), new(destPos), Assets.GetSprite("abilities/power"), completeCallback);
        Object.Active = false;
    }
}
