using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>The time until the shop's next advert, and until the next gift for time spent in the game.</summary>
public sealed partial class TessikAdManager
{
    /// <summary>Seconds between two adverts in the shop.</summary>
    public const int ShopCooldownSeconds = 300;

    const string ShopVideoKey = "ShopVideoTime", OnlineRewardKey = "OnLineReward";

    static readonly int[] rewardMinutes = [5, 10, 30, 60];

    /// <summary>The number of gifts for time spent in the game.</summary>
    public static int OnlineRewardCount => rewardMinutes.Length;

    /// <summary>Returns the player's total playing time. Set by <see cref="Init"/>.</summary>
    Func<TimeSpan> getPlayTime = () => TimeSpan.Zero;

    static int Now => TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.BestKnownDate);

    /// <summary>Index of the next gift; 4 once the player has had them all.</summary>
    public int OnlineRewardIndex
    {
        get => CryptoPrefs.GetInt(OnlineRewardKey);
        set => CryptoPrefs.SetInt(OnlineRewardKey, value);
    }

    /// <summary>Returns how long the player must have played for this gift. The index is clamped to the last gift.</summary>
    public static TimeSpan IndexTime(int index) =>
        TimeSpan.FromMinutes(rewardMinutes[Math.Clamp(index, 0, rewardMinutes.Length - 1)]);

    /// <summary>The time until the next gift; zero or less when it is due.</summary>
    public TimeSpan TimeToOnlineReward => IndexTime(OnlineRewardIndex) - getPlayTime();

    /// <returns>seconds until the shop's next advert; 0 if it is available now</returns>
    public int ShopVideoTime()
    {
        if (!int.TryParse(CryptoPrefs.GetString(ShopVideoKey), CultureInfo.InvariantCulture, out int last))
            return 0;

        // If the clock was ahead when the last advert was shown, its time is in the future and has to be corrected.
        int cooldownEnd = StoredDate.CorrectFutureStartSeconds(last, Now) + ShopCooldownSeconds;
        return Math.Clamp(cooldownEnd - Now, 0, ShopCooldownSeconds);
    }

    public void StartShopCooldown()
    {
        CryptoPrefs.SetString(ShopVideoKey, Now.ToString(CultureInfo.InvariantCulture));
        // Saved at once, so that restarting the game doesn't end the wait.
        CryptoPrefs.Save();
    }
}
