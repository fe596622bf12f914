using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Limits how many adverts of one kind can be watched in a row before a pause.</summary>
/// <param name="items">prefix of the saved items' names</param>
public sealed class AdvertRow(string items, Func<int> longest, Func<TimeSpan> pause)
{
    DateTime pauseStart;
    int watched;

    public TimeSpan GetPauseLeft(DateTime now)
    {
        var left = StoredDate.Begin(ref pauseStart, now) - now + pause();
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    /// <summary>Counts an advert that was watched to the end. The last one in a row starts the pause.</summary>
    public void Count(DateTime now)
    {
        watched++;
        if (watched < longest())
            return;
        watched = 0;
        pauseStart = now;
    }

    public void OnSave(ISaver saverServer)
    {
        saverServer.SaveItem(items + "cooldownStartTime", pauseStart);
        saverServer.SaveItem(items + "viewCounter", watched);
    }

    public void OnLoad(ILoader loaderServer)
    {
        pauseStart = loaderServer.LoadItem(items + "cooldownStartTime", DateTime.MinValue);
        watched = loaderServer.LoadItem(items + "viewCounter", 0);
    }
}
