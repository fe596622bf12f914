using System.Diagnostics.CodeAnalysis;
using System.Net;

namespace Skelmoor.Services;

/// <summary>Aborts a request to a service. The caller receives the message, and all changes are discarded.</summary>
public class ServiceException(HttpStatusCode code, string message) : Exception(message)
{
    public HttpStatusCode Code => code;

    public static void ThrowUnless([DoesNotReturnIf(false)] bool condition, string message, HttpStatusCode code = HttpStatusCode.BadRequest)
    {
        if (!condition)
            throw new ServiceException(code, message);
    }
}
