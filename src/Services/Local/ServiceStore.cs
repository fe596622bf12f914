using System.Net;
using System.Text.Json;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// Stores the state of one local service in a JSON file. Each change loads the state from the file, and its result is only returned after
/// the file has been replaced, so a change that fails halfway leaves no trace.
/// </summary>
/// <param name="name">the name of the file</param>
public sealed class ServiceStore<TState>(string name)
    where TState : class, new()
{
    /// <summary>
    /// The state, and the service's own clock. That clock never goes back, so when the machine's clock does, the service's is ahead of it.
    /// If the machine's clock said 2031 and now says 2030, it was ahead and is right now, so the service's clock keeps its lead. If it said
    /// 2030 and now says 1970, it is behind now, and the lead ends when it is right again.
    /// </summary>
    /// <param name="Time">when the last change was made, by the service's clock</param>
    /// <param name="Lead">seconds by which the service's clock is ahead of the machine's</param>
    /// <param name="Clock">when the last change was made, by the machine's clock</param>
    /// <param name="PauseBegan">when the last long pause began, by the machine's clock</param>
    /// <param name="WasAhead">whether the machine's clock was ahead and is right now</param>
    sealed record FileContent(int Time, TState State, int Lead = 0, int Clock = 0, int PauseBegan = 0, bool WasAhead = false)
    {
        /// <summary>Returns this state with the current lead of the service's clock.</summary>
        /// <param name="clock">the machine's current time</param>
        public FileContent WithClock(int clock)
        {
            int before = Clock;
            // A file of an older version only contains the service's time.
            if (before == 0)
                before = Time;
            // A new file contains neither.
            if (before == 0)
                before = clock;

            bool hasGoneBack = clock < before - MinCorrectionSeconds;
            if (hasGoneBack)
            {
                // The last long pause is certainly over. If the clock says that it hasn't begun yet, the clock is behind.
                bool isBehind = clock < PauseBegan - MinCorrectionSeconds;
                return this with { Clock = clock, Lead = Time - clock, WasAhead = !isBehind };
            }

            bool isStillBehind = clock < Time - MinCorrectionSeconds;
            bool keepsLead = WasAhead || isStillBehind;
            bool isNew = Time == 0;
            bool hasPaused = isNew || clock > before + MinPauseSeconds;
            return this with
            {
                Clock = clock,
                Lead = keepsLead ? Lead : 0,
                PauseBegan = hasPaused ? before : PauseBegan,
            };
        }
    }

    /// <summary>Attempts to lock the file: a second in all, because there are five milliseconds between them.</summary>
    const int MaxTries = 200;

    /// <summary>
    /// Seconds by which the machine's clock may go back without counting as wrong. The service's clock then stands still until the
    /// machine's has caught up.
    /// </summary>
    const int MinCorrectionSeconds = 60;

    const int MinPauseSeconds = 30 * 60;

    readonly Lock storeLock = new();

    public string Path => System.IO.Path.Combine(ServicesFolder.Path, name + ".json");

    /// <summary>
    /// Seconds to subtract from each date that the service sends. If the machine's clock was a year ahead and has been corrected, the
    /// service's clock continues from where it was, so that nothing here waits for a year or happens twice.
    /// </summary>
    public int SecondsAheadOfPlayer { get; private set; }

    /// <summary>Whether a state that could be read is also valid. If it isn't, the file counts as damaged.</summary>
    public Func<TState, bool> IsValid { get; init; } = _ => true;

    /// <summary>Changes the state and saves it.</summary>
    /// <param name="work">called with the state and the time in seconds since 1970</param>
    /// <exception cref="ServiceException">thrown by the work, or because the disk fails</exception>
    public TResult Update<TResult>(Func<TState, int, TResult> work)
    {
        lock (storeLock)
        {
            using var fileLock = AccessDisk(WaitForLock);

            var content = Read().WithClock(ServiceClock.Now);
            SecondsAheadOfPlayer = content.Lead;

            // The service's clock never goes back, and stops at the last time that the services can handle.
            int risingTime = Math.Max(content.Time, content.Clock + content.Lead);
            int now = Math.Min(risingTime, ServiceClock.LastSecond);
            var result = work(content.State, now);
            Write(content with { Time = now });

            return result;
        }
    }

    /// <summary>Changes the state and saves it, for a change without a result.</summary>
    public void Update(Action<TState> work) => Update((state, _) =>
    {
        work(state);
        return true;
    });

    /// <summary>Returns a copy of the state. Changes to it aren't saved.</summary>
    public TState GetState()
    {
        // Other games don't have to be locked out, because they only replace the file as a whole.
        lock (storeLock)
            return Read().State;
    }

    FileContent Read()
    {
        if (!System.IO.Path.Exists(Path))
            return new FileContent(Time: 0, new TState());

        FileContent? content = null;
        // There may be a folder with the file's name.
        if (!Directory.Exists(Path))
            content = ServiceJson.TryReadStrictly<FileContent>(AccessDisk(() => File.ReadAllBytes(Path)));

        if (content != null && IsValid(content.State))
            return content;

        Log.Warning($"The file of the service {name} is damaged; starting with an empty one");
        AtomicFile.RenameUnreadable(Path);
        return new FileContent(Time: 0, new TState());
    }

    /// <summary>Locks out other games, which may share the services, until the lock is disposed or the process ends.</summary>
    /// <exception cref="IOException">another game has held the lock for a second</exception>
    FileStream WaitForLock()
    {
        DataFolder.CreatePrivate(ServicesFolder.Path);

        for (int tries = 1; ; tries++)
        {
            try
            {
                return new FileStream(Path + ".lock", FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            }
            catch (IOException) when (tries < MaxTries && File.Exists(Path + ".lock"))
            {
                Thread.Sleep(5);
            }
            catch (UnauthorizedAccessException) when (tries < MaxTries && Directory.Exists(Path + ".lock"))
            {
                // There is a folder with the lock's name.
                AtomicFile.RenameUnreadable(Path + ".lock");
            }
        }
    }

    void Write(FileContent content) => AccessDisk(() => AtomicFile.Write(Path, ServiceJson.Write(content)));

    void AccessDisk(Action work) => AccessDisk(() =>
    {
        work();
        return true;
    });

    T AccessDisk<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The service {name} can't access its file: {error.Message}");
            throw new ServiceException(HttpStatusCode.ServiceUnavailable, "The service can't access its file.");
        }
    }
}
