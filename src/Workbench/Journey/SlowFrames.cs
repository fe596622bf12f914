namespace Skelmoor.Workbench;

/// <summary>
/// How long the frames of a slow machine take: all equally long, except for some right after a scene or a screen has opened, which load
/// something.
/// </summary>
/// <param name="seconds">duration of the other frames</param>
/// <param name="dice">used for nothing else, so that the same seed still brings the same fights</param>
sealed class SlowFrames(double seconds, Dice dice)
{
    /// <summary>The number of frames that may load something, and the chance of each to do so.</summary>
    const int LoadingFrames = 3;
    const float LoadingChance = 0.5f;

    (SceneController?, CommonMenu?) lastPlace;
    int loadingFramesLeft;

    /// <summary>Returns the duration of the next frame, in seconds.</summary>
    public double GetNext()
    {
        var place = (Game.Instance.SceneController, MenuManager.Instance?.CurrentMenu);
        if (place != lastPlace)
            loadingFramesLeft = LoadingFrames;

        lastPlace = place;
        if (loadingFramesLeft == 0)
            return seconds;

        loadingFramesLeft--;
        return dice.Chance(LoadingChance) ? dice.Range(0.5f, 3) : seconds;
    }
}
