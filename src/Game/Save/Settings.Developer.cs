using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor;

public sealed partial class Settings
{
    /// <summary>
    /// The developer's switches: items of the local save in his game. A player's neither reads nor writes
    /// them and has the values that stand here.
    /// </summary>
    public sealed partial class LocalSaveData
    {
        /// <summary>Left by a wipe: his game starts once without sync.</summary>
        const string SyncOffKey = "SyncOff";

        /// <summary>Players have a setting of the program for this.</summary>
        public bool IsSyncOn { get; set; } = true;

        /// <summary>A profile of a newer version doesn't stop the sync.</summary>
        public bool IgnoreRequiredUpdate { get; set; }
        public bool DebugSimulation { get; set; }
        public bool IsSavingDisabled { get; set; }
        public bool IsAnalyticsDisabled { get; set; }
        public bool UseProductionConfig { get; set; } = true;
        public bool IsMissionPasserOn { get; set; }
        public bool IsTimeFromDeviceOn { get; set; }
        public int LastDebugTabIndex { get; set; } = -1;
        public string? LastDebugCurrencySelected { get; set; }
        public string? LastDebugBoxSelected { get; set; }
        public bool IsDebugVideoZoneOn { get; set; }
        public int CheatStarsDelta { get; set; }
        public bool IsDebugEffectsOn { get; set; }
        public bool IsImmortalBasesOn { get; set; }
        public int LastDebugMissionToStartId { get; set; } = -1;
        public bool IsDebugDiscounts { get; set; }
        public DateTime DebugDiscountsTime { get; set; }
        public TimeSpan DebugLocalTimeOffset { get; set; }
        public TimeSpan DebugTimeZoneOffset { get; set; }
        public bool DebugLocalTimeActive { get; set; }
        public string? DebugMenuRewardsList { get; set; }
        public bool VictoryMenuDebugRewards { get; set; }
        public bool EnableRedBarrel { get; set; }
        public bool MillionHP { get; set; }
        public bool DebugShowHP { get; set; }
        public bool DebugTestRareRandom { get; set; }
        public bool WeeklyEventFakeCommunication { get; set; }
        public bool WeeklyEventFakeDeckByPVP { get; set; }
        public string? WeeklyEventFakeError { get; set; }
        public string? DebugMenuFontsChar { get; set; }
        public bool FakeSlowSync { get; set; }
        public bool ForceGetTopDecksFromProd { get; set; }
        public bool SkipNotifsDelay { get; set; }

        void LoadDeveloperSwitches(ILoader loader)
        {
            IsSyncOn = !TakeSyncOff() && loader.LoadItem(Name(nameof(IsSyncOn)), true);
            IgnoreRequiredUpdate = loader.LoadItem(Name(nameof(IgnoreRequiredUpdate)), false);
            DebugSimulation = loader.LoadItem(Name(nameof(DebugSimulation)), true);
            IsSavingDisabled = loader.LoadItem(Name(nameof(IsSavingDisabled)), false);
            IsAnalyticsDisabled = loader.LoadItem(Name(nameof(IsAnalyticsDisabled)), false);
            UseProductionConfig = loader.LoadItem(Name(nameof(UseProductionConfig)), false);
            IsMissionPasserOn = loader.LoadItem(Name(nameof(IsMissionPasserOn)), false);
            IsTimeFromDeviceOn = loader.LoadItem(Name(nameof(IsTimeFromDeviceOn)), false);
            LastDebugTabIndex = loader.LoadItem(Name(nameof(LastDebugTabIndex)), 0);
            LastDebugCurrencySelected = loader.LoadItem(Name(nameof(LastDebugCurrencySelected)), "");
            LastDebugBoxSelected = loader.LoadItem(Name(nameof(LastDebugBoxSelected)), "");
            IsDebugVideoZoneOn = loader.LoadItem(Name(nameof(IsDebugVideoZoneOn)), true);
            CheatStarsDelta = loader.LoadItem(Name(nameof(CheatStarsDelta)), 0);
            IsDebugEffectsOn = loader.LoadItem(Name(nameof(IsDebugEffectsOn)), false);
            IsImmortalBasesOn = loader.LoadItem(Name(nameof(IsImmortalBasesOn)), false);
            LastDebugMissionToStartId = loader.LoadItem(Name(nameof(LastDebugMissionToStartId)), 0);
            IsDebugDiscounts = loader.LoadItem(Name(nameof(IsDebugDiscounts)), false);
            DebugDiscountsTime = loader.LoadItem(Name(nameof(DebugDiscountsTime)), DateTime.MinValue);
            DebugLocalTimeOffset = loader.LoadItem(Name(nameof(DebugLocalTimeOffset)), TimeSpan.Zero);
            DebugTimeZoneOffset = loader.LoadItem(Name(nameof(DebugTimeZoneOffset)), TimeSpan.Zero);
            DebugLocalTimeActive = loader.LoadItem(Name(nameof(DebugLocalTimeActive)), false);
            DebugMenuRewardsList = loader.LoadItem(Name(nameof(DebugMenuRewardsList)), "");
            VictoryMenuDebugRewards = loader.LoadItem(Name(nameof(VictoryMenuDebugRewards)), false);
            EnableRedBarrel = loader.LoadItem(Name(nameof(EnableRedBarrel)), false);
            MillionHP = loader.LoadItem(Name(nameof(MillionHP)), false);
            DebugShowHP = loader.LoadItem(Name(nameof(DebugShowHP)), false);
            DebugTestRareRandom = loader.LoadItem(Name(nameof(DebugTestRareRandom)), false);
            WeeklyEventFakeCommunication = loader.LoadItem(Name(nameof(WeeklyEventFakeCommunication)), false);
            WeeklyEventFakeDeckByPVP = loader.LoadItem(Name(nameof(WeeklyEventFakeDeckByPVP)), false);
            WeeklyEventFakeError = loader.LoadItem(Name(nameof(WeeklyEventFakeError)), "");
            DebugMenuFontsChar = loader.LoadItem(Name(nameof(DebugMenuFontsChar)), "Ж");
            FakeSlowSync = loader.LoadItem(Name(nameof(FakeSlowSync)), false);
            ForceGetTopDecksFromProd = loader.LoadItem(Name(nameof(ForceGetTopDecksFromProd)), false);
            SkipNotifsDelay = loader.LoadItem(Name(nameof(SkipNotifsDelay)), false);
        }

