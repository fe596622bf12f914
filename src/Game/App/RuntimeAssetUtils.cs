using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Frees memory after something large was released. Requests that follow one another are met together, a frame after the last.
/// Pictures lie in textures that everything shares, so only the program's own memory is left to free.
/// </summary>
public sealed class RuntimeAssetUtils(Component beh)
{
    RoutineHandle? coUnloadAssets;
    bool isPendingCollect;

    public void UnloadUnusedAssetsInNextFrame(bool doGarbageCollect)
    {
        if (!beh.Exists())
            return;
        if (coUnloadAssets == null)
            isPendingCollect = false;
        Timing.KillAndNull(ref coUnloadAssets);
        isPendingCollect |= doGarbageCollect;
        coUnloadAssets = beh.RunRoutineOnSceneObject(CoUnloadUnusedAssetsInNextFrame(), Segment.Realtime);
    }

    IEnumerator<float> CoUnloadUnusedAssetsInNextFrame()
    {
        yield return Timing.WaitForFrame;
        if (isPendingCollect)
            GC.Collect();
        coUnloadAssets = null;
    }
}
