using System.Text.Json;

namespace Skelmoor.WebConfig;

public enum RetrieveResult { Success, Failed, NotFound }

/// <summary>A place that a configuration comes from.</summary>
public abstract class ConfigRetriever
{
    /// <summary>None until it is retrieved.</summary>
    public ConfigValues? Dictionary { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public virtual float Progress => 0;

    /// <summary>Reports once, at once or later, with a text if it failed.</summary>
    public abstract void Retrieve(Action<RetrieveResult, string?> onComplete);

    /// <summary>False if this is no configuration, which is logged.</summary>
    protected bool Decode(ReadOnlySpan<byte> json)
    {
        try
        {
            Dictionary = ConfigValues.Read(json, new ConfigReport());
            return true;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            Log.Warning("GetJsonFromUncryptedStream error: " + error.Message);
            return false;
        }
    }
}

/// <summary>The table that the game brings along.</summary>
public sealed class ConfigRetrieverAsset(string address) : ConfigRetriever
{
    public override void Retrieve(Action<RetrieveResult, string?> onComplete)
    {
        if (!Assets.Has(address))
        {
            string missing = $"The text resource '{address}' is missing";
            Log.Warning(missing);
            onComplete(RetrieveResult.Failed, missing);
            return;
        }
        bool isGood = Decode(Assets.ReadBytes(address));
        onComplete(isGood ? RetrieveResult.Success : RetrieveResult.Failed, isGood ? null : "ConfigRetrieverAsset failed");
    }
}
