namespace Skelmoor.Services;

/// <summary>What every service's answer comes to. The further members of a derived record are filled from the answer by name.</summary>
public abstract class ServiceResponse
{
    /// <summary>What went wrong; none on success.</summary>
    public string? Error { get; set; }

    /// <summary>The body of the answer as it was received, on errors too.</summary>
    public string? ResponseBody { get; set; }
}
