using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Limits how many adverts of one kind can be watched in a row before a pause.</summary>
/// <param name="keyPrefix">prefix of the saved items' names</param>
public sealed class AdvertCooldown(string keyPrefix, Func<int> maxInRow, Func<TimeSpan> pause)
{
    DateTime pauseStart;
    int watchedCount;

    public TimeSpan GetPauseLeft(DateTime now)
    {
        var pauseEnd = StoredDate.CorrectFutureStart(ref pauseStart, now) + pause();
        return pauseEnd > now ? pauseEnd - now : TimeSpan.Zero;
    }

    /// <summary>Counts an advert that was watched to the end. The last one in a row starts the pause.</summary>
    public void RegisterWatchedAdvert(DateTime now)
    {
        watchedCount++;
        if (watchedCount < maxInRow())
            return;

        watchedCount = 0;
        pauseStart = now;
    }

    public void OnSave(ISaver saverServer)
    {
        saverServer.SaveItem(keyPrefix + "cooldownStartTime", pauseStart);
        saverServer.SaveItem(keyPrefix + "viewCounter", watchedCount);
    }

    public void OnLoad(ILoader loaderServer)
    {
        pauseStart = loaderServer.LoadItem(keyPrefix + "cooldownStartTime", DateTime.MinValue);
        watchedCount = loaderServer.LoadItem(keyPrefix + "viewCounter", 0);
    }
}
