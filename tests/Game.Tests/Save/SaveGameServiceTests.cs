using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

public sealed class SaveGameServiceTests : SaveTest
{
    readonly Purse purse = new();

    /// <summary>Owns coins, which are progress, and a lamp, which belongs to this machine.</summary>
    sealed class Purse : ISaveable
    {
        public int Coins { get; set; }
        public bool IsLampOn { get; set; }

        public void OnSave(ISaver saverLocal, ISaver saverServer)
        {
            saverLocal.SaveItem("Purse.IsLampOn", IsLampOn);
            saverServer.SaveItem("Purse.Coins", Coins);
        }

        public void CleanupBeforeOnLoad() => (Coins, IsLampOn) = (-1, false);

        public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
        {
            IsLampOn = loaderLocal.LoadItem("Purse.IsLampOn", false);
            Coins = loaderServer.LoadItem("Purse.Coins", 5);
        }
    }

    SaveGameService StartAndLoad()
    {
        var service = Start(purse);
        Assert.True(service.LoadInitialUserData());
        return service;
    }

    [Fact]
    public void The_next_start_finds_what_was_saved()
    {
        var service = StartAndLoad();
        Assert.True(service.IsFirstLaunch);
        Assert.Equal(5, purse.Coins);
        (purse.Coins, purse.IsLampOn, Settings.Instance.LocalSave.IsMusicOn) = (70, true, false);
        string user = SyncManager.Instance.UserId;
        service.SaveUserData("test");

        Assert.False(StartAndLoad().IsFirstLaunch);
        Assert.Equal((70, true, false), (purse.Coins, purse.IsLampOn, Settings.Instance.LocalSave.IsMusicOn));
        Assert.Equal(user, SyncManager.Instance.UserId);
    }
}
