namespace Skelmoor;

/// <summary>
/// The icon of a person's special power, which a tap explains. It has a lock until the power is bought, and is blank if there is none.
/// </summary>
public sealed class UnitSpecialAbilityButton : InfoToggle
{
    public static UnitSpecialAbilityButton Add(SceneObject parent, TextAnchor anchor, float x, float y, float size) =>
        parent.AddImage("abilities/power", anchor, x, y, size, size).Object.Add<UnitSpecialAbilityButton>();

    /// <summary>The balloon has to fit between the card and the edge of the screen.</summary>
    protected override int? MaxBalloonWidth => 112;

    public Vector3 Middle => new FlyingMoney.AnimPosition(Object.Require<Image>()).WorldPos;

    public void Refresh(CreatureType unitId, SceneObject balloonParent, bool isUnlocked)
    {
        var powers = SpecialPowerManager.Instance;
        bool hasPower = powers.IsSpecialPowerAvailable(unitId);
        string description = hasPower
            ? powers.GetSpecialPowerDescription(unitId)
            : Texts.Get("unit.specialPower.description.ComingSoon");
        string spriteName = hasPower ? "abilities/power-locked" : "abilities/power-none";
        if (isUnlocked)
            spriteName = "abilities/power";
        else if (hasPower && !UnitUpgradeManager.Instance.IsMaxLevelReached(unitId))
            description = Texts.Format("gui.menu.levelNumber", BusManager.MaxLevel) + "\n" + description;

        Setup(spriteName, "abilities/Special", description, balloonParent);
    }

    /// <summary>Lets the picture fly away. The button disappears immediately.</summary>
    public void AnimateItem(Vector3 destPos, Action completeCallback)
    {
        MenuManager.Instance.FlyingMoney.AnimateOneItem(new(Middle), new(destPos), Assets.GetSprite("abilities/power"), completeCallback);
        Object.Active = false;
    }
}
