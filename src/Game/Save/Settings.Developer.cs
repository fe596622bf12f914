using System.Reflection;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor;

public sealed partial class Settings
{
    /// <summary>
    /// Switches for developers, stored in their local save. The players' game ignores them and uses the initial values below.
    /// </summary>
    public sealed partial class LocalSaveData
    {
        /// <summary>Marks a switch.</summary>
        /// <param name="initial">the initial value for developers; by default off, 0 or empty</param>
        [AttributeUsage(AttributeTargets.Property)]
        sealed class SwitchAttribute(object? initial = null) : Attribute
        {
            public object GetInitial(Type type)
            {
                if (initial != null)
                    return initial;

                return type == typeof(string) ? "" : Activator.CreateInstance(type)!;
            }
        }

        static readonly (PropertyInfo Property, object Initial)[] switches =
        [
            .. from property in typeof(LocalSaveData).GetProperties()
               let mark = property.GetCustomAttribute<SwitchAttribute>()
               where mark != null
               select (property, mark.GetInitial(property.PropertyType)),
        ];

        /// <summary>Whether the game syncs. For players, the settings file alone decides.</summary>
        [Switch(true)] public bool IsSyncOn { get; set; } = true;

        /// <summary>Whether the game also syncs with profiles of newer versions.</summary>
        [Switch] public bool IgnoreRequiredUpdate { get; set; }

        /// <summary>Whether battles have the developer's tools for trying out units, and missions show their number.</summary>
        [Switch(true)] public bool DebugSimulation { get; set; }

        [Switch] public bool IsSavingDisabled { get; set; }
        [Switch] public bool IsAnalyticsDisabled { get; set; }
        [Switch] public bool UseProductionConfig { get; set; } = true;

        /// <summary>Whether a tap on a mission wins it without a battle.</summary>
        [Switch] public bool IsMissionPasserOn { get; set; }

        [Switch] public bool IsTimeFromDeviceOn { get; set; }
        [Switch] public int LastDebugTabIndex { get; set; } = -1;
        [Switch] public string? LastDebugCurrencySelected { get; set; }
        [Switch] public string? LastDebugBoxSelected { get; set; }
        [Switch(true)] public bool IsDebugVideoZoneOn { get; set; }

        /// <summary>The stars that a developer has added to those earned.</summary>
        [Switch] public int CheatStarsDelta { get; set; }

        /// <summary>Whether battles mark positions and areas that are normally invisible.</summary>
        [Switch] public bool IsDebugEffectsOn { get; set; }

        [Switch] public bool IsImmortalBasesOn { get; set; }
        [Switch] public int LastDebugMissionToStartId { get; set; } = -1;

        /// <summary>
        /// Whether timed offers use <see cref="DebugDiscountsTime"/> instead of the real date, while the developer menu shows them. Not
        /// saved: if the game was closed meanwhile, no offer would begin or end in later runs.
        /// </summary>
        public bool IsDebugDiscounts { get; set; }

        [Switch] public DateTime DebugDiscountsTime { get; set; }
        [Switch] public TimeSpan DebugLocalTimeOffset { get; set; }
        [Switch] public TimeSpan DebugTimeZoneOffset { get; set; }

        /// <summary>Whether the local time is shifted by the two offsets above.</summary>
        [Switch] public bool DebugLocalTimeActive { get; set; }

        [Switch] public string? DebugMenuRewardsList { get; set; }

        /// <summary>Whether the victory screen explains how the items were chosen.</summary>
        [Switch] public bool VictoryMenuDebugRewards { get; set; }

        [Switch] public bool EnableRedBarrel { get; set; }
        [Switch] public bool MillionHP { get; set; }
        [Switch] public bool DebugShowHP { get; set; }

        /// <summary>Whether lightning strikes in every rainy battle, instead of one in a hundred.</summary>
        [Switch] public bool DebugTestRareRandom { get; set; }

        [Switch] public bool WeeklyEventFakeCommunication { get; set; }

        /// <summary>Whether the fake service sends the player's own arena deck as a rival's.</summary>
        [Switch] public bool WeeklyEventFakeDeckByPVP { get; set; }

        [Switch] public string? WeeklyEventFakeError { get; set; }
        [Switch("Ж")] public string? DebugMenuFontsChar { get; set; }
        [Switch] public bool FakeSlowSync { get; set; }
        [Switch] public bool ForceGetTopDecksFromProd { get; set; }
        [Switch] public bool SkipNotifsDelay { get; set; }

        void LoadDeveloperSwitches(ILoader loader)
        {
            foreach (var (property, initial) in switches)
                property.SetValue(this, Load(loader, Name(property.Name), initial));

            if (ConsumeSyncOff())
                IsSyncOn = false;
        }

        static object? Load(ILoader loader, string name, object initial) => initial switch
        {
            bool isOn => loader.LoadItem(name, isOn),
            int number => loader.LoadItem(name, number),
            string text => loader.LoadItem(name, text),
            DateTime date => loader.LoadItem(name, date),
            TimeSpan span => loader.LoadItem(name, span),
            _ => throw UnsupportedType(initial),
        };

        /// <summary>Returns whether a wipe has disabled sync for this start, and enables it for later ones.</summary>
        static bool ConsumeSyncOff()
        {
            if (!Preferences.Has(SaveGameService.SyncOffKey))
                return false;

            Preferences.Delete(SaveGameService.SyncOffKey);
            Preferences.Save();
            return true;
        }

        void SaveDeveloperSwitches(ISaver saver)
        {
            foreach (var (property, _) in switches)
                Save(saver, Name(property.Name), property.GetValue(this));
        }

        static void Save(ISaver saver, string name, object? value)
        {
            if (value is bool isOn)
                saver.SaveItem(name, isOn);
            else if (value is int number)
                saver.SaveItem(name, number);
            else if (value is null or string)
                saver.SaveItem(name, (string?)value);
            else if (value is DateTime date)
                saver.SaveItem(name, date);
            else if (value is TimeSpan span)
                saver.SaveItem(name, span);
            else
                throw UnsupportedType(value);
        }

        static InvalidOperationException UnsupportedType(object value) => new($"Switches of type {value.GetType().Name} aren't supported.");
    }
}
