using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Collects garbage after something large was released, but keeps textures, which are shared. Requests in consecutive frames are combined
/// and run a frame after the last one.
/// </summary>
public sealed class RuntimeAssetUtils(Component host)
{
    RoutineHandle? coUnloadAssets;
    bool isPendingCollect;

    /// <summary>Collects garbage in the next frame, if the flag is set. Unloads nothing.</summary>
    public void UnloadUnusedAssetsInNextFrame(bool doGarbageCollect)
    {
        if (!host.Exists())
            return;

        Timing.KillAndNull(ref coUnloadAssets);
        isPendingCollect |= doGarbageCollect;
        coUnloadAssets = host.RunRoutineOnSceneObject(CoUnloadUnusedAssetsInNextFrame(), Segment.Realtime);
    }

    IEnumerator<float> CoUnloadUnusedAssetsInNextFrame()
    {
        yield return Timing.WaitForFrame;
        if (isPendingCollect)
            GC.Collect();

        isPendingCollect = false;
        coUnloadAssets = null;
    }
}
