namespace Skelmoor;

/// <summary>
/// Something on the road that the player picks up with a tap. Coins and fuel are collected automatically after a while; water and rage are
/// lost if they aren't tapped.
/// </summary>
public sealed class FxLoot : Component, IFixedStepHandler
{
    const float TimeToAutoPick = 6, AutoDestroyFadeDuration = 3;
    const float CollectFadeDuration = 0.1f, VictoryFadeDuration = 0.5f;

    /// <summary>Width of the touch area: a finger is wider than a coin.</summary>
    const float TapSize = 36;
    const float LightSize = 46;

    BattleLoot.InBattleItemType resType;
    int resCount;
    double started;
    Renderer? icon, light;
    Tween? hideTween;

    /// <summary>Raised when a parcel is opened. The listener pays out its content.</summary>
    public event Action Claimed = delegate { };

    /// <summary>Whether the player has received the loot. It may still be fading out.</summary>
    public bool IsCollected { get; private set; }

    /// <summary>Whether this is water or rage that would be wasted if it were picked up now.</summary>
    public bool Overflows => Resource is { } resource && Resources is { } tanks && tanks.Overflows(resource);

    WaterManager.Resource? Resource => resType switch
    {
        BattleLoot.InBattleItemType.Water => WaterManager.Resource.Water,
        BattleLoot.InBattleItemType.Rage => WaterManager.Resource.Rage,
        _ => null,
    };

    static WaterManager? Resources => GameController.Instance.LeftTeam.WaterManagerOrNull;

    public static FxLoot Create(Vector3 position, BattleLoot.InBattleItemType resType, int resCount)
    {
        var loot = new SceneObject("loot " + resType) { Position = position }.Add<FxLoot>();
        loot.Init(resType, resCount);
        return loot;
    }

    void Init(BattleLoot.InBattleItemType resType, int resCount)
    {
        this.resType = resType;
        this.resCount = resCount;
        started = Clock.Fixed;

        if (BattleLoot.IsCurrencyForHiring(resType))
            GameController.Instance.BattleEnded += OnBattleEnded;
        else
            GameController.Instance.LootDue += OnLootDue;

        GameController.Instance.LootRegister.RegisterLoot(resType, this);

        var container = new SceneObject("sprites", Object);
        container.Add<ApplySpriteOffsetY>();

        if (BattleEffects.IsShown)
            ShowIn(container);

        TapArea.AddTo(container, TapSize, () => Collect(instant: false));
    }

    void ShowIn(SceneObject container)
    {
        int clip = ClipData.Hash(ClipData.PrefixStart + resType.ToString().ToLowerInvariant());
        container.Add(new Animator { Figure = Figures.Get("fxLoot"), UpdateMode = UpdateMode.FixedStep }).Play(clip);
        icon = container.Add(new FigureRenderer { Order = BattleEffects.PickUpsOrder });
        light = LootLight.AddTo(container, LootLight.Get(resType), LightSize);
    }

    public void OnFixedStep()
    {
        if (!BattleLoot.IsCurrencyForHiring(resType))
        {
            if (Clock.HasReached(started + TimeToAutoPick))
                Collect(instant: false);
        }
        else if (hideTween == null && Clock.HasReached(started + BattleParams.Instance.TimeToAutoHideWater))
        {
            HideItem(AutoDestroyFadeDuration);
        }
    }

    void OnLootDue() => Collect(instant: false);

    void OnBattleEnded()
    {
        if (GameController.Instance.IsTeamWon(UnitTeam.Left))
            HideItem(VictoryFadeDuration);
    }

    /// <summary>Gives the loot to the player, unless he already has it.</summary>
    /// <param name="instant">whether the loot disappears at once, without a number</param>
    public void Collect(bool instant)
    {
        if (IsCollected)
            return;

        IsCollected = true;
        Grant();
        SoundManager.TryPlayAt<SoundsBattle>(Object.WorldPosition, it => it.DoLoot());

        if (instant)
        {
            Object.Destroy();
            return;
        }

        GameController.Instance.BattleEffects.ShowEarned(Object.WorldPosition + new Vector3(0, 30, 0), resType, resCount);
        HideItem(CollectFadeDuration);
    }

    void Grant()
    {
        if (Resource is { } resource)
        {
            // What the tank has no room for is lost, and not shown.
            resCount = Resources?.AddResource(resource, resCount) ?? 0;
            return;
        }

        switch (resType)
        {
            case BattleLoot.InBattleItemType.Fuel:
                StaminaManager.Instance.Add(resCount);
                GameController.Instance.BattleLoot.CollectedLoot.Stamina += resCount;
                break;
            case BattleLoot.InBattleItemType.Coins:
                GameController.Instance.BattleLoot.EarnCoins(resCount);
                break;
            default:
                Claimed();
                break;
        }
    }

    /// <summary>Fades the loot out and removes it. Replaces a running fade.</summary>
    public void HideItem(float duration)
    {
        hideTween?.Kill();
        var fade = new Sequence().AppendInterval(duration);
        if (icon != null && light != null)
            fade.Insert(0, icon.TweenAlpha(0, duration)).Insert(0, light.TweenAlpha(0, duration));

        hideTween = fade.On(TweenClock.Fixed).LinkedTo(Object).OnComplete(Object.Destroy);
    }

    protected override void OnDestroy()
    {
        if (!GameController.Instance.Exists())
            return;

        GameController.Instance.LootRegister.UnregisterLoot(resType, this);
        GameController.Instance.BattleEnded -= OnBattleEnded;
        GameController.Instance.LootDue -= OnLootDue;
    }
}
