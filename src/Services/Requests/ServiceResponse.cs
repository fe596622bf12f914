namespace Skelmoor.Services;

/// <summary>The answer of any service, once read. The further members of a derived class are filled from it by name.</summary>
public abstract class ServiceResponse
{
    /// <summary>What went wrong; null on success.</summary>
    public string? Error { get; set; }

    /// <summary>The body of the answer as it was received, on errors too.</summary>
    public string? ResponseBody { get; set; }
}
