using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>How long the player still waits: for the shop's next advert, and for the next gift for his time in the game.</summary>
public sealed partial class TessikAdManager
{
    public const int ShopTime = 300;

    const string ShopVideoItem = "ShopVideoTime", OnlineRewardItem = "OnLineReward";

    static readonly int[] minutesForReward = [5, 10, 30, 60];

    Func<TimeSpan> playTime = static () => TimeSpan.Zero;

    static int Now => TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.TrustedDate);

    /// <summary>The number of the next gift: 4 when the player has had them all.</summary>
    public int OnlineRewardIndex
    {
        get => CryptoPrefs.GetInt(OnlineRewardItem);
        set => CryptoPrefs.SetInt(OnlineRewardItem, value);
    }

    /// <summary>The time until the next gift: zero or less when it is due.</summary>
    public TimeSpan TimeToOnlineReward => IndexTime(OnlineRewardIndex) - playTime();

    /// <summary>The time in the game that a gift needs. After the last there is nothing more to wait for.</summary>
    public static TimeSpan IndexTime(int index) =>
        TimeSpan.FromMinutes(minutesForReward[Math.Clamp(index, 0, minutesForReward.Length - 1)]);

    /// <returns>seconds; 0 if an advert may be played now</returns>
    public int ShopVideoTime() => int.TryParse(CryptoPrefs.GetString(ShopVideoItem), CultureInfo.InvariantCulture, out int last)
        ? Math.Clamp(StoredDate.BeginSeconds(last, Now) + ShopTime - Now, 0, ShopTime)
        : 0;

    /// <summary>Written at once, so that ending the game doesn't end the wait.</summary>
    public void StartShopVideoTime()
    {
        CryptoPrefs.SetString(ShopVideoItem, Now.ToString(CultureInfo.InvariantCulture));
        CryptoPrefs.Save();
    }
}
