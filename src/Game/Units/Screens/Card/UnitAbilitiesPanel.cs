namespace Skelmoor;

/// <summary>The icon of one ability. A tap explains it.</summary>
public sealed class UnitAbilityButton : InfoToggle
{
    public const float Size = 28;

    public static UnitAbilityButton Add(SceneObject parent, TextAnchor anchor, float x, float y) =>
        parent.AddImage("abilities/Special", anchor, x, y, Size, Size).Object.Add<UnitAbilityButton>();

    public void Setup(UnitAbilitiesManager.Ability ability, SceneObject balloonParent) =>
        Setup(ability.Icon, ability.PressedIcon, UnitAbilitiesManager.Instance.GetDescription(ability.Id), balloonParent);
}

/// <summary>A unit's abilities in a row, from the left.</summary>
public sealed class UnitAbilitiesPanel : Component
{
    public const float Spacing = UnitAbilityButton.Size + 2;

    readonly List<UnitAbilityButton> buttons = [];

    public event Action RequestCloseBalloons = delegate { };

    /// <summary>The visible icons.</summary>
    public IEnumerable<UnitAbilityButton> Buttons => buttons.Where(button => button.Object.Active);

    public void Refresh(CreatureType unitId, SceneObject balloonParent)
    {
        var abilities = UnitAbilitiesManager.Instance.GetAbilitiesForUnit(UnitsManager.GetTemplate(unitId)).ToList();
        while (buttons.Count < abilities.Count)
        {
            buttons.Add(UnitAbilityButton.Add(Object, TextAnchor.MiddleLeft, buttons.Count * Spacing, 0));
            buttons[^1].RequestCloseBalloons += () => RequestCloseBalloons();
        }

        foreach (var (index, button) in buttons.Index())
        {
            if (index < abilities.Count)
                button.Setup(abilities[index], balloonParent);
            else
                button.Object.Active = false;
        }
    }

    public void CloseBalloons() => buttons.ForEach(button => button.CloseBalloonInfoMessage());
}
