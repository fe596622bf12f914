namespace Skelmoor;

/// <summary>A picture on a unit's body that shows an effect: frost, poison, flames, fury. It grows in and fades out.</summary>
public sealed class BodyEffect : Component, ILateFrameHandler
{
    /// <summary>Each is an animation state of the figure "fxAilment".</summary>
    public enum Kind { Slow, Stun, Poison, Shield, Blaze, Fury }

    const float GrowSeconds = 0.15f, FadeSeconds = 0.25f;

    /// <summary>Distance from the neck to the flames on the head of a unit of average size.</summary>
    const float FlameOffsetY = 9;

    /// <summary>The burning body that the flames follow; null for all other effects.</summary>
    Animator? burningBody;

    /// <summary>The unit's size compared with an average one.</summary>
    float size;

    /// <summary>Whether the effect is hidden to reduce clutter.</summary>
    public bool IsHidden
    {
        get => !Object.Require<FigureRenderer>().Visible;
        set => Object.Require<FigureRenderer>().Visible = !value;
    }

    /// <param name="body">the picture that gets the effect</param>
    public static BodyEffect Create(Animator body, Kind kind)
    {
        // Flames and shields are drawn behind the unit, so that its face stays visible.
        float depth = kind is Kind.Blaze or Kind.Shield ? 0.005f : -0.005f;
        string name = kind.ToString();
        var container = new SceneObject(name, body.Object.Parent) { Position = new Vector3(0, 0, depth), Scale = new Vector2(0.5f) };
        var animator = container.Add(new Animator { Figure = Figures.Get("fxAilment") });
        // Starts anywhere in the clip, so that the effects on several units don't move in step.
        animator.Play(ClipData.Hash(name), normalizedTime: GameRandom.Shared.NextSingle());
        container.Add<FigureRenderer>();

        float size = body.Figure.BarHeight / CreaturesOffsets.NormalHeight;
        container.TweenScale(size, GrowSeconds).WithEase(Ease.OutBack);
        return container.Add(new BodyEffect { size = size, burningBody = kind == Kind.Blaze ? body : null });
    }

    /// <summary>Keeps flames on the unit's head when it ducks or falls.</summary>
    public void OnLateFrame()
    {
        // The position of a joint is where it turns: the head's is at the neck.
        if (burningBody?.FindJointPosition("head") is { } neck)
            Object.WorldPosition = new Vector3(neck.X, neck.Y + FlameOffsetY * size, Object.WorldDepth);
    }

    public void FadeOut() => Object.Require<FigureRenderer>().TweenAlpha(0, FadeSeconds).OnComplete(Object.Destroy);
}
