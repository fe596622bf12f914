namespace Skelmoor;

/// <summary>
/// Capacities, prices, delays and switches that don't belong elsewhere. Prices and gifts are parsed when they are used. A default may be
/// outside the range, because it only replaces a missing value, which is reported.
/// </summary>
public sealed class WebConfigParams(ConfigValues param)
{
    public static readonly SingleValuesReader<WebConfigParams> Reader = new("param_", param => new WebConfigParams(param));

    readonly string l10nUrl = param.GetString("L10nUrlProd", "");

    public static WebConfigParams Instance => Reader.Values;

    public int MaxPlayerRank { get; } = param.GetInt("MaxPlayerRank", 1, min: 1);
    public int MaxBusLevel { get; } = param.GetInt("MaxBusLevel", 1, min: 1);
    public int CraftCostCommonItem { get; } = param.GetInt("CraftCostCommonItem", 9999, min: 1);
    public int CraftCostRareItem { get; } = param.GetInt("CraftCostRareItem", 9999, min: 1);
    public bool CurrentVersionHasNews { get; } = param.GetBool("CurrentVersionHasNews", true);

    /// <summary>The capacity of the fuel tank, which is displayed with three digits.</summary>
    public int MaxStamina { get; } = param.GetInt("MaxStamina", 3, min: 1, max: 999);
    public int RankToUnlockUnitReset { get; } =
        param.GetInt("RankToUnlockUnitReset", 1, min: 1, max: param.GetValueAsLimit("MaxPlayerRank"));

    public string SafeCost { get; } = param.GetString("safeCost", "", TextKinds.Price);
    public int SafeMaxCoins { get; } = param.GetInt("safeMaxCoins", 9999, min: 1, max: 100_000);

    /// <summary>How many coins go into the safe for each coin that the player earns.</summary>
    public int SafeMultiplier { get; } = param.GetInt("safeMultiplier", 99, min: 1);

    /// <summary>How many coins the safe must contain before it can be opened.</summary>
    public int SafeMinValueForBuy { get; } = param.GetInt("safeMinValueForBuy", 1, min: 1, max: param.GetValueAsLimit("safeMaxCoins"));

    /// <summary>The minutes that it takes to gain one unit of fuel. An empty tank should be full within a day.</summary>
    public float StaminaMinutesToGain { get; } =
        param.GetFloat("staminaMinutesToGain", 60, min: 0.1f, max: GetMaxMinutesToGain(param.GetValueAsLimit("MaxStamina")));
    public int StaminaPerFacebookRequest { get; } = param.GetInt("StaminaPerFacebookRequest", 1, min: 0);
    public int StaminaSpendBattle { get; } = param.GetInt("staminaSpendBattle", 20, min: 0, max: param.GetValueAsLimit("MaxStamina"));
    public int StaminaSpendSideBattle { get; } =
        param.GetInt("staminaSpendSideBattle", 20, min: 0, max: param.GetValueAsLimit("MaxStamina"));
    public int StaminaSpendTile { get; } = param.GetInt("StaminaSpendTile", 5, min: 0, max: param.GetValueAsLimit("MaxStamina"));

    /// <summary>The numbers of the available skins, by unit.</summary>
    public Dictionary<CreatureType, int[]> AvailableUnitSkins { get; } =
        param.GetParsed("AvailableUnitSkins", text => ReadAvailableUnitSkins(param, text), defaultValue: "", TextKinds.Skins) ?? [];

    /// <summary>The skin that is offered first, as "h_naked#1".</summary>
    public string PreferredUnitSkinOffer { get; } = param.GetString("preferredSkinOffer2", "", TextKinds.Skins);

    public int UnitSkinsMinRank { get; } = param.GetInt("unitSkinMinRank", 5, min: 1, max: param.GetValueAsLimit("MaxPlayerRank"));
    public TimeSpan UnitSkinOfferDuration { get; } =
        param.GetTimeSpan("unitSkinOfferDuration", TimeSpan.Zero, min: TimeSpan.FromMinutes(1));
    public TimeSpan UnitSkinOfferCooldown { get; } = param.GetTimeSpan("unitSkinOfferCooldown", TimeSpan.Zero);

    public int UnitResetPrice { get; } = param.GetInt("UnitResetPrice", 1, min: 1);

    public TimeSpan VideoBoxCooldown { get; } = GetMinutes(param, "VideoBoxCooldownMinutes");

    /// <summary>How many times in a row an advert can open a time box, until <see cref="VideoBoxCooldown"/> begins.</summary>
    public int VideoBoxCountView { get; } = param.GetInt("VideoBoxCountView", 5, min: 0);
    public TimeSpan VideoCoinsCooldown { get; } = GetMinutes(param, "VideoCoinsCooldownMinutes");
    public int VideoCoinsMaxRewardsInARow { get; } = param.GetInt("VideoCoinsMaxRewardsInARow", 3, min: 1);
    public string VideoCoinsReward { get; } = param.GetString("VideoCoinsReward", "", TextKinds.Reward);

