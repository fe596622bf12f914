using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>
/// Waits until the tween has ended or was killed. Kills the tween itself if the scene object is null, destroyed or inactive. Uses the
/// tween's only kill callback.
/// </summary>
public sealed class TweenWaitForKillInstruction : IOperation
{
    readonly SceneObject? sceneObject;
    Tween? tween;

    public TweenWaitForKillInstruction(Tween tween, SceneObject? sceneObject)
    {
        this.sceneObject = sceneObject;
        tween.OnKill(() => this.tween = null);
        this.tween = tween.Alive ? tween : null;
    }

    public bool IsDone
    {
        get
        {
            if (tween != null && sceneObject is not { ActiveInTree: true, Destroyed: false })
                tween.Kill();
            return tween == null;
        }
    }
}
