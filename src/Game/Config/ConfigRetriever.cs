using System.Text.Json;
using Skelmoor.Crypt;
using Skelmoor.Services;

namespace Skelmoor.WebConfig;

public enum RetrieveResult { Success, Failed, NotFound }

/// <summary>How a table's JSON is stored or sent: plain, compressed, or compressed and then scrambled.</summary>
public enum Packing { Plain, Packed, Scrambled }

/// <summary>Gets a configuration table from the game's own files, a backup or a service.</summary>
public abstract class ConfigRetriever
{
    /// <summary>The table; null until it is retrieved.</summary>
    public ConfigValues? Dictionary { get; private set; }

    /// <summary>The table's JSON; null until it is retrieved.</summary>
    public byte[]? Json { get; private set; }

    /// <summary>How much has been fetched, from 0 to 1.</summary>
    public virtual float Progress => 0;

    /// <summary>Gets the table. Calls back once, immediately or later, with an error if it failed.</summary>
    public abstract void Retrieve(Action<RetrieveResult, string?> onComplete);

    /// <summary>Reads a table from these bytes. Returns false if they are invalid, which is logged.</summary>
    protected bool Decode(byte[] bytes, Packing packing = Packing.Plain)
    {
        try
        {
            byte[] json = packing switch
            {
                Packing.Packed => Download.Unpack(new MemoryStream(bytes)),
                Packing.Scrambled => Download.Unpack(new CryptStream(new MemoryStream(bytes), CryptMode.Decrypt, WebConfigLoader.XorKey)),
                _ => bytes,
            };
            Dictionary = ConfigValues.Read(json, new ConfigReport());
            Json = json;

            return true;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or InvalidDataException)
        {
            string kind = packing == Packing.Scrambled ? "Crypted" : "Uncrypted";
            Log.Warning($"GetJsonFrom{kind}Stream error: {error.Message}");
            return false;
        }
    }
}

/// <summary>Reads the game's own table.</summary>
public sealed class ConfigRetrieverAsset(string address) : ConfigRetriever
{
    public override void Retrieve(Action<RetrieveResult, string?> onComplete)
    {
        if (!Assets.HasFile(address))
        {
            string message = $"The text resource '{address}' is missing";
            Log.Warning(message);
            onComplete(RetrieveResult.Failed, message);
            return;
        }

        if (Decode(Assets.ReadBytes(address)))
            onComplete(RetrieveResult.Success, null);
        else
            onComplete(RetrieveResult.Failed, "ConfigRetrieverAsset failed");
    }
}
