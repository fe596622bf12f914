using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Animates rewards: small pictures fly from their source to a bar, and each one that lands moves its share from the stash to the bar.
/// Each scene has one, above its screens. This part defines what flies where, and the other part the animation.
/// </summary>
/// <remarks>An interrupted flight loses nothing: the next scene shows the full amounts.</remarks>
public sealed partial class FlyingMoney : Component
{
    /// <summary>The number of coins, premium currency or XP per piece.</summary>
    const int DefaultAmountPerItem = 5;

    readonly Dictionary<Goal, Image> goals = [];

    /// <summary>The number of flights to the safe, which stays open while there are any.</summary>
    int safeSequenceCount;

    /// <summary>Raised with true before the first coins fly to the safe, and with false after the last ones have landed.</summary>
    public event Action<bool> SafeOpenChanged = delegate { };

    static MenuManager Menus => MenuManager.Instance;
    static SpriteHolder AwardIcons => Game.RewardResources.AwardIcons;

    /// <summary>Sets a target in this scene. Flights to a target that isn't set land immediately.</summary>
    public void SetGoal(Goal goal, Image image) => goals[goal] = image;

    public AnimPosition? FindGoal(Goal goal, Vector2 localShift = default)
    {
        var position = GetPosition(goals.GetValueOrDefault(goal), localShift);
        return position == null ? null : position with { IsBehindMenus = true };
    }

    /// <summary>Returns the button to which boxes fly. It is the same for all types.</summary>
    public Image? GetTargetIconForPacks(Shop.Box boxType) => goals.GetValueOrDefault(Goal.Boxes);

    public static Sprite? GetIcon_Currency(InGameCurrencies currency) =>
        AwardIcons.GetSprite("award_" + currency.ToString().ToLowerInvariant());

    public static Sprite? GetIcon_Experience() => AwardIcons.GetSprite("award_exp");

    public static Sprite? GetIcon_Stamina() => AwardIcons.GetSprite("award_fuel");

    public static Sprite? GetIcon_ShopBox(Shop.Box type) => Game.RewardResources.GetShopBoxIcon(type);

    public static Sprite? GetIcon_Star() => AwardIcons.GetSprite("award_star");

    public void AnimateCoins(Image startImage, int amount) =>
        AnimateCurrency(new AnimPosition(startImage), destPos: null, amount, InGameCurrencies.Coins);

    /// <param name="startPos">null shows no flight, and leaves the amount in the stash</param>
    /// <param name="destPos">null for the currency's bar</param>
    /// <param name="stepCompleteCallback">if given, it has to take the shares out of the stash</param>
    public void AnimateCurrency(
        AnimPosition? startPos, AnimPosition? destPos, int amount, InGameCurrencies currency, Action? completeCallback = null,
        Options options = Options.None, AnimationStepCompletedCallback? stepCompleteCallback = null)
    {
        if (startPos == null || amount < 1)
        {
            completeCallback?.Invoke();
            return;
        }

        var icon = GetIcon_Currency(currency);
        var end = destPos ?? FindBarPosition(currency);
        if (end != null)
            end = end with { Sprite = icon };

        int amountPerItem = currency is InGameCurrencies.Coins or InGameCurrencies.Prem ? DefaultAmountPerItem : 1;
        var onLanded = stepCompleteCallback ?? (share => MoneyManager.Instance.AddCurrencyFromStash(currency, share));
        var load = new Load(_ => icon, amount, amountPerItem, onLanded);
        Send(load, startPos, end, completeCallback, options);
    }

    /// <summary>Returns the position of the currency's bar, or of the coins' bar as a fallback.</summary>
    AnimPosition? FindBarPosition(InGameCurrencies currency)
    {
        var ownBarPosition = currency switch
        {
            InGameCurrencies.Coins or InGameCurrencies.Spins => null,
            InGameCurrencies.Prem => GetPosition(Menus.PremBar),
            InGameCurrencies.Tickets => GetPosition(Menus.TicketsBar),
            InGameCurrencies.Pumpkin => GetPosition(Menus.SeasonalEventCurrencyBar) ?? FindGoal(Goal.SafeCoins),
            _ => throw new ArgumentException("Unexpected currency type for animate: " + currency),
        };
        return ownBarPosition ?? GetPosition(Menus.CoinsBar?.Icon);
    }

    static AnimPosition? GetPosition(CurrencyBar? bar) => bar is { Object.Active: true } ? GetPosition(bar.Icon) : null;

    public void AnimateExperience(AnimPosition? startPos, int amount, Action? completeCallback = null, Options options = Options.None)
    {
        var load = new Load(
            _ => startPos?.Sprite ?? GetIcon_Experience(), amount, DefaultAmountPerItem, RankStorage.Instance.AddXPFromStash);
        Send(load, startPos, GetPosition(Menus.RankBar?.Icon), completeCallback, options);
    }

