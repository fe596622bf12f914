using System.Text;

namespace Skelmoor.Services;

/// <summary>An answer as it was received, before anything in it is parsed.</summary>
/// <param name="Code">the HTTP status; 0 if there was no answer</param>
public sealed record RawResponse(int Code, byte[] Body)
{
    /// <summary>Why there was no answer, or the name of an error status.</summary>
    public string? Error { get; init; }

    /// <summary>Set if a cloud function failed; the body then contains the details.</summary>
    public string? FunctionError { get; init; }

    /// <summary>The body as text; null if it is empty.</summary>
    public string? Text => Body.Length == 0 ? null : Encoding.UTF8.GetString(Body);

    public static RawResponse Ok(string text) => new(200, Encoding.UTF8.GetBytes(text));

    /// <summary>Returns the result of an unanswered request.</summary>
    public static RawResponse NoResponse(string error) => new(0, []) { Error = error };
}
