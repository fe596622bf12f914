namespace Skelmoor;

/// <summary>What the player hires with: water, which refills over time, and rage, which killed enemies bring.</summary>
public sealed partial class WaterManager : IDisposable, WaterManager.IResourceDependant
{
    /// <summary>Something that is notified when water or rage changes.</summary>
    public interface IResourceDependant
    {
        void OnResourcesChanged(int delta);
    }

    public const int MaxWater = 100, MaxRage = 100;

    readonly GameController battle = GameController.Instance;

    /// <summary>Seconds in which the bus gains a point of water; infinite if it gains none.</summary>
    readonly double timeInterval;
    double timeToNextPoint;

    public event Action ResourcesChanged = delegate { };

    public ResourceInfo Water { get; }
    public ResourceInfo Rage { get; }

    /// <summary>Whether the water refills automatically.</summary>
    public bool IsActive { get; private set; }

    /// <param name="waterPerSecond">0 for no refill</param>
    public WaterManager(float waterPerSecond)
    {
        timeInterval = 1 / (double)waterPerSecond;
        timeToNextPoint = timeInterval;
        Water = new ResourceInfo(Resource.Water, BattleParams.Instance.StartingManaResource, MaxWater);
        Rage = new ResourceInfo(Resource.Rage, BattleParams.Instance.StartingRageResource, MaxRage);
        Water.ResourceChanged += OnResourcesChanged;
        Rage.ResourceChanged += OnResourcesChanged;
        battle.FixedStepEvent += RefillWater;
    }

    public void Dispose()
    {
        battle.FixedStepEvent -= RefillWater;
        Water.ResourceChanged -= OnResourcesChanged;
        Rage.ResourceChanged -= OnResourcesChanged;
    }

    public void OnResourcesChanged(int delta) => ResourcesChanged();

    /// <summary>Starts or stops the refill of water. Progress towards the next point is kept.</summary>
    public void SetActive(bool active) => IsActive = active;

    /// <summary>Adds each point of water when it is due. If the tank is full, the point is lost, but the rhythm stays the same.</summary>
    void RefillWater()
    {
        if (!IsActive)
            return;

        timeToNextPoint -= Clock.StepLength;
        if (timeToNextPoint > Clock.Tolerance)
            return;

        timeToNextPoint += timeInterval;
        Water.Resource++;
    }

    ResourceInfo GetInfo(Resource resource) => resource == Resource.Water ? Water : Rage;

    public bool CanSpendResources(CreatureCost cost) => GetInfo(cost.Resource).CanSpendResource(cost.Amount);

    public void SpendResources(CreatureCost cost) => GetInfo(cost.Resource).Resource -= cost.Amount;

    /// <inheritdoc cref="AddResource"/>
    public int AddResources(CreatureCost cost) => AddResource(cost.Resource, cost.Amount);

    /// <summary>Whether everything gained now is lost, because the tank is full or the minigun uses up all rage.</summary>
    public bool Overflows(Resource kind)
    {
        var tank = GetInfo(kind);
        bool isFull = tank.Resource >= tank.MaxValue;
        bool isUsedByMinigun = kind == Resource.Rage && XRayManager.Instance.ActiveSpecial == XRayManager.SpecialsType.Minigun;
        return isFull || isUsedByMinigun;
    }

    /// <returns>how much of it was added</returns>
    public int AddResource(Resource kind, int amount)
    {
        if (Overflows(kind))
            return 0;

        var tank = GetInfo(kind);
        int before = tank.Resource;
        tank.Resource += amount;
        return tank.Resource - before;
    }

    /// <summary>Raises water or rage, whichever the price is in, to the price, if there is less.</summary>
    public void CompensateResources(CreatureCost cost)
    {
        var tank = GetInfo(cost.Resource);
        tank.Resource = Math.Max(tank.Resource, cost.Amount);
    }

    /// <summary>Lowers water or rage, whichever the price is in, to the price, if there is more.</summary>
    public void BoundResources(CreatureCost cost)
    {
        var tank = GetInfo(cost.Resource);
        tank.Resource = Math.Min(tank.Resource, cost.Amount);
    }

    /// <summary>
    /// Whether full rage is for sale now. It is sold once per fight and late in it, or the minigun would win any fight alone, and not
    /// while the bar is full, the minigun is firing or a tutorial would take the rage away.
    /// </summary>
    public bool CanBuyRage => battle.IsInProgress && !WasRageBought && SecondsUntilRageOffer <= 0
        && !Overflows(Resource.Rage) && !battle.TutorialManager.IsRageLimited;

    public bool WasRageBought { get; private set; }

    public double SecondsUntilRageOffer => battle.BattleMode.RageOfferDelaySeconds - battle.BattleDuration;

    /// <summary>Fills up the rage. The caller has already taken the price.</summary>
    public void FillBoughtRage()
    {
        WasRageBought = true;
        Rage.Resource = Rage.MaxValue;
    }

    /// <summary>Keeps water and rage full, for developers.</summary>
    /// <param name="raiseEvent">whether to raise <see cref="ResourcesChanged"/> even if both are already full</param>
    public void SetResourcesUnlimited(bool isUnlimited, bool raiseEvent)
    {
        Water.IsResourceUnlimited = isUnlimited;
        Rage.IsResourceUnlimited = isUnlimited;
        if (raiseEvent)
            ResourcesChanged();
    }
}
