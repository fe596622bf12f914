namespace Skelmoor;

/// <summary>How the player learns that a synergy has done something: the badge of its set flashes up there.</summary>
public abstract partial class Synergy
{
    /// <summary>At the chest.</summary>
    public const float BlinkHeight = 25;

    public event Action TriggerBarBlink = delegate { };

    static BattleEffects Shows => GameController.Instance.BattleEffects;

    public FxSynergyBlink? SpawnFxSynergyBlinkOnUnit(ICommonBehaviour unit) => SpawnBlink(unit.XYZ, BlinkHeight);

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
