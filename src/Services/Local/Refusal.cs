using System.Diagnostics.CodeAnalysis;
using System.Net;

namespace Skelmoor.Services;

/// <summary>Ends a service's work on a request. The caller is told what was wrong, and nothing has changed.</summary>
public class Refusal(HttpStatusCode code, string message) : Exception(message)
{
    public HttpStatusCode Code => code;

    public static void Unless([DoesNotReturnIf(false)] bool isRight, string message, HttpStatusCode code = HttpStatusCode.BadRequest)
    {
        if (!isRight)
            throw new Refusal(code, message);
    }
}
