namespace Skelmoor;

/// <summary>The smoke that comes out of a part.</summary>
public sealed class CarPartSmoke : Component
{
    FxBlackSmoke? smoke;

    public Vector3 Offset { get; init; }

    public void StartSmoke(FxBlackSmoke.SmokeSettings settings)
    {
        smoke ??= FxBlackSmoke.Template.Make(Object, Offset).Require<FxBlackSmoke>();
        smoke.Setup(settings);
        smoke.IsPlaying = true;
    }

    /// <summary>Makes no more smoke. What is in the air drifts away.</summary>
    public void StopSmoke()
    {
        if (smoke != null)
            smoke.IsPlaying = false;
    }
}
