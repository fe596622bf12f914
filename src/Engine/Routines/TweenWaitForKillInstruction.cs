using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>
/// Waits until the tween has ended or was killed. Kills the tween itself if the scene object is null, destroyed or inactive. Uses the
/// tween's only kill callback.
/// </summary>
public sealed class TweenWaitForKillInstruction : IOperation
{
    readonly SceneObject? sceneObject;

    /// <summary>Null once the tween has ended or was killed.</summary>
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
            bool isObjectActive = sceneObject is { ActiveInTree: true, Destroyed: false };
            if (!isObjectActive)
                tween?.Kill();

            return tween == null;
        }
    }
}
