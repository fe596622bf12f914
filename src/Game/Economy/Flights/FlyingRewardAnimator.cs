using AnimPosition = Skelmoor.FlyingMoney.AnimPosition;
using FeatureTypes = Skelmoor.FeaturesLocker.FeatureTypes;
using Goal = Skelmoor.FlyingMoney.Goal;
using Options = Skelmoor.FlyingMoney.Options;

namespace Skelmoor;

/// <summary>Animates all parts of a given reward through the scene's <see cref="FlyingMoney"/>, with one callback at the end.</summary>
public sealed class FlyingRewardAnimator
{
    public sealed class Positions
    {
        public AnimPosition? StartPosition { get; set; }

        /// <summary>The target; null for the default. XP, fuel and the safe's coins always use the default.</summary>
        public AnimPosition? EndPosition { get; set; }
    }

    /// <summary>Sets the start for this type of reward and, optionally, another target.</summary>
    public delegate void GetPositionsDelegate(RewardType rewardType, Positions positions);

    public delegate void CurrencyStepCompletedCallback(InGameCurrencies currency, int amount);

    /// <summary>The offset of targets below their buttons while a screen hides these, so that pictures fly off its lower edge.</summary>
    public const float ItemsShiftY = -70;

    static readonly Dictionary<InGameCurrencies, RewardType> currencyTypes = new()
    {
        [InGameCurrencies.Coins] = RewardType.Coins,
        [InGameCurrencies.Prem] = RewardType.Prem,
        [InGameCurrencies.Tickets] = RewardType.Tickets,
        [InGameCurrencies.Pumpkin] = RewardType.SeasonalEventCurrency,
    };

    static readonly Dictionary<Shop.Box, RewardType> boxTypes = new()
    {
        [Shop.Box.Shop_Box1] = RewardType.ShopBox1,
        [Shop.Box.LegBox] = RewardType.LegBox,
        [Shop.Box.HWBox] = RewardType.SeasonalEventBox,
    };

    /// <summary>The targets of unlocked features; all others fly to the shop.</summary>
    static readonly Dictionary<FeatureTypes, Goal> featureGoals = new()
    {
        [FeatureTypes.WeeklyEvent] = Goal.Event,
        [FeatureTypes.Buffs] = Goal.Team,
        [FeatureTypes.TimeBoxes] = Goal.TimeBoxes,
        [FeatureTypes.PVP] = Goal.SetChange,
        [FeatureTypes.Quest] = Goal.Quests,
        [FeatureTypes.Set] = Goal.SetChange,
        [FeatureTypes.News] = Goal.News,
    };

    /// <summary>Raised instead of a flight if the safe is already shown as full.</summary>
    public event Action SafeOverflowed = delegate { };

    /// <summary>Introduces new units and skins, with a callback at the end. Null in a scene without introductions.</summary>
    public Action<IReadOnlyList<SkinnedCreature>, Action>? IntroduceUnits { get; set; }

    /// <summary>Shows a newly opened set, with a callback at the end; returns false if there is nothing to show. Set by the map.</summary>
    public Func<int, Action, bool>? TryIntroduceSet { get; set; }

    public SpriteHolder PaintsHolder => Pictures.PaintIcons;

    static FlyingMoney Flights => MenuManager.Instance.FlyingMoney;
    static RewardResources Pictures => Game.RewardResources;

    public static RewardType GetRewardTypeFromCurrency(InGameCurrencies currency) =>
        currencyTypes.TryGetValue(currency, out var type) ? type : throw new ArgumentException(currency.ToString());

    public static RewardType GetRewardTypeFromShopBox(Shop.Box box) =>
        boxTypes.TryGetValue(box, out var type) ? type : throw new ArgumentException(box.ToString());

    static Positions GetPositions(RewardType rewardType, GetPositionsDelegate? getPositions)
    {
        var positions = new Positions();
        getPositions?.Invoke(rewardType, positions);
        return positions;
    }