    public void AnimateStamina(AnimPosition? startPos, int amount, Action? completeCallback = null, Options options = Options.None)
    {
        var load = new Load(_ => startPos?.Sprite ?? GetIcon_Stamina(), amount, AmountPerItem: 1, StaminaManager.Instance.AddFromStash);
        Send(load, startPos, GetPosition(Menus.StaminaBar?.Icon), completeCallback, options);
    }

    /// <summary>Flies coins into the safe, which opens and closes once, even if flights overlap.</summary>
    public void AnimateSafeCoins(AnimPosition? startPos, int amount, Action? completeCallback = null, Options options = Options.None)
    {
        if (amount < 1)
        {
            completeCallback?.Invoke();
            return;
        }

        safeSequenceCount++;
        if (safeSequenceCount == 1)
        {
            Menus.MoveBarToFront(MenuManager.Bar.SafeBar);
            SafeOpenChanged(true);
        }

        var icon = startPos?.Sprite ?? GetIcon_Currency(InGameCurrencies.Coins);
        var load = new Load(_ => icon, amount, DefaultAmountPerItem, SafeManager.Instance.AddFromStash);
        Send(load, startPos, FindGoal(Goal.SafeCoins), OnCompleted, options);

        void OnCompleted()
        {
            safeSequenceCount--;
            if (safeSequenceCount == 0)
                SafeOpenChanged(false);

            completeCallback?.Invoke();
        }
    }

    public void AnimateShopBoxes(
        Shop.Box boxType, AnimPosition? startPos, AnimPosition? endPos, int amount, Action? completeCallback = null,
        Options options = Options.None)
    {
        var load = new Load(_ => startPos?.Sprite ?? GetIcon_ShopBox(boxType), amount, AmountPerItem: 1, PieceLanded: null);
        var end = endPos ?? FindGoal(Goal.Boxes);
        // The shop is notified first. Its event was held when the boxes were given.
        Action? completed = Shop.Instance.ResumeEventPacksChanged + completeCallback;
        Send(load, startPos, end, completed, options);
    }

    /// <summary>Flies a piece for each picture, but at most six, which share the whole amount.</summary>
    /// <param name="isIndependentUpdate">whether they also fly while the game is paused</param>
    public void AnimateItems(
        AnimPosition? startPos, AnimPosition? destPos, IReadOnlyList<Sprite?>? sprites, Action? completeCallback = null,
        Options options = Options.None, AnimationStepCompletedCallback? stepCompleteCallback = null,
        AnimationStepCompletedCallback? stepStartCallback = null, bool isIndependentUpdate = false, float scale = 1)
    {
        var load = new Load(piece => sprites![piece], sprites?.Count ?? 0, AmountPerItem: 1, stepCompleteCallback)
        {
            StartCallback = stepStartCallback,
            Clock = isIndependentUpdate ? TweenClock.Unscaled : TweenClock.Frame,
            Scale = scale,
        };
        Send(load, startPos, destPos, completeCallback, options);
    }

    public void AnimateOneItem(
        AnimPosition? startPos, AnimPosition? destPos, Sprite? sprite, Action? completeCallback = null, Options options = Options.None,
        float scale = 1) =>
        AnimateItems(startPos, destPos, [sprite], completeCallback, options, scale: scale);

    /// <summary>Flies stars, which land one by one so that they can be counted.</summary>
    public void AnimateStars(
        int amount, AnimPosition? startPos, AnimPosition? destPos, Action? completeCallback = null, Options options = Options.None)
    {
        var load = new Load(_ => GetIcon_Star(), amount, AmountPerItem: 1, ShowStars)
        {
            GetPhase1Duration = _ => Phase1MinDuration,
            GetPhase2Duration = piece => 1 + 0.3f * piece,
        };
        Send(load, startPos, destPos, completeCallback, options);

        static void ShowStars(int count)
        {
            for (int i = 0; i < count; i++)
                StarsManager.Instance.FakeAnimateStarStep();
        }
    }

    /// <summary>Starts a flight. If its start or target is missing, everything lands immediately.</summary>
    public void Send(Load load, AnimPosition? start, AnimPosition? end, Action? completeCallback, Options options)
    {
        if (load.TotalAmount < 1 || start == null || end == null)
        {
            if (load.TotalAmount > 0)
            {
                load.StartCallback?.Invoke(load.TotalAmount);
                load.PieceLanded?.Invoke(load.TotalAmount);
            }

            completeCallback?.Invoke();
            return;
        }

        var flight = GetSequence(load, end, options, start.WorldPos);
        flight.OnComplete(() => OnSequenceCompleted(flight, completeCallback));

        var segment = load.Clock == TweenClock.Unscaled ? Segment.Realtime : Segment.Frame;
        this.RunRoutineOnSceneObject(PlaySequence(flight, GetDelay(options)), segment);
    }

    static AnimPosition? GetPosition(Image? image, Vector2 localShift = default) =>
        image.Exists() ? new AnimPosition(image, localShift) : null;
}
