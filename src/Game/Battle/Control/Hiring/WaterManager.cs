namespace Skelmoor;

/// <summary>What the player hires with: water, which trickles in, and rage, which comes from the fallen.</summary>
public sealed partial class WaterManager : IDisposable, WaterManager.IResourceDependant
{
    /// <summary>Keeps amounts of resources, and is told of each change.</summary>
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

    /// <summary>Water comes in.</summary>
    public bool IsActive { get; private set; }

    /// <param name="waterPerSecond">0 lets nothing come in</param>
    public WaterManager(float waterPerSecond)
    {
        timeInterval = timeToNextPoint = 1 / (double)waterPerSecond;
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

    /// <summary>A pause keeps what has come in of the next point.</summary>
    public void SetActive(bool active) => IsActive = active;

    /// <summary>In fixed steps, for what the player can afford decides the fight. A full tank doesn't change the rhythm.</summary>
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

    /// <summary>Whatever comes in now is lost: the tank is full, or the minigun burns all rage.</summary>
    public bool RunsOver(Resource kind) => Of(kind).Resource >= Of(kind).MaxValue
        || kind == Resource.Rage && XRayManager.Instance.ActiveSpecial == XRayManager.SpecialsType.Minigun;

    /// <returns>what there was room for</returns>
    public int AddResource(Resource kind, int amount)
    {
        if (RunsOver(kind))
            return 0;
        var tank = Of(kind);
        int before = tank.Resource;
        tank.Resource += amount;
        return tank.Resource - before;
    }

    /// <summary>Fills the resource up until there is enough for that price.</summary>
    public void CompensateResources(CreatureCost cost) => Of(cost.Resource).Resource = Math.Max(Of(cost.Resource).Resource, cost.Amount);

    /// <summary>Not more than it costs.</summary>
    public void BoundResources(CreatureCost cost) => Of(cost.Resource).Resource = Math.Min(Of(cost.Resource).Resource, cost.Amount);

    /// <summary>
    /// Full rage is sold once a fight, and late: more of it, or the minigun against the first crowd, would win any fight alone. None is
    /// sold while the minigun is about to burn it all.
    /// </summary>
    public bool CanBuyRage => !WasRageBought && SecondsUntilRageOffer <= 0 && !RunsOver(Resource.Rage);

    public bool WasRageBought { get; private set; }

    public double SecondsUntilRageOffer => battle.BattleMode.RageOfferSeconds - battle.BattleDuration;

    /// <summary>Whoever calls this has been paid.</summary>
    public void FillBoughtRage()
    {
        WasRageBought = true;
        Rage.Resource = Rage.MaxValue;
    }

    /// <summary>The player never runs out, for developers.</summary>
    public void SetResourcesUnlimited(bool isUnlimited, bool raiseEvent)
    {
        Water.IsResourceUnlimited = isUnlimited;
        Rage.IsResourceUnlimited = isUnlimited;
        if (raiseEvent)
            ResourcesChanged();
    }
}
