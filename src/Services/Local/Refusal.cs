using System.Diagnostics.CodeAnalysis;
using System.Net;

namespace Skelmoor.Services;

/// <summary>Aborts a request to a service. The caller receives the message, and all changes are discarded.</summary>
public class Refusal(HttpStatusCode code, string message) : Exception(message)
{
    public HttpStatusCode Code => code;

    public static void Unless([DoesNotReturnIf(false)] bool isRight, string message, HttpStatusCode code = HttpStatusCode.BadRequest)
    {
        if (!isRight)
            throw new Refusal(code, message);
    }
}
