using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Adverts for the same thing: after some in a row there is a pause.</summary>
/// <param name="items">begins the names of its saved items</param>
public sealed class AdvertRow(string items, Func<int> longest, Func<TimeSpan> pause)
{
    DateTime pauseStart;
    int watched;

    public TimeSpan GetPauseLeft(DateTime now)
    {
        var left = StoredDate.Begin(ref pauseStart, now) - now + pause();
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    /// <summary>One more was watched to its end.</summary>
    public void Count(DateTime now)
    {
        if (++watched >= longest())
            (watched, pauseStart) = (0, now);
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
