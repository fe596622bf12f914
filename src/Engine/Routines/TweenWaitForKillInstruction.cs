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

    /// <param name="sceneObject">the owner of the waiting routine; null if it has none</param>
    public TweenWaitForKillInstruction(Tween tween, SceneObject? sceneObject)
    {
        this.sceneObject = sceneObject;
        tween.OnKill(() => this.tween = null);
        this.tween = tween.Alive ? tween : null;
    }

    /// <summary>Whether the tween has ended. Routines check this in every frame, so this is also where the tween is killed.</summary>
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
