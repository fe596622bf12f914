using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor.WebConfig;

/// <summary>Reads a table that was saved in an earlier run.</summary>
public sealed class ConfigRetrieverFile(string path, bool isCrypted) : ConfigRetriever
{
    public override void Retrieve(Action<RetrieveResult, string?> onComplete)
    {
        var (result, error) = Read();
        onComplete(result, error);
    }

    (RetrieveResult, string?) Read()
    {
        try
        {
            bool isValid = Decode(File.ReadAllBytes(path), isCrypted ? Packing.Scrambled : Packing.Plain);
            return isValid ? (RetrieveResult.Success, null) : (RetrieveResult.Failed, "ConfigRetrieverFile failed");
        }
        catch (FileNotFoundException)
        {
            return (RetrieveResult.NotFound, "Config file not found: " + path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            string message = "ConfigRetrieverFile.Retrieve exception: " + error.Message;
            Log.Warning(message);
            return (RetrieveResult.Failed, message);
        }
    }
}

/// <summary>Gets a table from a service. Calls back in a later frame.</summary>
public abstract class OnlineConfigRetriever(Packing packing) : ConfigRetriever
{
    bool isRunning;

    /// <summary>The bytes as they were received.</summary>
    public byte[]? WWWBytes { get; private set; }

    public override float Progress => Dictionary == null ? 0 : 1;

    public override void Retrieve(Action<RetrieveResult, string?> onComplete)
    {
        if (isRunning)
            throw new InvalidOperationException("www != null");

        isRunning = true;
        Game.Instance.RunRoutineOnSceneObject(CoRetrieve(onComplete), Segment.Realtime);
    }

    /// <summary>What precedes the error of a failed download.</summary>
    protected virtual string ErrorPrefix => "";

    protected abstract IEnumerator<float> CoFetch(Download download);

    IEnumerator<float> CoRetrieve(Action<RetrieveResult, string?> onComplete)
    {
        var download = new Download();
        yield return Timing.WaitFor(CoFetch(download));
        isRunning = false;
        WWWBytes = download.Bytes;
        if (WWWBytes != null && Decode(WWWBytes, packing))
            onComplete(RetrieveResult.Success, null);
        else
            onComplete(RetrieveResult.Failed, download.Error == null ? GetType().Name + " failed" : ErrorPrefix + download.Error);
    }
}

/// <summary>Downloads a scrambled table.</summary>
public sealed class ConfigRetrieverWeb(string address, TimeSpan timeout) : OnlineConfigRetriever(Packing.Scrambled)
{
    protected override IEnumerator<float> CoFetch(Download download)
    {
        Log.Info($"ConfigRetrieverWeb.CoRetrieve {address}...");
        return download.CoGet(address, timeout);
    }
}

/// <summary>Gets the current table from a cloud function.</summary>
public sealed class ConfigRetrieverAwsLambda(string function, TimeSpan timeout) : OnlineConfigRetriever(Packing.Packed)
{
    protected override string ErrorPrefix => "Download config failed:\n";

    protected override IEnumerator<float> CoFetch(Download download)
    {
        // The mode keeps keys with a suffix for other builds, because the game chooses among them itself.
        var request = new JsonObject { ["CommandName"] = "GetGzippedConfig", ["Mode"] = "DevKeepSuffix", ["Project"] = "Korv" };
        return download.CoCall(logTag: "DownloadConfig", function, alias: "live", request, timeout);
    }
}
