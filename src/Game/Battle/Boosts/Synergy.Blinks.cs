namespace Skelmoor;

/// <summary>The blinks of a synergy: the badge of its set flashes where the synergy has had an effect.</summary>
public abstract partial class Synergy
{
    /// <summary>Height of a blink over something on the road.</summary>
    public const float BlinkHeight = 25;

    /// <summary>Height of a blink over a unit's health bar, so that it hides neither bar nor face.</summary>
    const float BlinkOffsetY = 14;

    /// <summary>Raised when the synergy has had an effect, so that its icon blinks.</summary>
    public event Action TriggerBarBlink = delegate { };

    public FxSynergyBlink? SpawnFxSynergyBlinkOnUnit(ICommonBehaviour unit) => unit is CommonUnitBehaviour commonUnit
        ? SpawnBlink(commonUnit.VisualXYZ, commonUnit.SpawnBarOffset + BlinkOffsetY)
        : SpawnBlink(unit.XYZ, BlinkHeight);

    /// <summary>Shows a blink that moves along with the unit.</summary>
    public void SpawnAttachedFxSynergyBlinkOnUnit(CommonUnitBehaviour unit) =>
        SpawnFxSynergyBlinkOnUnit(unit)?.Object.SetParent(unit.BattleUnit.Object);

    public FxSynergyBlink? SpawnFxSynergyBlinkOnObject(SceneObject it, float offsetY) => SpawnBlink(it.WorldPosition, offsetY);

    public void SpawnFxSynergyBlinkOnUI(Rect rect)
    {
        GameController.Instance.BattleEffects.SpawnUISynergyBlinkFx(UnitSet, rect);
        SynergyBlinkSpawned();
    }

    FxSynergyBlink? SpawnBlink(Vector3 position, float offsetY)
    {
        var blinkPosition = new Vector2(position.X, position.Y + ApplySpriteOffsetY.Get(position.Z) + offsetY);
        var blink = GameController.Instance.BattleEffects.SpawnSynergyBlinkFx(UnitSet, blinkPosition);
        SynergyBlinkSpawned();
        return blink;
    }

    void SynergyBlinkSpawned()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlaySynergyBlinkSound());
        TriggerBarBlink();
    }
}
