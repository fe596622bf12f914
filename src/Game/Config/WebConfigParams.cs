namespace Skelmoor;

/// <summary>Capacities, prices, delays and switches that don't belong elsewhere. Prices and gifts are parsed when they are used.</summary>
public sealed class WebConfigParams(ConfigValues param)
{
    public static readonly SingleValuesReader<WebConfigParams> Reader = new("param_", param => new WebConfigParams(param));

    readonly string l10nUrl = param.Text("L10nUrlProd", "");

    public static WebConfigParams Instance => Reader.Values;

    public int MaxPlayerRank { get; } = param.Whole("MaxPlayerRank", 1, min: 1);
    public int MaxBusLevel { get; } = param.Whole("MaxBusLevel", 1, min: 1);
    public int CraftCostCommonItem { get; } = param.Whole("CraftCostCommonItem", 9999, min: 1);
    public int CraftCostRareItem { get; } = param.Whole("CraftCostRareItem", 9999, min: 1);
    public bool CurrentVersionHasNews { get; } = param.Switch("CurrentVersionHasNews", true);

    /// <summary>The capacity of the fuel tank, which is displayed with three digits.</summary>
    public int MaxStamina { get; } = param.Whole("MaxStamina", 3, min: 1, max: 999);
    public int RankToUnlockUnitReset { get; } = param.Whole("RankToUnlockUnitReset", 1, min: 1, max: param.Limit("MaxPlayerRank"));

    public string SafeCost { get; } = param.Text("safeCost", "", TextKinds.Price);
    public int SafeMaxCoins { get; } = param.Whole("safeMaxCoins", 9999, min: 1, max: 100_000);
    public int SafeMultiplier { get; } = param.Whole("safeMultiplier", 99, min: 1);
    public int SafeMinValueForBuy { get; } = param.Whole("safeMinValueForBuy", 1, min: 1, max: param.Limit("safeMaxCoins"));

    /// <summary>The minutes that it takes to gain one unit of fuel. An empty tank should be full within a day.</summary>
    public float StaminaMinutesToGain { get; } =
        param.Number("staminaMinutesToGain", 60, min: 0.1f, max: MostMinutesToGain(param.Limit("MaxStamina")));
    public int StaminaPerFacebookRequest { get; } = param.Whole("StaminaPerFacebookRequest", 1, min: 0);
    public int StaminaSpendBattle { get; } = param.Whole("staminaSpendBattle", 20, min: 0, max: param.Limit("MaxStamina"));
    public int StaminaSpendSideBattle { get; } = param.Whole("staminaSpendSideBattle", 20, min: 0, max: param.Limit("MaxStamina"));
    public int StaminaSpendTile { get; } = param.Whole("StaminaSpendTile", 5, min: 0, max: param.Limit("MaxStamina"));

    /// <summary>The numbers of the available skins, by unit.</summary>
    public Dictionary<CreatureType, int[]> AvailableUnitSkins { get; } =
        param.Parsed("AvailableUnitSkins", text => ParseSkinLists(param, text), "", TextKinds.Skins) ?? [];

    /// <summary>The skin that is offered first, as "h_naked#1".</summary>
    public string PreferredUnitSkinOffer { get; } = param.Text("preferredSkinOffer2", "", TextKinds.Skins);

    public int UnitSkinsMinRank { get; } = param.Whole("unitSkinMinRank", 5, min: 1, max: param.Limit("MaxPlayerRank"));
    public TimeSpan UnitSkinOfferDuration { get; } = param.Span("unitSkinOfferDuration", TimeSpan.Zero, min: TimeSpan.FromMinutes(1));
    public TimeSpan UnitSkinOfferCooldown { get; } = param.Span("unitSkinOfferCooldown", TimeSpan.Zero);

    public int UnitResetPrice { get; } = param.Whole("UnitResetPrice", 1, min: 1);

