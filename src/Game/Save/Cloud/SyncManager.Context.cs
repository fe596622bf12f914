using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;
using Skelmoor.Skedra;

namespace Skelmoor;

public sealed partial class SyncManager
{
    /// <summary>The state of one sync. Its steps wait for disk and cloud without blocking the game.</summary>
    public sealed class Context(Account oldAccount)
    {
        public Account OldAccount => oldAccount;
        public Account NewAccount { get; internal set; } = null!;
        public SyncResult SyncResult { get; private set; }
        public string? Error { get; private set; }

        /// <summary>Whether the player continues with another profile, which still has to be loaded.</summary>
        public bool NeedReload { get; internal set; }

        /// <summary>Whether another sync starts right after this one.</summary>
        public bool NeedRetrySync { get; internal set; }

        public IdentityIdChange IdentityIdChange
        {
            get
            {
                if (NewAccount.IdentityIdOrEmpty == oldAccount.IdentityIdOrEmpty)
                    return IdentityIdChange.NotChanged;

                return oldAccount.IdentityIdOrEmpty == "" ? IdentityIdChange.FromUnassigned : IdentityIdChange.BetweenAssigned;
            }
        }

        internal bool IsFinished { get; private set; }

        /// <summary>The work that is running on another thread, if any. The game waits for it when it quits.</summary>
        internal Task? Work { get; private set; }

        /// <summary>The last request to the cloud, which may still be running.</summary>
        internal Task? Request { get; private set; }

        internal DeveloperAuthenticatedCredentials.DeveloperAuthToken Token { get; set; } = null!;
        internal MyDataset Dataset => NewAccount.Dataset;
        internal DatasetUpdates ListUpdatesResult { get; set; } = null!;

        /// <summary>The record that could replace the current profile; null if there is nothing new.</summary>
        internal DatasetRecord? OtherRecord { get; set; }
        internal JsonObject OtherProfile { get; set; } = [];

        /// <summary>Whether the current profile is missing from this machine's database.</summary>
        internal bool IsCurrentMissing { get; set; }

        /// <summary>
        /// Whether <see cref="OtherRecord"/> was found on this machine, where the new identity has played before. If so, the cloud wasn't
        /// asked.
        /// </summary>
        internal bool NewIdExistsInLocalStorage { get; set; }

        internal void End(SyncResult result, string? error = null)
        {
            IsFinished = true;
            SyncResult = result;
            Error = error;
        }

        /// <summary>Runs the work on another thread and waits for it. An exception, such as a disk error, only ends the sync.</summary>
        internal IEnumerator<float> CoRunTask(Action work)
        {
            if (IsFinished || Game.IsQuitting)
                yield break;

            Work = Worker.Run(work);
            while (!Work.IsCompleted)
                yield return Timing.WaitForFrame;

            if (Work.Exception?.InnerException is not { } error)
                yield break;

            Log.Warning("SyncManager: " + error.Message);
            End(SyncResult.Failed, error.Message);
        }

        /// <summary>Sends changes to the cloud, or requests the cloud's changes.</summary>
        /// <param name="changes">null to request everything newer than the count</param>
        /// <param name="onResponse">gets the updates, which are null on failure, and the raw response</param>
        internal IEnumerator<float> CoRequestCloud(
            long syncCount, DatasetRecord[]? changes, Action<DatasetUpdates?, RawResponse> onResponse)
        {
            using var request = DeveloperAuthenticatedCredentials.CreateRequest(changes == null ? "datasets/list" : "datasets/put");

            var body = new CloudService.DatasetRequest(Token.IdentityId, Token.Token, DatasetName, syncCount, changes);
            yield return Timing.WaitFor(CoRunTask(() => request.SetJson(JsonSerializer.Serialize(body))));
            if (IsFinished)
                yield break;

            Request = request.Send();
            yield return Timing.WaitUntilDone(request);

            var response = request.Response;
            DatasetUpdates? updates = null;
            if (response.Code == 200)
                yield return Timing.WaitFor(CoRunTask(() => updates = ReadUpdates(response.Body)));
            if (!IsFinished)
                onResponse(updates, response);
        }

        /// <exception cref="ServiceException">the updates are malformed</exception>
        internal static DatasetUpdates ReadUpdates(byte[] body)
        {
            var updates = ServiceJson.Read<DatasetUpdates>(ServiceJson.ReadObject(body));
            ServiceException.ThrowUnless(!updates.Records.Contains(null!), "A record is missing.");
            return updates;
        }
    }
}
