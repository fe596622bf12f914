namespace Skelmoor;

/// <summary>The "new" flag on a unit that the player could hire and hasn't looked at yet.</summary>
public sealed class OfferIndicator : Component
{
    CreatureType creature;
    bool marksNewUnits;
    SceneObject? badge;

    /// <summary>Adds a flag centred on (x, y).</summary>
    public static OfferIndicator Add(SceneObject parent, TextAnchor anchor, float x, float y) =>
        parent.AddRect("new", anchor, x, y, 0, 0).Object.Add<OfferIndicator>();

    /// <param name="marksNewUnits">whether the flag may be shown</param>
    public void Init(CreatureType creature, bool marksNewUnits)
    {
        this.creature = creature;
        this.marksNewUnits = marksNewUnits;
        Refresh(creature);
    }

    protected override void OnEnable()
    {
        UnitsManager.Instance.UnitShowedFirstTime += Refresh;
        Refresh(creature);
    }

    protected override void OnDisable() => UnitsManager.Instance.UnitShowedFirstTime -= Refresh;

    void Refresh(CreatureType unit)
    {
        if (unit != creature)
            return;

        bool isNew = marksNewUnits && UnitsManager.Instance.IsNewHumanUnit(creature);
        if (isNew)
            badge ??= AddBadge();

        badge?.Active = isNew;
    }

    SceneObject AddBadge()
    {
        var flag = Object.AddRect("flag", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        flag.AddImage("ui/button-red", TextAnchor.MiddleCenter, 0, 0, 72, 38).Object.Scale = new Vector2(0.4f);
        flag.AddCaption(Texts.Get("gui.newNoLoc"), TextAnchor.MiddleCenter, 0, 1.2f, maxWidth: 24, size: 8);
        flag.Angle = 10;
        return flag;
    }
}
