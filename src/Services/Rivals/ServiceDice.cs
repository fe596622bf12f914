namespace Skelmoor.Services;

/// <summary>Where the services get the seeds from which they make up other players.</summary>
public static class ServiceDice
{
    /// <summary>Tools and tests bring their own.</summary>
    public static Random Seeds { get; set; } = Random.Shared;
}
