using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Where the services get the seeds from which they make up other players.</summary>
public static class ServiceDice
{
    static Random? own;

    /// <summary>Tools and tests bring their own.</summary>
    public static Random Seeds
    {
        get => own ?? Luck.Shared;
        set => own = value;
    }
}
