namespace Skelmoor;

/// <summary>Makes collected loot fly from the road to the bar that counts it. The pause screen covers it.</summary>
public sealed class FlyingLoot : Component
{
    /// <summary>Short, because nobody has time to watch during a fight.</summary>
    const float DriftSeconds = 0.2f, FlySeconds = 0.45f, SecondsBetweenPieces = 0.08f;

    /// <summary>More pieces wouldn't look like more.</summary>
    const int MaxPieces = 3;

    const FlyingMoney.Options FastOptions = FlyingMoney.Options.SkipDelay | FlyingMoney.Options.SkipExplosion;

    readonly BattleEffects effects = GameController.Instance.BattleEffects;
    readonly Dictionary<BattleLoot.InBattleItemType, (Rect Icon, Action Landed)> targets = [];
    FlyingMoney flyingMoney = null!;

    public required Camera BattleCamera { get; init; }

    /// <summary>Sets the target for loot of this type.</summary>
    /// <param name="icon">the icon to which the loot flies</param>
    /// <param name="onLanded">called when the last piece arrives</param>
    public void SetTarget(BattleLoot.InBattleItemType type, Rect icon, Action onLanded) => targets[type] = (icon, onLanded);

    protected override void OnCreate()
    {
        flyingMoney = Object.AddStretched("flights").Object.Add<FlyingMoney>();
        effects.LootEarned += Fly;
    }

    protected override void OnDestroy() => effects.LootEarned -= Fly;

    void Fly(Vector3 from, BattleLoot.InBattleItemType type, int count)
    {
        if (!targets.TryGetValue(type, out var target))
            return;

        var sprite = Game.RewardResources.AwardIcons.GetSprite("award_" + type.ToString().ToLowerInvariant());
        float groundHeight = ApplySpriteOffsetY.Get(from.Z);
        var visualPosition = new Vector2(from.X, from.Y + groundHeight);

        // The same place on the screen, as seen by the camera of the interface.
        var start = Object.CanvasCamera.ToWorld(BattleCamera.ToScreen(visualPosition));

        // Nothing happens when a single piece lands, only after the last one: see Send below.
        var load = new FlyingMoney.Load(_ => sprite, Math.Min(count, MaxPieces), AmountPerItem: 1, PieceLanded: null)
        {
            GetPhase1Duration = _ => DriftSeconds,
            GetPhase2Duration = piece => FlySeconds + SecondsBetweenPieces * piece,
        };

        var end = target.Icon.GetWorldCenter();
        var startPosition = new FlyingMoney.AnimPosition(new Vector3(start, 0));
        var endPosition = new FlyingMoney.AnimPosition(new Vector3(end, 0), sprite);
        flyingMoney.Send(load, startPosition, endPosition, target.Landed, FastOptions);
    }
}
