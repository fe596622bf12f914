namespace Skelmoor;

/// <summary>
/// The picture of a part on the bus. In battle, plates have their own health, which drops with the bus's shield until they break.
/// </summary>
public abstract class CarPartBase : Component
{
    public static readonly Vector3 DefaultPartSize = new(36, 33, 0);

    public event Action<CarPartBase> Died = delegate { };

    public required CarPartId Id { get; init; }

    /// <summary>The layer of the body that contains the part.</summary>
    public CarLayer.LayerType Layer { get; init; } = CarLayer.LayerType.Middle;
    public CarPartCategory Category => CarPartsManager.GetCategory(Id);
    public OwnedPart OwnedPart { get; private set; } = null!;

    /// <summary>The part's health; null outside a battle, and for parts without a shield.</summary>
    public HealthPoints? HP { get; private set; }

    public IReadOnlyList<CarPartSmoke> Smokes { get; protected set; } = [];

    public static CarPartBase Create(CarPartId id) => CarPartsManager.GetCategory(id) switch
    {
        CarPartCategory.BusWheels => new CarPartWheels { Id = id, Layer = CarLayer.LayerType.NonJump },
        CarPartCategory.Pipe or CarPartCategory.TopPipe => new CarPartSimple { Id = id, IsExhaust = true },
        _ => new CarPartSimple { Id = id, Layer = CarLayer.LayerType.Front },
    };

    public void Init(OwnedPart ownedPart)
    {
        OwnedPart = ownedPart;
        if (GameController.Instance.Exists() && ownedPart.Shield > 0)
            HP = new HealthPoints(ownedPart.Shield, shieldMax: 0);
    }

    /// <summary>Reduces the part's health. Returns whether it broke.</summary>
    public bool Attacked(int damage)
    {
        if (HP == null || HP.IsEmpty)
            return false;

        HP.Subtract(damage);
        if (!HP.IsEmpty)
            return false;

        Die();
        return true;
    }

    void Die()
    {
        var picture = Assets.RequireSprite("bus/" + Id);
        GameController.Instance.BattleEffects.SpawnBang(Object.WorldPosition + new Vector3(picture.Size / 2 - picture.Pivot, -0.01f));

        if (BattleEffects.IsShown)
            DropOnRoad();

        Object.Active = false;
        Died(this);
        Object.Destroy();
    }

    // Shows the player that the part is lost for good.
    void DropOnRoad()
    {
        const float fallSeconds = 0.7f;
        var position = Object.WorldPosition;
        var wreck = new SceneObject("broken " + Id, GameController.Instance.BattleEffects.EffectsParent) { Position = position };
        var picture = wreck.Add(new SpriteRenderer { Sprite = Assets.GetSprite("bus/" + Id) });
        new Sequence()
            .Insert(0, wreck.TweenY(ApplySpriteOffsetY.Get(position.Z) - 6, fallSeconds).WithEase(Ease.OutBounce))
            .Insert(0, wreck.TweenAngle(90, fallSeconds))
            .Insert(0, wreck.TweenX(position.X + DefaultPartSize.X, fallSeconds))
            .Insert(2 * fallSeconds, picture.TweenAlpha(0, fallSeconds))
            .LinkedTo(wreck).OnComplete(wreck.Destroy);
    }

    /// <summary>Sets the speed of the part's animation. Does nothing by default, because most parts have none.</summary>
    /// <param name="speed">1 forwards, -1 backwards, 0 at rest</param>
    public virtual void SetAnimationSpeed(float speed) { }
}
