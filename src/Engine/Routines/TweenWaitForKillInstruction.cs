using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>
/// Waits until the tween has ended or was killed. When the scene object is missing, gone or inactive, it kills the tween itself. It uses
/// the tween's one kill callback.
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
