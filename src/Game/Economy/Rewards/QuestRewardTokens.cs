/*
 * Defines the words and separators shared by QuestRewardSaveToString, which writes them, and
 * RewardTextReader, which looks for them. Changing a value makes texts that were saved with the
 * old one unreadable.
 */
namespace Skelmoor;

/// <summary>The keywords of reward texts.</summary>
public static class QuestRewardTokens
{
    public const string SplitRewards = ";";
    public const string SplitTokens = " ";
    public const string SplitRange = "-";
    public const string SplitSkins = ",";
    public const string Buff = "buff";
    public const string Xp = "xp";
    public const string Stamina = "stamina";
    public const string Paint = "paint";
    public const string Unit = "unit";
    public const string UnitSkin = "skin";
    public const string SafeCoins = "SafeCoins";
    public const string InApp = "iap";
    public const string RandomItems = "RandomItems";
    public const string RandomBuffs = "RandomBuffs";
    public const string RandomCarParts = "RandomCarParts";
    public const string RandomPaints = "RandomPaints";
    public const string RandomUnit = "RandomUnit";
    /// <summary>
    /// The reader cuts this prefix off before it parses the part's name, whereas FeaturePrefix
    /// stays in the feature's id.
    /// </summary>
    public const string PartJsonPrefix = "carpart_";
    public const string FeaturePrefix = "Feature.";
}