    /// <summary>Animates a reward that was given with animation. Units and skins are introduced instead of flying.</summary>
    /// <param name="completeCallback">called at the end; immediately if there is nothing to show</param>
    /// <param name="currencyStepCompleteCallback">if given, it has to take the shares out of the stash</param>
    /// <param name="shiftItemsDestPosDown">whether the targets are <see cref="ItemsShiftY"/> lower</param>
    public void AnimateReward(
        QuestReward reward, GetPositionsDelegate? getPositions, Action? completeCallback = null, Options options = Options.None,
        CurrencyStepCompletedCallback? currencyStepCompleteCallback = null, bool shiftItemsDestPosDown = false)
    {
        var parts = new PartCounter(completeCallback);
        var shift = shiftItemsDestPosDown ? new Vector2(0, ItemsShiftY) : Vector2.Zero;
        var flight = new RewardFlight(reward, getPositions, options, shift, parts);

        flight.SendCurrencies(currencyStepCompleteCallback);
        flight.SendExperienceAndFuel();

        if (reward.SafeCoins > 0 && SafeManager.Instance.IsVisualFull)
            SafeOverflowed();
        else
            flight.SendSafeCoins();

        flight.SendBoxes();
        flight.SendItems();
        flight.SendFeatures();

        SkinnedCreature[] unitsAndSkins = [.. reward.UnitsAndSkins];
        if (unitsAndSkins.Length > 0)
            IntroduceUnits?.Invoke(unitsAndSkins, parts.Begin());

        parts.Finish();
    }

    /// <param name="getPositions">sets the start and the target</param>
    public void AnimateStars(int amount, GetPositionsDelegate getPositions, Action? completeCallback = null, Options options = Options.None)
    {
        var positions = GetPositions(RewardType.Default, getPositions);
        Flights.AnimateStars(amount, positions.StartPosition, positions.EndPosition, completeCallback, options);
    }

    /// <summary>Hides the button and flies the purchase out of its card in the shop, each type from its own picture.</summary>
    /// <param name="currencyPanel">null shows no flight of currencies</param>
    /// <param name="milPacksStart">the picture of the common boxes</param>
    /// <param name="legBoxesStart">the picture of the legendary boxes</param>
    /// <param name="itemsStart">the picture of the items</param>
    /// <param name="paintsStart">the picture of the paint</param>
    public void AnimateShopBundle(
        ProductsManager.Purchase purchase, SceneObject buttonBuy, RewardPanel? currencyPanel, Image milPacksStart, Image legBoxesStart,
        Image itemsStart, SceneObject paintsStart, AnimPosition defaultRewardsStart, Action<ProductId>? completeCallback)
    {
        buttonBuy.Active = false;

        var parts = new PartCounter(() => completeCallback?.Invoke(purchase.Product.Id));
        var remaining = purchase.Reward.Clone();
        if (currencyPanel != null)
        {
            currencyPanel.AnimateFlyingReward(remaining.ExtractCurrencies(), parts.Begin());
            remaining.ClearCurrencies();
        }

        AnimateReward(remaining, SetStart, parts.Begin());
        parts.Finish();

        void SetStart(RewardType type, Positions positions) => positions.StartPosition = type switch
        {
            RewardType.ShopBox1 => new AnimPosition(milPacksStart),
            RewardType.LegBox => new AnimPosition(legBoxesStart),
            RewardType.Items => new AnimPosition(itemsStart),
            RewardType.Paints => new AnimPosition(paintsStart.WorldPosition),
            RewardType.Default => defaultRewardsStart,
            _ => null,
        };
    }

    /// <summary>
    /// Counts the running parts, and reports the end of the last one. Starting them counts as a part, so that the end can't be reported
    /// too early.
    /// </summary>
    sealed class PartCounter(Action? completed)
    {
        int remaining = 1;

        /// <returns>the callback for the end of that part</returns>
        public Action Begin()
        {
            remaining++;
            return Finish;
        }

        public void Finish()
        {
            if (--remaining == 0)
                completed?.Invoke();
        }
    }

    /// <summary>Starts the flights of one reward, each as one of its parts.</summary>
    /// <param name="shift">the offset of the buttons to which items and features fly</param>
    sealed class RewardFlight(QuestReward reward, GetPositionsDelegate? getPositions, Options options, Vector2 shift, PartCounter parts)
    {
        Positions FindPositions(RewardType type) => GetPositions(type, getPositions);

        public void SendCurrencies(CurrencyStepCompletedCallback? step)
        {
            foreach (var currency in MoneyManager.AllCurrencies.Where(currency => reward.Currencies[currency] > 0))
            {
                int amount = reward.Currencies[currency];
                var onLanded = step ?? MoneyManager.Instance.AddCurrencyFromStash;
                if (!currencyTypes.TryGetValue(currency, out var type))
                {
                    Log.Warning($"{currency} have no animation, and are shown immediately");
                    onLanded(currency, amount);
                    continue;
                }

                var positions = FindPositions(type);
                Flights.AnimateCurrency(positions.StartPosition, positions.EndPosition, amount, currency, parts.Begin(), options,
                    share => onLanded(currency, share));
            }
        }

