using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The settings of this device, and the player's name, which is stored in his profile.</summary>
public sealed partial class Settings : ISaveable
{
    const string PlayerNameKey = "Settings.PlayerName";

    LocalSaveData? localSave;
    string playerName = "";

    public static Settings Instance { get; internal set; } = new();

    public event Action<string> PlayerNameChanged = delegate { };

    /// <summary>The name of a player who hasn't chosen one, in the current language.</summary>
    static string DefaultPlayerName => Texts.Get("gui.player.standardName");

    /// <summary>The settings of this device. Read once: loading another profile doesn't change them.</summary>
    public LocalSaveData LocalSave => localSave ??= new LocalSaveData(SaveGameService.Instance.LocalLoader, Game.IsProduction);

    public string PlayerName
    {
        get => playerName;
        set
        {
            playerName = value;
            Log.SafeInvoke(PlayerNameChanged, value);
        }
    }

    /// <summary>Changes the language, and also the player's name if it is the default one.</summary>
    public void ChangeLanguage(Language language)
    {
        bool hasDefaultName = PlayerName == DefaultPlayerName;
        LocalizationManager.Instance.CurrentLanguage = language;
        if (hasDefaultName)
            PlayerName = DefaultPlayerName;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        LocalSave.Save(saverLocal);
        // The default name isn't saved, so that each machine shows it in its own language.
        if (PlayerName != DefaultPlayerName)
            saverServer.SaveItem(PlayerNameKey, PlayerName);
    }

    /// <summary>Whether the player has chosen a new name since this profile.</summary>
    internal bool IsRenamedSince(JsonObject profile) => LoadName(SaveGameJsonLoader.FromServerJsonObject(profile)) != PlayerName;

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => playerName = LoadName(loaderServer);

    static string LoadName(ILoader profile) => profile.LoadItem(PlayerNameKey, "") is { Length: > 0 } name ? name : DefaultPlayerName;

    public sealed partial class LocalSaveData
    {
        readonly bool isProduction;

        public LocalSaveData(ILoader loader, bool isProduction)
        {
            this.isProduction = isProduction;
            if (!isProduction)
                LoadDeveloperSwitches(loader);

            IsSoundOn = loader.LoadItem(Name(nameof(IsSoundOn)), true);
            IsMusicOn = loader.LoadItem(Name(nameof(IsMusicOn)), true);
            MapZoom = loader.LoadItem(Name(nameof(MapZoom)), 0);
            IsTipsEnabled = loader.LoadItem(Name(nameof(IsTipsEnabled)), true);
            IsNotificationsEnabled = loader.LoadItem(Name(nameof(IsNotificationsEnabled)), true);
            InstallDate = loader.LoadItem(Name(nameof(InstallDate)), DateTime.MinValue);
        }

        public bool IsSoundOn { get; set; }
        public bool IsMusicOn { get; set; }

        /// <summary>The number of steps by which the player has zoomed the map in or out.</summary>
        public int MapZoom { get; set; }
        public bool IsTipsEnabled { get; set; }
        public bool IsNotificationsEnabled { get; set; }
        public DateTime InstallDate { get; set; }

        public void Save(ISaver saver)
        {
            if (!isProduction)
                SaveDeveloperSwitches(saver);

            saver.SaveItem(Name(nameof(IsSoundOn)), IsSoundOn);
            saver.SaveItem(Name(nameof(IsMusicOn)), IsMusicOn);
            saver.SaveItem(Name(nameof(MapZoom)), MapZoom);
            saver.SaveItem(Name(nameof(IsTipsEnabled)), IsTipsEnabled);
            saver.SaveItem(Name(nameof(IsNotificationsEnabled)), IsNotificationsEnabled);
            saver.SaveItem(Name(nameof(InstallDate)), InstallDate);
        }

        static string Name(string setting) => "Settings." + setting;
    }
}
