using System.Net;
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
    /// <summary>The state, and the service's clock. The names are those in the files.</summary>
    sealed record FileContent(int Time, TState State, int Lead = 0, int Clock = 0, int PauseBegan = 0, bool WasAhead = false)
    {
        public static FileContent Create(TState state, MonotonicClock clock) =>
            new(clock.Time, state, clock.Lead, clock.MachineTime, clock.PauseStart, clock.KeepsLead);

        public MonotonicClock GetClock() => new(Time, Lead, MachineTime: Clock, PauseStart: PauseBegan, KeepsLead: WasAhead);
    }

    /// <summary>Attempts to lock the file: a second in all, because there are five milliseconds between them.</summary>
    const int MaxTries = 200;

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

            var content = Read();
            var clock = content.GetClock().Advance(ServiceClock.Now);
            SecondsAheadOfPlayer = clock.Lead;

            var result = work(content.State, clock.Time);
            Write(FileContent.Create(content.State, clock));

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
            content = ServiceJson.TryReadStrictly<FileContent>(AccessDisk(() => BusyFile.Retry(() => File.ReadAllBytes(Path))));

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
