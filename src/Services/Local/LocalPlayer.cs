using System.Net;
using System.Security.Cryptography;

namespace Skelmoor.Services;

/// <summary>This machine's only player, created at the first start. Also checks identity proofs for the other services.</summary>
public sealed class LocalPlayer
{
    static readonly ServiceStore<LocalPlayer> store = new("player");

    /// <summary>The player, and the file that he was read from. Tests and tools use several files.</summary>
    static (string Path, LocalPlayer Player)? cachedPlayer;

    public static LocalPlayer Instance
    {
        get
        {
            if (cachedPlayer?.Path != store.Path)
                cachedPlayer = (store.Path, GetOrCreate());

            return cachedPlayer.Value.Player;
        }
    }

    public string Id { get; set; } = "";

    /// <summary>The signature in Base64, like the salt.</summary>
    public string Signature { get; set; } = "";
    public string Salt { get; set; } = "";

    /// <summary>When the player was created, in milliseconds since 1970.</summary>
    public ulong Timestamp { get; set; }

    bool IsCreated => Id != "" && Signature != "" && Salt != "";

    /// <exception cref="ServiceException">401: wrong player or proof</exception>
    public static void Check(string? id, string? signature, string? salt)
    {
        bool isValid = id == Instance.Id && Secrets.AreEqual(signature, Instance.Signature) && Secrets.AreEqual(salt, Instance.Salt);
        ServiceException.ThrowUnless(isValid, "The proof is wrong.", HttpStatusCode.Unauthorized);
    }

    static LocalPlayer GetOrCreate()
    {
        try
        {
            var player = store.GetState();
            return player.IsCreated ? player : store.Update((blank, now) => blank.Initialize(now));
        }
        catch (ServiceException)
        {
            // The game must start even if the disk fails; this player then lasts until it is closed.
            return new LocalPlayer().Initialize(ServiceClock.Now);
        }
    }

    LocalPlayer Initialize(int now)
    {
        Id = "P" + RandomNumberGenerator.GetHexString(16, lowercase: true);
        Signature = Secrets.Create();
        Salt = Secrets.Create();
        Timestamp = (ulong)now * 1000;
        return this;
    }
}
