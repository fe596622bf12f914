namespace Skelmoor;

/// <summary>
/// Moves the body of a vehicle over its wheels: a running engine rocks it, a touch or a hit makes it bounce, a change makes it jump. After
/// each the body returns to where it was when this object was made.
/// </summary>
public sealed class CarLayersEffects(SceneObject noJump, SceneObject back, SceneObject middle, SceneObject front, SceneObject holder)
{
    /// <summary>The speed at which the moves of a rocking body are played.</summary>
    const float RockingPace = 0.2f;

    readonly Vector3 originBack = back.Position, originMiddle = middle.Position, originFront = front.Position;
    Vector2 bodyOffset;
    Sequence? roll;
    Sequence? jump;
    bool isKilled;

    /// <summary>Raises the body by this many units, the far layer by one more and the near one by one less.</summary>
    public void SetRollToDown(int offsetY)
    {
        if (isKilled)
            return;
        back.Position = originBack + new Vector3(0, offsetY + 1, 0);
        middle.Position = originMiddle + new Vector3(0, offsetY, 0);
        front.Position = originFront + new Vector3(0, offsetY - 1, 0);
    }

    /// <summary>Rocks the body, as a running engine does.</summary>
    /// <param name="loops">how often, a second each; -1 is for ever</param>
    public void StartRolling(int loops)
    {
        if (isKilled)
            return;
        StopRolling();
        StraightenLayers();
        var rocking = new Sequence();
        Swing(rocking, front, originFront.Y, 1, 0.05f, 0.1f, 0.05f);
        Swing(rocking, back, originBack.Y, -1, 0.05f, 0.1f, 0.05f);
        Roll(rocking.Repeat(loops).AtSpeed(RockingPace));
    }

    /// <summary>Lets the body bounce once, unless it moves already.</summary>
    public void StartRollingTouch()
    {
        if (isKilled || roll != null || jump != null)
            return;
        SetRollToDown(0);
        var bounce = new Sequence();
        Swing(bounce, front, originFront.Y, -1, 0.06f, 0.15f, 0.1f);
        Swing(bounce, back, originBack.Y, 1, 0.06f, 0.15f, 0.1f);
        Roll(bounce);
    }

    /// <summary>Moves a layer up by this way, as far below its rest, and back. With a negative way it goes down first.</summary>
    static void Swing(Sequence into, SceneObject layer, float rest, float way, float secondsThere, float secondsAcross, float secondsBack)
    {
        into.Insert(0, layer.TweenY(rest + way, secondsThere).Eased(Ease.Linear));
        into.Insert(secondsThere, layer.TweenY(rest - way, secondsAcross).Eased(Ease.Linear));
        into.Insert(secondsThere + secondsAcross, layer.TweenY(rest, secondsBack).Eased(Ease.Linear));
    }

    void Roll(Sequence motion)
    {
        roll = motion;
        motion.TiedTo(holder).OnKill(() =>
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

    /// <summary>Lets the body jump up and settle. The wheels stay where they are.</summary>
    public void Jump()
    {
        if (isKilled || jump != null)
            return;
        StopRolling();
        var motion = new Sequence()
            .Append(Lift(4, 0.1f).Eased(Ease.OutCirc))
            .Append(Lift(-2, 0.2f).Eased(Ease.OutCubic))
            .Append(Lift(0, 0.2f).Eased(Ease.OutCubic));
        jump = motion;
        motion.TiedTo(holder).OnKill(() =>
        {
            if (!isKilled)
                SetCorpseOffset(GetCorpseOffset(x: true), 0);
            jump = null;
        });
    }

    Motion Lift(float goal, float seconds) =>
        Motion.To(() => GetCorpseOffset(x: false), value => SetCorpseOffset(GetCorpseOffset(x: true), value), goal, seconds);

    /// <summary>Moves the body away from its place over the wheels by this much.</summary>
    public void SetCorpseOffset(float x, float y)
    {
        if (isKilled)
            return;
        var change = new Vector3(x, y, 0) - new Vector3(bodyOffset, 0);
        holder.Position += change;
        noJump.Position -= change;
        bodyOffset = new Vector2(x, y);
    }

    /// <summary>Returns how far the body is from its place over the wheels: along the road if x is true, else upwards.</summary>
    public float GetCorpseOffset(bool x)
    {
        if (!isKilled)
            return x ? bodyOffset.X : bodyOffset.Y;
        Log.Error("Shouldn't GetCorpse offset after CarLayersEffects killed");
        return 0;
    }

    /// <summary>Ends every movement, and puts the body back at once.</summary>
    public void PutBack()
    {
        jump?.Kill();
        StopRolling();
        StraightenLayers();
        SetCorpseOffset(0, 0);
    }

    /// <summary>Stops all effects for good: the picture is about to go.</summary>
    public void Kill()
    {
        isKilled = true;
        roll?.Kill();
        jump?.Kill();
    }
}
