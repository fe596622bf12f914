using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Offers help after a crash, until the player has opened the window.</summary>
public sealed class CrashQuest : SpecialQuest
{
    const string Prefix = "Quest.Crash.";

    public bool IsActive { get; private set; }

    public void ActivateNew()
    {
        Log.Info("CrashQuest.ActivateNew");
        ResetQuest();
        IsActive = true;
    }

    public void Disable() => IsActive = false;

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        OnSave(Prefix, saverLocal, saverServer);
        saverServer.SaveItem(Prefix + nameof(IsActive), IsActive);
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        OnLoad(Prefix, loaderLocal, loaderServer);
        IsActive = loaderServer.LoadItem(Prefix + nameof(IsActive), false);
    }
}
