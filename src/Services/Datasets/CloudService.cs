using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skelmoor.Services.Datasets;

/// <summary>
/// Stores the second copy of the progress. The player exchanges an identity proof for an id and a token. With these, a machine requests
/// new changes, and uploads its own unless another machine was faster.
/// </summary>
public sealed class CloudService() : LocalService<CloudService.State>(Host)
{
    public const string Host = "cloud", DeletionFunction = "KORV-Sync";

    const int TokenSeconds = 24 * 60 * 60;

    public sealed class State
    {
        public Dictionary<string, Identity> Identities { get; set; } = [];
    }

    public sealed class Identity
    {
        public string PlayerId { get; set; } = "";
        public string Token { get; set; } = "";

        /// <summary>Whether the player has deleted this identity. It is remembered, so that his other machines find out.</summary>
        public bool IsDeleted { get; set; }

        public Dictionary<string, DatasetUpdates> Datasets { get; set; } = [];
    }

    /// <param name="SyncCount">the last count that the caller has seen</param>
    /// <param name="Records">the caller's changes; null requests a listing</param>
    public sealed record DatasetRequest(string IdentityId, string Token, string Dataset, long SyncCount, DatasetRecord[]? Records = null);

    sealed record Login(string PlayerId, string Signature, string Salt);

    sealed record Deletion(string Cmd, Deletion.Target Data, Deletion.Proofs Auth)
    {
        public sealed record Target(string IdentityId);

        /// <param name="GC">the proof from the Game Center</param>
        public sealed record Proofs(Proof GC);

        /// <summary>An id with its signature and salt.</summary>
        public sealed record Proof(string Id, string Sig, string Slt);
    }

    protected override bool RunsOnWorker => true;

    /// <summary>Whether no record is blank. If one is, the copy starts over, and the machines upload their progress again.</summary>
    protected override bool IsValid(State state) =>
        state.Identities.Values.All(identity => identity != null && identity.Datasets.Values.All(HasNoBlankRecord));

    static bool HasNoBlankRecord(DatasetUpdates? dataset) =>
        dataset != null && dataset.Records.All(it => !string.IsNullOrWhiteSpace(it?.Value));

    public void StartSyncAndDeletion()
    {
        Start();
        CloudFunctions.Register(DeletionFunction, DeleteIdentity);
    }

    protected override JsonNode Handle(JsonObject request, State state, int now)
    {
        bool isLogin = request.ContainsKey(nameof(Login.PlayerId));
        if (isLogin)
            return LogIn(ServiceJson.Read<Login>(request), state, now - Store.SecondsAheadOfPlayer);

        var updates = SyncDataset(ServiceJson.Read<DatasetRequest>(request), state, now);
        return ServiceJson.ToNode(updates);
    }

    static JsonObject LogIn(Login login, State state, int now)
    {
        LocalPlayer.Check(login.PlayerId, login.Signature, login.Salt);

        var (id, identity) = state.Identities.FirstOrDefault(it => it.Value.PlayerId == login.PlayerId && !it.Value.IsDeleted);
        if (identity == null)
        {
            // Derived from the player, so that the id is the same if this file is lost.
            int deletedCount = state.Identities.Values.Count(it => it.PlayerId == login.PlayerId);
            id = "id-" + Secrets.Hash($"{login.PlayerId} {deletedCount}")[..24];
            identity = new Identity { PlayerId = login.PlayerId, Token = Secrets.Create() };
            state.Identities[id] = identity;
        }

        return new JsonObject { ["IdentityId"] = id, ["Token"] = identity.Token, ["Expiration"] = now + TokenSeconds };
    }

    static DatasetUpdates SyncDataset(DatasetRequest request, State state, int now)
    {
        var identity = state.Identities.GetValueOrDefault(request.IdentityId);
        ServiceException.ThrowUnless(identity != null && Secrets.AreEqual(request.Token, identity.Token),
            "The token is wrong.", HttpStatusCode.Unauthorized);

        var dataset = identity.Datasets.GetValueOrDefault(request.Dataset) ?? new DatasetUpdates([], SyncCount: 0, identity.IsDeleted);
        if (request.Records is not { } changes)
            return ListChanges(dataset, request.SyncCount);

        bool isStale = identity.IsDeleted || request.SyncCount != dataset.SyncCount || changes.Any(IsBasedOnOldRecord);
        ServiceException.ThrowUnless(!isStale, "The dataset has changed meanwhile.", HttpStatusCode.Conflict);

        var acceptedUpdates = Accept(changes, dataset, now);
        // Of two records with the same key, the changed one is kept.
        var mergedRecords = acceptedUpdates.Records.UnionBy(dataset.Records, record => record.Key);
        identity.Datasets[request.Dataset] = acceptedUpdates with { Records = [.. mergedRecords] };

        return acceptedUpdates;

        bool IsBasedOnOldRecord(DatasetRecord change) =>
            dataset.Records.Any(record => record.Key == change.Key && record.SyncCount != change.SyncCount);
    }

    static DatasetUpdates ListChanges(DatasetUpdates dataset, long seenCount)
    {
        // If the caller has seen a higher count, that copy was lost, so send everything.
        long knownCount = seenCount > dataset.SyncCount ? 0 : seenCount;
        return dataset with { Records = [.. dataset.Records.Where(record => record.SyncCount > knownCount)] };
    }

    /// <summary>Returns the changes as the cloud stores them: with the dataset's new count, and not marked as modified.</summary>
    static DatasetUpdates Accept(DatasetRecord[] changes, DatasetUpdates dataset, int now)
    {
        // Start from the current time, because a count must never be reused, even if the copy has been lost.
        long baseCount = dataset.SyncCount == 0 ? now : dataset.SyncCount;
        long count = changes.Select(change => change.SyncCount).Append(baseCount).Max() + 1;
        return new DatasetUpdates([.. changes.Select(change => change with { SyncCount = count, IsModified = false })], count);
    }

    byte[] DeleteIdentity(JsonObject request)
    {
        try
        {
            var (command, target, proofs) = ServiceJson.Read<Deletion>(request);
            ServiceException.ThrowUnless(command == nameof(DeleteIdentity), "Unknown command.");
            LocalPlayer.Check(proofs.GC.Id, proofs.GC.Sig, proofs.GC.Slt);

            return Store.Update((state, _) =>
            {
                var identity = state.Identities.GetValueOrDefault(target.IdentityId);
                ServiceException.ThrowUnless(identity?.PlayerId == proofs.GC.Id, "Identity not found.", HttpStatusCode.NotFound);
                identity.IsDeleted = true;
                identity.Datasets = [];
                return JsonSerializer.SerializeToUtf8Bytes(new { target.IdentityId, Message = "Deleted." });
            });
        }
        catch (ServiceException error)
        {
            throw new CloudFunctionException(error.Code, error.Message);
        }
    }
}
