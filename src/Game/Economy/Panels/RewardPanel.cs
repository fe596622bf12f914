using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The row of counters for a reward or a price. There are twelve counters for everything that a reward can contain; those at zero are
/// hidden. They can count up one by one, and icons fly from and to them.
/// </summary>
public sealed partial class RewardPanel : Component
{
    /// <summary>
    /// The counters, in the order in which they are shown and count up. Boxes is for items, parts of the bus and paints, and Default for
    /// people, skins and features. The shop's boxes have counters of their own.
    /// </summary>
    public enum Resource
    {
        Coins, Prem, Tickets, XP, Stamina, Buffs, Shop_Box1, LegBox, Boxes, Default, SeasonalEventCurrency, SeasonalEventBox, Count,
    }

    public const float DelayBetweenNumbers = 0.7f, SingleNumberAnimationDuration = 0.4f;

    ResourceState[]? resourceStates;
    RoutineHandle? numbersRoutine;
    bool showPlusSign;
    bool showImages = true;

    /// <summary>Raised when the player opens or closes the list of items.</summary>
    public event Action<Toggle> ToggleInfoClicked = delegate { };

    public bool ShowImages
    {
        set
        {
            if (showImages == value)
                return;

            showImages = value;
            foreach (var state in States)
                state.View.Holder.Active = value;
        }
    }

    /// <summary>Created on demand, because a screen may fill its panel before it is shown.</summary>
    ResourceState[] States => resourceStates ??= Build();

    ResourceState this[Resource resource] =>
        resource is >= 0 and < Resource.Count ? States[(int)resource] : throw new InvalidOperationException(resource.ToString());

    protected override void OnDisable() => Timing.KillAndNull(ref numbersRoutine);

    /// <param name="reward">must not contain random amounts</param>
    /// <param name="showInfoButton">shown with the items, if any</param>
    public void Set(QuestReward reward, bool showInfoButton = false, bool showPlusSign = false)
    {
        Reset();
        this.showPlusSign = showPlusSign;
        reward.Handle(this);
        SetBuffs(buffsToHandle);
        SetBoxes(boxesToHandle, showInfoButton);
        SetDefaultReward(defaultRewardToHandle);
        ShowItemSprites(reward);
        ShowPortrait(reward);
    }

    public void Reset()
    {
        Timing.KillAndNull(ref numbersRoutine);
        buffsToHandle = 0;
        boxesToHandle = 0;
        defaultRewardToHandle = 0;

        foreach (var state in States)
            state.Reset();

        ShowItemSprites(new QuestReward());
        ShowPortrait(new QuestReward());
        SetHorizontalGroupsEnabled(true);
    }

    public void SetCurrency(InGameCurrencies currency, int amount) => this[CurrencyToResource(currency)].SetResourceTargetValue(amount);

    public void SetExperience(int amount) => this[Resource.XP].SetResourceTargetValue(amount);

    public void SetStamina(int amount) => this[Resource.Stamina].SetResourceTargetValue(amount);

    public void SetBuffs(int amount) => this[Resource.Buffs].SetResourceTargetValue(amount);

    public void SetShopBoxes(Shop.Box box, int amount)
    {
        var resource = FindResource(box) ?? throw new ArgumentException(box.ToString(), nameof(box));
        this[resource].SetResourceTargetValue(amount);
    }

    /// <summary>Shows the number of items, parts of the bus and paints.</summary>
    public void SetBoxes(int amount, bool showInfoButton)
    {
        this[Resource.Boxes].SetResourceTargetValue(amount);
        ToggleInfo.Object.Active = showInfoButton && amount > 0;
    }

    /// <summary>
    /// Shows the number of people, skins and features, unless it is 1. They don't count up, because they have their own screen.
    /// </summary>
    public void SetDefaultReward(int count) => this[Resource.Default].View.SetText(count > 1 ? $"{count}" : "", isShown: count > 0);

    /// <summary>Shows a question mark instead of a number, for boxes that aren't certain.</summary>
    public void SetPossibleItems()
    {
        this[Resource.Boxes].View.SetText("?", isShown: true);
        ToggleInfo.Object.Active = true;
    }

    /// <summary>Sets whether this currency is shown even at 0, as for a free offer.</summary>
    public void DisplayZeroForCurrency(InGameCurrencies currency, bool display) =>
        this[CurrencyToResource(currency)].DisplayZero = display;

    /// <summary>Adds to a counter, which continues counting from the number shown.</summary>
    public void AddResource(Resource resource, int amount)
    {
        var state = this[resource];
        // The others have to make room for a new counter.
        if (state.TargetValue == 0)
            SetHorizontalGroupsEnabled(true);

        state.Add(amount);
    }

    /// <summary>Hides all counters and shows them again one by one, each in its final position.</summary>
    /// <param name="lastItemAppearedCallback">called when the last one starts counting</param>
    public void AnimateNumbers(Action? lastItemAppearedCallback)
    {
        if (numbersRoutine != null)
            return;

        foreach (var state in States)
            state.SetResourceTargetValue(state.TargetValue);

        // Each counter gets its final position while all are visible.
        SetHorizontalGroupsEnabled(true);
        Object.Rect.UpdateLayout();
        SetHorizontalGroupsEnabled(false);

        foreach (var state in States)
            state.View.Object.Active = false;

        var visibleStates = Array.FindAll(States, state => state.TargetValue != 0);
        var routine = this.RunRoutineOnSceneObject(CoAnimateNumbers(visibleStates, lastItemAppearedCallback));
        // With fewer than two counters, this is already finished.
        if (visibleStates.Length > 1)
            numbersRoutine = routine;
    }

    IEnumerator<float> CoAnimateNumbers(ResourceState[] visibleStates, Action? lastItemAppearedCallback)
    {
        for (int i = 0; i < visibleStates.Length; i++)
        {
            if (i > 0)
                yield return Timing.WaitForSeconds(DelayBetweenNumbers);

            visibleStates[i].Appear();
        }

        numbersRoutine = null;
        lastItemAppearedCallback?.Invoke();
    }

    public int GetResourceTargetValue(Resource resource) => this[resource].TargetValue;

    public TextV2 GetTextForResource(Resource resource) => this[resource].View.Text;

    public TextV2 GetTextForCurrency(InGameCurrencies currency) => GetTextForResource(CurrencyToResource(currency));

    /// <summary>Returns a counter's splash. Only coins, XP and items have one.</summary>
    public IconSplash? GetAnimator(Resource resource) => this[resource].View.Splash;

    public TextV2? GetFirstVisibleText() => Array.Find(States, state => state.View.Object.Active)?.View.Text;

    public static Resource CurrencyToResource(InGameCurrencies currency) =>
        FindResource(currency) ?? throw new ArgumentException(currency.ToString(), nameof(currency));

    static Resource? FindResource(InGameCurrencies currency) => currency switch
    {
        InGameCurrencies.Coins => Resource.Coins,
        InGameCurrencies.Prem => Resource.Prem,
        InGameCurrencies.Tickets => Resource.Tickets,
        InGameCurrencies.Pumpkin => Resource.SeasonalEventCurrency,
        _ => null,
    };

    static Resource? FindResource(Shop.Box box) => box switch
    {
        Shop.Box.Shop_Box1 => Resource.Shop_Box1,
        Shop.Box.LegBox => Resource.LegBox,
        Shop.Box.HWBox => Resource.SeasonalEventBox,
        _ => null,
    };
}
