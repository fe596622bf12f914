namespace Skelmoor;

/// <summary>The smoke from an exhaust pipe of the bus.</summary>
public sealed class CarPartSmoke : Component
{
    FxBlackSmoke? smoke;

    /// <summary>The open end of the pipe, relative to the part.</summary>
    public Vector3 Offset { get; init; }

    public void StartSmoke(FxBlackSmoke.SmokeSettings settings)
    {
        smoke ??= FxBlackSmoke.Template.Create(Object, Offset).Require<FxBlackSmoke>();
        smoke.Setup(settings);
        smoke.IsPlaying = true;
    }

    /// <summary>Stops emitting smoke. Existing smoke drifts away.</summary>
    public void StopSmoke()
    {
        if (smoke != null)
            smoke.IsPlaying = false;
    }
}
