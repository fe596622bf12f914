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
    /// <param name="Time">when the last change was made, by the service's own clock, which never goes back</param>
    /// <param name="Lead">seconds by which that clock is ahead of the machine's</param>
    /// <param name="Clock">when the last change was made, by the machine's clock</param>
    /// <param name="PauseBegan">when the last long pause began, by the machine's clock</param>
    /// <param name="WasAhead">
    /// whether the machine's clock was ahead until it was corrected. If not, the lead ends when the clock catches up.
    /// </param>
    sealed record Stored(int Time, TState State, int Lead = 0, int Clock = 0, int PauseBegan = 0, bool WasAhead = false)
    {
        /// <summary>Returns this state with the current lead of the service's clock.</summary>
        /// <param name="clock">the machine's current time</param>
        public Stored WithClock(int clock)
        {
            int before = Clock;
            // Files of older versions have no clock, and new ones have no time either.
            if (before == 0)
                before = Time != 0 ? Time : clock;

            bool wasCorrected = clock < before - MinCorrectionSeconds;
            if (wasCorrected)
            {
                // A time before the last long pause can't be right, so the clock is behind now, and wasn't ahead before.
                bool wasAhead = clock >= PauseBegan - MinCorrectionSeconds;
                return this with { Clock = clock, Lead = Time - clock, WasAhead = wasAhead };
            }

            bool isStillBehind = clock < Time - MinCorrectionSeconds;
            bool keepsLead = WasAhead || isStillBehind;
            bool hasPaused = Time == 0 || clock > before + MinPauseSeconds;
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

    /// <summary>Seconds by which a clock may go back without counting as wrong. The service's clock pauses meanwhile.</summary>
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

            var stored = Read().WithClock(ServiceClock.Now);
            SecondsAheadOfPlayer = stored.Lead;

            // The service's clock never goes back, and stops at the last time that the services can handle.
            int risingTime = Math.Max(stored.Time, stored.Clock + SecondsAheadOfPlayer);
            int now = Math.Min(risingTime, ServiceClock.LastSecond);
            var result = work(stored.State, now);
            Write(stored with { Time = now });

            return result;
        }
    }

    /// <summary>Returns a copy of the state. Changes to it aren't saved.</summary>
    public TState GetState()
    {
        lock (storeLock)
            return Read().State;
    }

    Stored Read()
    {
        if (!System.IO.Path.Exists(Path))
            return new Stored(0, new TState());

        Stored? stored = null;
        if (!Directory.Exists(Path))
            stored = ServiceJson.TryReadStrictly<Stored>(AccessDisk(() => File.ReadAllBytes(Path)));

        if (stored != null && IsValid(stored.State))
            return stored;

        Log.Warning($"The file of the service {name} is damaged; starting with an empty one");
        AtomicFile.BackUpUnreadable(Path);
        return new Stored(0, new TState());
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
                AtomicFile.BackUpUnreadable(Path + ".lock");
            }
        }
    }

    void Write(Stored stored) => AccessDisk(() =>
    {
        AtomicFile.Write(Path, ServiceJson.Write(stored));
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
