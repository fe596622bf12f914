using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Provides the seeds from which the services simulate other players.</summary>
public static class ServiceDice
{
    static Random? own;

    /// <summary>Tools and tests set their own, so that they always get the same players.</summary>
    public static Random Seeds
    {
        get => own ?? GameRandom.Shared;
        set => own = value;
    }
}
