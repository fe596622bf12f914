namespace Skelmoor;

/// <summary>How the player learns that a synergy has done something: the badge of its set flashes up there.</summary>
public abstract partial class Synergy
{
    /// <summary>The height of the blink over the road, for a body that lies there.</summary>
    public const float BlinkHeight = 25;

    /// <summary>So high that the badge leaves the unit's face and health bar free.</summary>
    const float OverBar = 14;

    public event Action TriggerBarBlink = delegate { };

    static BattleEffects Shows => GameController.Instance.BattleEffects;

    public FxSynergyBlink? SpawnFxSynergyBlinkOnUnit(ICommonBehaviour unit) => unit is CommonUnitBehaviour person
        ? SpawnBlink(person.SeenXYZ, person.SpawnBarOffset + OverBar)
        : SpawnBlink(unit.XYZ, BlinkHeight);

    /// <summary>The blink moves along with the unit.</summary>
    public void SpawnAttachedFxSynergyBlinkOnUnit(CommonUnitBehaviour unit) =>
        SpawnFxSynergyBlinkOnUnit(unit)?.Object.SetParent(unit.BattleUnit.Object);

    public FxSynergyBlink? SpawnFxSynergyBlinkOnObject(SceneObject it, float offsetY) => SpawnBlink(it.WorldPosition, offsetY);

    public void SpawnFxSynergyBlinkOnUI(Rect rect)
    {
        Shows.SpawnUISynergyBlinkFx(UnitSet, rect);
        SynergyBlinkSpawned();
    }

    FxSynergyBlink? SpawnBlink(Vector3 at, float offsetY)
    {
        var blink = Shows.SpawnSynergyBlinkFx(UnitSet, new Vector2(at.X, at.Y + ApplySpriteOffsetY.Get(at.Z) + offsetY));
        SynergyBlinkSpawned();
        return blink;
    }

    void SynergyBlinkSpawned()
    {
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.PlaySynergyBlinkSound());
        TriggerBarBlink();
    }
}
