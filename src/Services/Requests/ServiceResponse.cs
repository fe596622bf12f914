namespace Skelmoor.Services;

/// <summary>A parsed answer from any service. Derived classes add members, which are filled by name.</summary>
public abstract class ServiceResponse
{
    /// <summary>What went wrong; null on success.</summary>
    public string? Error { get; set; }

    /// <summary>The body of the answer as received, even on errors.</summary>
    public string? ResponseBody { get; set; }
}
