namespace Skelmoor;

/// <summary>What the player hires with: water, which trickles in, and rage, which killed enemies bring.</summary>
public sealed partial class WaterManager : IDisposable, WaterManager.IResourceDependant
{
    public interface IResourceDependant
    {
        void OnResourcesChanged(int delta);
    }

    public const int MaxWater = 100, MaxRage = 100;

    readonly GameController battle = GameController.Instance;
    readonly double timeInterval;
    double timeToNextPoint;

    public event Action ResourcesChanged = delegate { };

    public ResourceInfo Water { get; }
    public ResourceInfo Rage { get; }

    /// <summary>Whether water comes in by itself.</summary>
    public bool IsActive { get; private set; }

    /// <param name="waterPerSecond">0 lets nothing come in</param>
    public WaterManager(float waterPerSecond)
    {
        timeInterval = 1 / (double)waterPerSecond;
        timeToNextPoint = timeInterval;
        Water = new ResourceInfo(Resource.Water, BattleParams.Instance.StartingManaResource, MaxWater);
        Rage = new ResourceInfo(Resource.Rage, BattleParams.Instance.StartingRageResource, MaxRage);
        Water.ResourceChanged += OnResourcesChanged;
        Rage.ResourceChanged += OnResourcesChanged;
        battle.FixedStepEvent += Trickle;
    }

    public void Dispose()
    {
        battle.FixedStepEvent -= Trickle;
        Water.ResourceChanged -= OnResourcesChanged;
        Rage.ResourceChanged -= OnResourcesChanged;
    }

    public void OnResourcesChanged(int delta) => ResourcesChanged();

    /// <summary>Lets water come in, or halts it. What has come in of the next point is kept.</summary>
    public void SetActive(bool active) => IsActive = active;

    /// <summary>Adds each point of water when it is due. A full tank loses the point, but keeps the rhythm.</summary>
    void Trickle()
    {
        if (!IsActive)
            return;
        timeToNextPoint -= Clock.StepLength;
        if (timeToNextPoint > Clock.Rounding)
            return;
        timeToNextPoint += timeInterval;
        Water.Resource++;
    }

    ResourceInfo Of(Resource resource) => resource == Resource.Water ? Water : Rage;

    public bool CanSpendResources(CreatureCost cost) => Of(cost.Resource).CanSpendResource(cost.Amount);

    public void SpendResources(CreatureCost cost) => Of(cost.Resource).Resource -= cost.Amount;

    /// <inheritdoc cref="AddResource"/>
    public int AddResources(CreatureCost cost) => AddResource(cost.Resource, cost.Amount);

    /// <summary>Whether all that comes in now is lost: the tank is full, or the minigun burns all rage.</summary>
    public bool RunsOver(Resource kind)
    {
        bool isFull = Of(kind).Resource >= Of(kind).MaxValue;
        bool isBurnt = kind == Resource.Rage && XRayManager.Instance.ActiveSpecial == XRayManager.SpecialsType.Minigun;
        return isFull || isBurnt;
    }

    /// <returns>how much of it there was room for</returns>
    public int AddResource(Resource kind, int amount)
    {
        if (RunsOver(kind))
            return 0;
        var tank = Of(kind);
        int before = tank.Resource;
        tank.Resource += amount;
        return tank.Resource - before;
    }

    /// <summary>Raises the amount to this price, if there is less.</summary>
    public void CompensateResources(CreatureCost cost)
    {
        var tank = Of(cost.Resource);
        tank.Resource = Math.Max(tank.Resource, cost.Amount);
    }

    /// <summary>Lowers the amount to this price, if there is more.</summary>
    public void BoundResources(CreatureCost cost)
    {
        var tank = Of(cost.Resource);
        tank.Resource = Math.Min(tank.Resource, cost.Amount);
    }

    /// <summary>
    /// Whether full rage is for sale now: once a fight and late in it, or the minigun would win any fight alone. It isn't while the bar is
    /// full or the minigun burns it.
    /// </summary>
    public bool CanBuyRage => !WasRageBought && SecondsUntilRageOffer <= 0 && !RunsOver(Resource.Rage);

    public bool WasRageBought { get; private set; }

    public double SecondsUntilRageOffer => battle.BattleMode.RageOfferSeconds - battle.BattleDuration;

    /// <summary>Fills the rage up. The caller has already taken the price.</summary>
    public void FillBoughtRage()
    {
        WasRageBought = true;
        Rage.Resource = Rage.MaxValue;
    }

    /// <summary>Keeps water and rage full, for developers.</summary>
    public void SetResourcesUnlimited(bool isUnlimited, bool raiseEvent)
    {
        Water.IsResourceUnlimited = isUnlimited;
        Rage.IsResourceUnlimited = isUnlimited;
        if (raiseEvent)
            ResourcesChanged();
    }
}