    public TimeSpan VideoBoxCooldown { get; } = Minutes(param, "VideoBoxCooldownMinutes");
    public int VideoBoxCountView { get; } = param.Whole("VideoBoxCountView", 5, min: 0);
    public TimeSpan VideoCoinsCooldown { get; } = Minutes(param, "VideoCoinsCooldownMinutes");
    public int VideoCoinsMaxRewardsInARow { get; } = param.Whole("VideoCoinsMaxRewardsInARow", 3, min: 1);
    public string VideoCoinsReward { get; } = param.Text("VideoCoinsReward", "", TextKinds.Reward);
    public string VideoCoinsRewardBonus { get; } = param.Text("VideoCoinsRewardBonus", "", TextKinds.Reward);
    public int VideoLowStamina { get; } = param.Whole("VideoLowStamina", 1, min: 0);
    public string VideoRewardFirstVictory { get; } = param.Text("VideoRewardFirstVictory", "", TextKinds.Reward);
    public string VideoRewardFirstThreeStars { get; } = param.Text("VideoRewardFirstThreeStars", "", TextKinds.Reward);
    public string VideoStaminaReward { get; } = param.Text("VideoStaminaReward", "", TextKinds.Reward);

    /// <summary>The chance in percent that a player tests a variant of the configuration.</summary>
    public float WebConfigABTestChance { get; } = param.Number("WebConfigABTestChance", 0, min: 0, max: 100);
    public TimeSpan WeeklyEventSoonToBeCompleted { get; } = param.Span("WeeklyEventSoonToBeCompleted", TimeSpan.FromHours(4));
    public TimeSpan CrossPromoBV_Cooldown { get; } = Minutes(param, "CrossPromoBV_Cooldown");

    /// <summary>The numbers of the announced sets, separated by spaces.</summary>
    public string ComingSoonSets { get; } = param.Optional.Text("ComingSoonSets", "");

    /// <summary>The price of a unit of fuel, in coins.</summary>
    public int StaminaSellerPricePerOne { get; } = param.Whole("StaminaSellerPricePerOne", 0, min: 1);
    public int PVPWaterAmount { get; } = param.Whole("PVPWaterAmount", 0, min: 1);
    public int PVPUnlockStars { get; } = param.Whole("PVPUnlockStars", 0, min: 0);
    public int ValuePacksMinRank { get; } = param.Whole("ValuePacksMinRank", 1, min: 1, max: param.Limit("MaxPlayerRank"));

    /// <summary>The address of newer texts. It may contain the game's version.</summary>
    public string L10nUrlProd => l10nUrl.Replace("%APPVERSION%", Game.ApplicationVersionShort);
    public int WinsToRate { get; } = param.Whole("WinsToRate", 1, min: 1);
    public int TutorialStars { get; } = param.Whole("TutorialStars", 1, min: 0);
    public bool ForceUpdateGame { get; } = param.Switch("ForceUpdateGame", false);
    public string StaminaCostForOne { get; } = param.Text("staminaCostForOne", "", TextKinds.Price);
    public string SpecialPowerCost { get; } = param.Text("specialPowerCost", "", TextKinds.Price);

    /// <summary>Reads the skins of units. Unknown units are reported and skipped.</summary>
    /// <param name="text">"h_cop 1;h_judi 1 2": units, and the numbers of their skins</param>
    static Dictionary<CreatureType, int[]> ParseSkinLists(ConfigValues param, string text)
    {
        var skins = new Dictionary<CreatureType, int[]>();
        foreach (string list in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] words = list.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length > 1 && EnumNames.TryParse(words[0], out CreatureType unit))
                skins.Add(unit, [.. words[1..].Select(ContentNumber.Whole)]);
            else
                param.Note("AvailableUnitSkins", $"nobody wears \"{list}\"", isFatal: false);
        }
        return skins;
    }

    static float MostMinutesToGain(int tankSize)
    {
        bool isKnown = tankSize is > 0 and < int.MaxValue;
        return isKnown ? 60f * 24 / tankSize : 60;
    }

    /// <summary>Reads a delay in minutes. It should be a day at most, so that a player who returns the next day needn't wait.</summary>
    static TimeSpan Minutes(ConfigValues param, string name) => TimeSpan.FromMinutes(param.Number(name, 1, min: 0, max: 60 * 24));
}