        static bool TakeSyncOff()
        {
            if (!Preferences.Has(SyncOffKey))
                return false;
            Preferences.Delete(SyncOffKey);
            Preferences.Save();
            return true;
        }

        void SaveDeveloperSwitches(ISaver saver)
        {
            saver.SaveItem(Name(nameof(IsSyncOn)), IsSyncOn);
            saver.SaveItem(Name(nameof(IgnoreRequiredUpdate)), IgnoreRequiredUpdate);
            saver.SaveItem(Name(nameof(DebugSimulation)), DebugSimulation);
            saver.SaveItem(Name(nameof(IsSavingDisabled)), IsSavingDisabled);
            saver.SaveItem(Name(nameof(IsAnalyticsDisabled)), IsAnalyticsDisabled);
            saver.SaveItem(Name(nameof(UseProductionConfig)), UseProductionConfig);
            saver.SaveItem(Name(nameof(IsMissionPasserOn)), IsMissionPasserOn);
            saver.SaveItem(Name(nameof(IsTimeFromDeviceOn)), IsTimeFromDeviceOn);
            saver.SaveItem(Name(nameof(LastDebugTabIndex)), LastDebugTabIndex);
            saver.SaveItem(Name(nameof(LastDebugCurrencySelected)), LastDebugCurrencySelected);
            saver.SaveItem(Name(nameof(LastDebugBoxSelected)), LastDebugBoxSelected);
            saver.SaveItem(Name(nameof(IsDebugVideoZoneOn)), IsDebugVideoZoneOn);
            saver.SaveItem(Name(nameof(CheatStarsDelta)), CheatStarsDelta);
            saver.SaveItem(Name(nameof(IsDebugEffectsOn)), IsDebugEffectsOn);
            saver.SaveItem(Name(nameof(IsImmortalBasesOn)), IsImmortalBasesOn);
            saver.SaveItem(Name(nameof(LastDebugMissionToStartId)), LastDebugMissionToStartId);
            saver.SaveItem(Name(nameof(IsDebugDiscounts)), IsDebugDiscounts);
            saver.SaveItem(Name(nameof(DebugDiscountsTime)), DebugDiscountsTime);
            saver.SaveItem(Name(nameof(DebugLocalTimeOffset)), DebugLocalTimeOffset);
            saver.SaveItem(Name(nameof(DebugTimeZoneOffset)), DebugTimeZoneOffset);
            saver.SaveItem(Name(nameof(DebugLocalTimeActive)), DebugLocalTimeActive);
            saver.SaveItem(Name(nameof(DebugMenuRewardsList)), DebugMenuRewardsList);
            saver.SaveItem(Name(nameof(VictoryMenuDebugRewards)), VictoryMenuDebugRewards);
            saver.SaveItem(Name(nameof(EnableRedBarrel)), EnableRedBarrel);
            saver.SaveItem(Name(nameof(MillionHP)), MillionHP);
            saver.SaveItem(Name(nameof(DebugShowHP)), DebugShowHP);
            saver.SaveItem(Name(nameof(DebugTestRareRandom)), DebugTestRareRandom);
            saver.SaveItem(Name(nameof(WeeklyEventFakeCommunication)), WeeklyEventFakeCommunication);
            saver.SaveItem(Name(nameof(WeeklyEventFakeDeckByPVP)), WeeklyEventFakeDeckByPVP);
            saver.SaveItem(Name(nameof(WeeklyEventFakeError)), WeeklyEventFakeError);
            saver.SaveItem(Name(nameof(DebugMenuFontsChar)), DebugMenuFontsChar);
            saver.SaveItem(Name(nameof(FakeSlowSync)), FakeSlowSync);
            saver.SaveItem(Name(nameof(ForceGetTopDecksFromProd)), ForceGetTopDecksFromProd);
            saver.SaveItem(Name(nameof(SkipNotifsDelay)), SkipNotifsDelay);
        }
    }
}
