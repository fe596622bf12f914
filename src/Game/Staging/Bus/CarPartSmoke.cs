namespace Skelmoor;

public sealed class CarPartSmoke : Component
{
    FxBlackSmoke? smoke;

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
