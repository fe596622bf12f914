namespace Skelmoor;

/// <summary>
/// Animates the body of a vehicle above its wheels: it rocks with the engine running, bounces after a touch or hit, and jumps after a
/// change. Then it returns to its original position. "Corpse" in the names of members is this body.
/// </summary>
/// <param name="wheels">stay on the road when the body moves</param>
/// <param name="holder">contains the wheels and the three layers of the body</param>
public sealed class CarLayersEffects(SceneObject wheels, SceneObject back, SceneObject middle, SceneObject front, SceneObject holder)
{
    /// <summary>The playback speed of the rocking animation.</summary>
    const float RockingSpeed = 0.2f;

    readonly Vector3 originBack = back.Position, originMiddle = middle.Position, originFront = front.Position;
    Vector2 bodyOffset;

    // The running animations: the body rocks or bounces (roll), or jumps.
    Sequence? roll;
    Sequence? jump;

    bool isKilled;

    /// <summary>
    /// Places the body this many units above its rest position, with its far layer one unit higher and its near layer one lower.
    /// </summary>
    public void SetRollToDown(int offsetY)
    {
        if (isKilled)
            return;

        back.Position = originBack + new Vector3(0, offsetY + 1, 0);
        middle.Position = originMiddle + new Vector3(0, offsetY, 0);
        front.Position = originFront + new Vector3(0, offsetY - 1, 0);
    }

    /// <summary>Rocks the body like a running engine.</summary>
    /// <param name="loops">the number of loops, of one second each; -1 for endless</param>
    public void StartRolling(int loops)
    {
        if (isKilled)
            return;

        StopRolling();
        StraightenLayers();

        var rocking = new Sequence();
        Swing(rocking, front, originFront.Y, distance: 1, secondsThere: 0.05f, secondsAcross: 0.1f, secondsBack: 0.05f);
        Swing(rocking, back, originBack.Y, distance: -1, secondsThere: 0.05f, secondsAcross: 0.1f, secondsBack: 0.05f);
        Roll(rocking.WithLoops(loops).WithTimeScale(RockingSpeed));
    }

    /// <summary>Bounces the body once, unless it is already moving.</summary>
    public void StartRollingTouch()
    {
        if (isKilled || roll != null || jump != null)
            return;

        SetRollToDown(offsetY: 0);
        var bounce = new Sequence();
        Swing(bounce, front, originFront.Y, distance: -1, secondsThere: 0.06f, secondsAcross: 0.15f, secondsBack: 0.1f);
        Swing(bounce, back, originBack.Y, distance: 1, secondsThere: 0.06f, secondsAcross: 0.15f, secondsBack: 0.1f);
        Roll(bounce);
    }

    /// <summary>
    /// Moves a layer up by this distance, then the same distance below its rest position, and back. A negative distance starts downwards.
    /// </summary>
    static void Swing(
        Sequence sequence, SceneObject layer, float restY, float distance, float secondsThere, float secondsAcross, float secondsBack)
    {
        sequence.Insert(0, layer.TweenY(restY + distance, secondsThere).WithEase(Ease.Linear));
        sequence.Insert(secondsThere, layer.TweenY(restY - distance, secondsAcross).WithEase(Ease.Linear));
        sequence.Insert(secondsThere + secondsAcross, layer.TweenY(restY, secondsBack).WithEase(Ease.Linear));
    }

    void Roll(Sequence motion)
    {
        roll = motion;
        motion.LinkedTo(holder).OnKill(() =>
        {
            StraightenLayers();
            if (roll == motion)
                roll = null;
        });
    }

    void StraightenLayers()
    {
        if (isKilled)
            return;

        back.Position = originBack;
        middle.Position = originMiddle;
        front.Position = originFront;
    }

    public void StopRolling() => roll?.Kill();

    /// <summary>Makes the body jump. The wheels stay in place.</summary>
    public void Jump()
    {
        if (isKilled || jump != null)
            return;

        StopRolling();

        var motion = new Sequence()
            .Append(Lift(offsetY: 4, 0.1f).WithEase(Ease.OutCirc))
            .Append(Lift(offsetY: -2, 0.2f).WithEase(Ease.OutCubic))
            .Append(Lift(offsetY: 0, 0.2f).WithEase(Ease.OutCubic));
        jump = motion;
        motion.LinkedTo(holder).OnKill(() =>
        {
            if (!isKilled)
                SetCorpseOffset(GetCorpseOffset(isHorizontal: true), y: 0);

            jump = null;
        });
    }

    Tweener Lift(float offsetY, float seconds)
    {
        return Tweener.To(() => GetCorpseOffset(isHorizontal: false), SetOffsetY, offsetY, seconds);

        void SetOffsetY(float y) => SetCorpseOffset(GetCorpseOffset(isHorizontal: true), y);
    }

    /// <summary>Offsets the body from its position above the wheels.</summary>
    public void SetCorpseOffset(float x, float y)
    {
        if (isKilled)
            return;

        var change = new Vector3(x, y, 0) - new Vector3(bodyOffset, 0);
        // The wheels are children of the holder, so they are moved back.
        holder.Position += change;
        wheels.Position -= change;
        bodyOffset = new Vector2(x, y);
    }

    /// <summary>Returns the horizontal or the vertical part of the body's offset from its position above the wheels.</summary>
    public float GetCorpseOffset(bool isHorizontal)
    {
        if (!isKilled)
            return isHorizontal ? bodyOffset.X : bodyOffset.Y;

        Log.Error("Shouldn't GetCorpse offset after CarLayersEffects killed");
        return 0;
    }

    /// <summary>Stops all animations, and resets the body immediately.</summary>
    public void Reset()
    {
        jump?.Kill();
        StopRolling();
        StraightenLayers();
        SetCorpseOffset(0, 0);
    }

    /// <summary>Stops all effects permanently, before the picture is removed.</summary>
    public void Kill()
    {
        isKilled = true;
        roll?.Kill();
        jump?.Kill();
    }
}