    /// <summary>Added to <see cref="VideoCoinsReward"/> for each reward already claimed in a row.</summary>
    public string VideoCoinsRewardBonus { get; } = param.GetString("VideoCoinsRewardBonus", "", TextKinds.Reward);

    /// <summary>How much fuel the player may have left when an advert for more is first offered.</summary>
    public int VideoLowStamina { get; } = param.GetInt("VideoLowStamina", 1, min: 0);
    public string VideoRewardFirstVictory { get; } = param.GetString("VideoRewardFirstVictory", "", TextKinds.Reward);
    public string VideoRewardFirstThreeStars { get; } = param.GetString("VideoRewardFirstThreeStars", "", TextKinds.Reward);
    public string VideoStaminaReward { get; } = param.GetString("VideoStaminaReward", "", TextKinds.Reward);

    /// <summary>The chance in percent that a player tests a variant of the configuration.</summary>
    public float WebConfigABTestChance { get; } = param.GetFloat("WebConfigABTestChance", 0, min: 0, max: 100);

    /// <summary>How long before an event closes the player is reminded of it.</summary>
    public TimeSpan WeeklyEventSoonToBeCompleted { get; } = param.GetTimeSpan("WeeklyEventSoonToBeCompleted", TimeSpan.FromHours(4));

    /// <summary>The pause between two offers of the publisher's other game.</summary>
    public TimeSpan CrossPromoBV_Cooldown { get; } = GetMinutes(param, "CrossPromoBV_Cooldown");

    /// <summary>The numbers of the announced sets, separated by spaces.</summary>
    public string ComingSoonSets { get; } = param.Optional.GetString("ComingSoonSets", "");

    /// <summary>The coins for a unit of fuel when a reward's price is calculated. The pump has its own price.</summary>
    public int StaminaSellerPricePerOne { get; } = param.GetInt("StaminaSellerPricePerOne", 0, min: 1);

    /// <summary>The maximum cost of a deck in the arena, in water.</summary>
    public int PVPWaterAmount { get; } = param.GetInt("PVPWaterAmount", 0, min: 1);
    public int PVPUnlockStars { get; } = param.GetInt("PVPUnlockStars", 0, min: 0);
    public int ValuePacksMinRank { get; } = param.GetInt("ValuePacksMinRank", 1, min: 1, max: param.GetValueAsLimit("MaxPlayerRank"));

    /// <summary>The address of newer texts. It may contain the game's version.</summary>
    public string L10nUrlProd => l10nUrl.Replace("%APPVERSION%", Game.ApplicationVersionShort);

    /// <summary>How many wins it takes until the player is asked for a rating.</summary>
    public int WinsToRate { get; } = param.GetInt("WinsToRate", 1, min: 1);

    /// <summary>The number of stars at which the hint about units for stars is no longer needed.</summary>
    public int TutorialStars { get; } = param.GetInt("TutorialStars", 1, min: 0);
    public bool ForceUpdateGame { get; } = param.GetBool("ForceUpdateGame", false);

    /// <summary>The price of a unit of fuel at the pump, such as "Coins 6".</summary>
    public string StaminaCostForOne { get; } = param.GetString("staminaCostForOne", "", TextKinds.Price);
    public string SpecialPowerCost { get; } = param.GetString("specialPowerCost", "", TextKinds.Price);

    /// <summary>Reads the skins of units. Unknown units are reported and skipped.</summary>
    /// <param name="text">"h_cop 1;h_judi 1 2": units, and the numbers of their skins</param>
    static Dictionary<CreatureType, int[]> ReadAvailableUnitSkins(ConfigValues param, string text)
    {
        var skins = new Dictionary<CreatureType, int[]>();
        foreach (string list in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = list.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length > 1 && EnumUtils.TryParse(parts[0], out CreatureType unit))
                skins.Add(unit, [.. parts[1..].Select(ContentNumber.ParseInt)]);
            else
                param.ReportFault("AvailableUnitSkins", $"invalid skins \"{list}\"", isFatal: false);
        }

        return skins;
    }

    static float GetMaxMinutesToGain(int maxStamina)
    {
        // As a limit, a missing value is the largest int.
        bool isKnown = maxStamina is > 0 and < int.MaxValue;
        return isKnown ? 60f * 24 / maxStamina : 60;
    }

    /// <summary>Reads a delay in minutes. It should be a day at most, so that a player who returns the next day needn't wait.</summary>
    static TimeSpan GetMinutes(ConfigValues param, string name) => TimeSpan.FromMinutes(param.GetFloat(name, 1, min: 0, max: 60 * 24));
}
