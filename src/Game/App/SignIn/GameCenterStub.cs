using System.Globalization;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor.Leaderboards;

/// <summary>A player who can sign in.</summary>
public class StubPlayerData(string playerId, string? playerName)
{
    public string PlayerId => playerId;

    /// <summary>The player's name; by default the name in the profile.</summary>
    public string PlayerName => playerName ?? Settings.Instance.PlayerName;

    public virtual string Description => PlayerId + " " + PlayerName;
}

/// <summary>The player service of this machine. Automatically signs in the player who was chosen last, or else the first one.</summary>
public sealed class GameCenterStub : IGameCenter
{
    public sealed class PlayerData(string playerId, string? alias, string? displayName,
        string publicKeyUrl, string signature, string salt, ulong timestamp)
        : StubPlayerData(playerId, alias)
    {
        public string LocalPlayerDisplayName => displayName ?? PlayerName;
        public IdentityVerificationSignature Signature => new(PlayerId, publicKeyUrl, signature, salt, timestamp);
    }

    /// <summary>The file that stores the chosen player.</summary>
    public const string FileName = "gc_logged_in.txt";

    public const float DefaultSignatureSeconds = 1;

    PlayerData? currentPlayer;

    public GameCenterStub()
    {
        var local = LocalPlayer.Instance;
        Players =
            [new PlayerData(local.Id, alias: null, displayName: null, "https://player/key", local.Signature, local.Salt, local.Timestamp)];
    }

    /// <summary>
    /// Shows these descriptions of players and reports the index of the chosen one, or -1. Null signs in without asking.
    /// </summary>
    public static Action<IReadOnlyList<string>, Action<int>>? Picker { get; set; }

    /// <summary>The players who can sign in: this machine's own one, and those that tests add.</summary>
    public List<PlayerData> Players { get; }

    public override bool IsAuthenticated => currentPlayer != null;
    public override string LocalPlayerId => currentPlayer?.PlayerId ?? "";
    public override string LocalPlayerAlias => currentPlayer?.PlayerName ?? "";
    public override string LocalPlayerDisplayName => currentPlayer?.LocalPlayerDisplayName ?? "";
    public override bool HasLoginView => !IsAuthenticated;

    /// <summary>
    /// Seconds until the player's signature is available, which some requests to the arena and to events need. Tests vary them, because
    /// screens change with the answer.
    /// </summary>
    public static float SignatureSeconds { get; set; } = DefaultSignatureSeconds;

    static string FilePath => Path.Combine(DataFolder.Path, FileName);

    public override void AuthenticateWithoutUI()
    {
        if (IsAuthenticated)
            return;

        int index = 0;
        if (File.Exists(FilePath))
            TryAccessFile(() => int.TryParse(File.ReadAllText(FilePath), CultureInfo.InvariantCulture, out index));

        if (Players.ElementAtOrDefault(index) is { } player)
            SignInAs(player);
    }

    public override void AuthenticateWithUI(Action? onCompleted)
    {
        if (!IsAuthenticated && Picker != null)
        {
            Picker([.. Players.Select(it => it.Description)], index => Choose(index, onCompleted));
            return;
        }

        AuthenticateWithoutUI();
        onCompleted?.Invoke();
    }

    void Choose(int index, Action? onCompleted)
    {
        if (Players.ElementAtOrDefault(index) is { } player)
        {
            TryAccessFile(() => File.WriteAllText(FilePath, index.ToString(CultureInfo.InvariantCulture)));
            SignInAs(player);
        }

        onCompleted?.Invoke();
    }

    public override void Logout()
    {
        if (!IsAuthenticated)
            return;

        Log.Info("GameCenterStub.Logout");
        TryAccessFile(() => File.Delete(FilePath));
        SignInAs(player: null);
    }

    void SignInAs(PlayerData? player)
    {
        currentPlayer = player;
        RaiseAuthenticationChanged();
    }

    static void TryAccessFile(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FileName}: {error.Message}");
        }
    }

    protected override void GenerateIdentityVerificationSignatureInternal() =>
        Game.Instance.RunRoutineOnSceneObject(CoDeliverSignature(currentPlayer?.Signature), Segment.Realtime);

    IEnumerator<float> CoDeliverSignature(IdentityVerificationSignature? proof)
    {
        yield return Timing.WaitForSeconds(SignatureSeconds);
        OnIdentityVerificationSignatureGenerated(proof == null ? "Not signed in" : null, proof);
    }
}
