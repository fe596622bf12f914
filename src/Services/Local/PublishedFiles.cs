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

    const string VariantEnding = ".cfg";

    public static string Folder => Path.Combine(ServicesFolder.Path, "published");

    /// <summary>Whether this is a valid file name on every system, and doesn't lead to another folder.</summary>
    public static bool IsPlainName(string name) =>
        name.Length is > 0 and <= 100 && name[0] != '.' && name.All(static it => char.IsAsciiLetterOrDigit(it) || it is '.' or '-' or '_');

    internal static void Serve()
    {
        ServiceHosts.Serve(Host, Answer);
        CloudFunctions.Serve(ConfigFunction, static request => Pack(request, "CommandName", "GetGzippedConfig", "primarydata.json"));
        CloudFunctions.Serve(TextsFunction, static request => Pack(request, "Cmd", "GetGzippedL10n", "localization.json"));
    }

    static ServiceAnswer Answer(ServiceRequest request)
    {
        try
        {
            return (request.Method, request.Address.AbsolutePath) switch
            {
                ("POST", "/dev/ab-config" or "/prod/ab-config") => ServiceAnswer.Ok(DrawVariant(ServiceJson.ReadObject(request.Body))),
                ("GET", var path) => new ServiceAnswer(200, Read(path[1..])),
                _ => throw new Refusal(HttpStatusCode.MethodNotAllowed, "That isn't answered here."),
            };
        }
        catch (Refusal refusal)
        {
            return ServiceAnswer.Ok(refusal.Message) with { Code = (int)refusal.Code, Error = refusal.Code.ToString() };
        }
    }

    /// <summary>Chooses one of the files "1.2.3-NAME.cfg" for version 1.2.3 at random.</summary>
    static string DrawVariant(JsonObject request)
    {
        string version = $"{request["AppVersion"]}";
        Refusal.Unless(IsPlainName(version), "The version is missing.");
        string[] variants = Directory.Exists(Folder) ? Directory.GetFiles(Folder, $"{version}-*{VariantEnding}") : [];
        Refusal.Unless(variants.Length > 0, "There is no variant.", HttpStatusCode.NotFound);
        string file = Path.GetFileName(variants[Luck.Shared.Next(variants.Length)]);
        string name = file[(version.Length + 1)..^VariantEnding.Length];
        return new JsonObject { ["url"] = $"https://{Host}/{file}", ["name"] = name }.ToJsonString();
    }

    static byte[] Pack(JsonObject request, string commandName, string command, string file)
    {
        Refusal.Unless($"{request[commandName]}" == command, "The command is unknown.");
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(Read(file));
        return packed.ToArray();
    }

    static byte[] Read(string name)
    {
        string path = Path.Combine(Folder, name);
        Refusal.Unless(IsPlainName(name) && File.Exists(path), $"{name} isn't published.", HttpStatusCode.NotFound);
        return File.ReadAllBytes(path);
    }
}