        public void SendExperienceAndFuel()
        {
            if (reward.XP > 0)
                Flights.AnimateExperience(FindPositions(RewardType.Experience).StartPosition, reward.XP, parts.Begin(), options);
            if (reward.Stamina > 0)
                Flights.AnimateStamina(FindPositions(RewardType.Stamina).StartPosition, reward.Stamina, parts.Begin(), options);
        }

        public void SendSafeCoins()
        {
            int fittingCoins = Math.Min(reward.SafeCoins, SafeManager.MaxSafeValue - SafeManager.Instance.VisualCoins);
            if (fittingCoins > 0)
                Flights.AnimateSafeCoins(FindPositions(RewardType.SafeCoins).StartPosition, fittingCoins, parts.Begin(), options);
        }

        public void SendBoxes()
        {
            foreach (var (box, count) in reward.Packs.Where(it => it.Value > 0))
            {
                if (!boxTypes.TryGetValue(box, out var type))
                {
                    Log.Warning($"{box} has no animation, and is shown immediately");
                    Shop.Instance.ResumeEventPacksChanged();
                    continue;
                }

                var positions = FindPositions(type);
                Flights.AnimateShopBoxes(box, positions.StartPosition, positions.EndPosition, count, parts.Begin(), options);
            }
        }

        public void SendItems()
        {
            Send(RewardType.Paints, reward.Paints.Select(PaintManager.SpriteName), Pictures.PaintIcons,
                Flights.FindGoal(Goal.BusUpgrade), PaintManager.Instance.ResumeEventPaintsChanged);
            Send(RewardType.Items, reward.CarPartsList.Select(part => part.ToString()), Pictures.CarPartsIcons,
                Flights.FindGoal(Goal.BusUpgrade, shift), CarPartsManager.Instance.ResumeEventPartsChanged);
            Send(RewardType.Items, reward.ItemsList.Select(item => item.Id), Pictures.ItemIcons,
                Flights.FindGoal(Goal.Team, shift), ItemStorage.Instance.ResumeEventItemAdded);

            foreach (var (buff, count) in reward.Buffs.Where(it => it.Value > 0))
            {
                Send(RewardType.Buffs, Enumerable.Repeat(buff.ToString(), count), Pictures.BuffsIcons,
                    Flights.FindGoal(Goal.Team, shift), BuffManager.Instance.ResumeEventItemAdded);
            }
        }

        /// <param name="notify">raises the event that was held when these rewards were given</param>
        void Send(RewardType type, IEnumerable<string> names, SpriteHolder holder, AnimPosition? defaultEnd, Action notify)
        {
            var sprites = names.Select(name => holder.GetSprite(name)).ToList();
            if (sprites.Count == 0)
                return;

            var positions = FindPositions(type);
            Action completed = notify + parts.Begin();
            Flights.AnimateItems(positions.StartPosition, positions.EndPosition ?? defaultEnd, sprites, completed, options);
        }

        public void SendFeatures()
        {
            foreach (string feature in reward.Features)
            {
                var type = FeaturesLocker.Instance.GetTypeByID(feature);
                int? set = type == FeatureTypes.Set ? FeaturesLocker.GetSetFromFeatureId(feature) : null;
                var positions = FindPositions(RewardType.Default);
                var onLanded = parts.Begin();
                if (set != null && positions.EndPosition == null && TryIntroduceSet(set.Value, onLanded))
                    continue;

                var icon = set != null ? RewardResources.GetSetBackground(set.Value) : Pictures.GetFeatureIcon(type);
                var goal = featureGoals.GetValueOrDefault(type, Goal.Shop);
                var end = positions.EndPosition ?? Flights.FindGoal(goal, shift);
                Flights.AnimateOneItem(positions.StartPosition, end, icon, onLanded, options);
            }
        }

        /// <returns>false if there is nothing to show, so that the set's picture flies instead</returns>
        static bool TryIntroduceSet(int set, Action onFinished) =>
            Game.FlyingRewardAnimator.TryIntroduceSet?.Invoke(set, onFinished) ?? false;
    }
}
