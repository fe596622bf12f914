/*
 * Answers requests from a folder on this machine in two ways. Start registers a host handler,
 * which picks a random variant for a POST and returns a file's bytes for a GET, and two cloud
 * functions, which return one fixed file each, gzipped. A variant's answer holds a URL on the same
 * host, so the caller's next GET comes back to Handle. File contents all pass through Read, which
 * checks the name first.
 */
using Skelmoor.Engine;
using System.IO.Compression;
using System.Net;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>
/// Serves files from the services' "published" folder: a newer configuration, newer texts, and test variants of the configuration.
/// </summary>
public static class PublishedFiles
{
    public const string Host = "files";
    public const string ConfigFunction = "GoogleDocsCfgToJson", TextsFunction = "korv-l10n";

    const string VariantExtension = ".cfg";

    public static string Folder => Path.Combine(ServicesFolder.Path, "published");

    /// <summary>Whether this is a valid file name on every system, and doesn't lead to another folder.</summary>
    public static bool IsSafeFileName(string name) =>
        name.Length is > 0 and <= 100 && name[0] != '.' && name.All(it => char.IsAsciiLetterOrDigit(it) || it is '.' or '-' or '_');

    internal static void Start()
    {
        ServiceHosts.Register(Host, Handle);
        CloudFunctions.Register(ConfigFunction, request => GetGzippedFile(request, "CommandName", "GetGzippedConfig", "primarydata.json"));
        CloudFunctions.Register(TextsFunction, request => GetGzippedFile(request, "Cmd", "GetGzippedL10n", "localization.json"));
    }

    static RawResponse Handle(ServiceRequest request)
    {
        try
        {
            return (request.Method, request.Address.AbsolutePath) switch
            {
                ("POST", "/dev/ab-config" or "/prod/ab-config") => RawResponse.Ok(GetRandomVariant(ServiceJson.ReadObject(request.Body))),
                ("GET", var path) => new RawResponse(200, Read(path[1..])),
                _ => throw new ServiceException(HttpStatusCode.MethodNotAllowed, "Unsupported request."),
            };
        }
        catch (ServiceException error)
        {
            return RawResponse.Ok(error.Message) with { Code = (int)error.Code, Error = error.Code.ToString() };
        }
    }

    /// <summary>Chooses one of the files "1.2.3-NAME.cfg" for version 1.2.3 at random.</summary>
    static string GetRandomVariant(JsonObject request)
    {
        string version = $"{request["AppVersion"]}";
        // A missing AppVersion becomes an empty text, which fails this check. It also keeps
        // wildcards and path separators out of the search pattern below.
        ServiceException.ThrowUnless(IsSafeFileName(version), "The version is missing.");

        // Without the folder, GetFiles would throw; an empty array leads to the 404 instead.
        string[] variants = Directory.Exists(Folder) ? Directory.GetFiles(Folder, $"{version}-*{VariantExtension}") : [];
        ServiceException.ThrowUnless(variants.Length > 0, "There is no variant for this version.", HttpStatusCode.NotFound);

        string file = Path.GetFileName(variants.GetRandomElement());
        // For version "1.2.3" and file "1.2.3-blue.cfg", this skips 6 characters and drops the
        // last 4, leaving "blue".
        string name = file[(version.Length + 1)..^VariantExtension.Length];
        return new JsonObject { ["url"] = $"https://{Host}/{file}", ["name"] = name }.ToJsonString();
    }

    static byte[] GetGzippedFile(JsonObject request, string commandName, string command, string file)
    {
        ServiceException.ThrowUnless($"{request[commandName]}" == command, "The command is unknown.");
        using var packed = new MemoryStream();
        // The inner block has to end before ToArray, because disposing the gzip stream writes its
        // last bytes. ToArray still works on the closed memory stream.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(Read(file));

        return packed.ToArray();
    }

    static byte[] Read(string name)
    {
        string path = Path.Combine(Folder, name);
        // The name is checked before the disk is touched. A GET for "/" arrives as an empty name
        // and gets a 404, as does a path with a subfolder.
        ServiceException.ThrowUnless(IsSafeFileName(name) && File.Exists(path), $"{name} isn't published.", HttpStatusCode.NotFound);
        return File.ReadAllBytes(path);
    }
}
